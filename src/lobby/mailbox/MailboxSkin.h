#pragma once

#include "platform/controls/ScrollContainer.h"
#include "src/app/popup/framework/FramedPopup.h"
#include "src/lobby/mailbox/MailboxItems.h"
#include "src/lobby/mailbox/MailboxModel.h"

namespace bingo {

class Line;

/// Says how many items lie in the mailbox, and lists them, a row each.
class MailboxSkin final : public FramedPopup {
public:
    platform::TextureAtlas rewardTextureAtlas;

    platform::Rect placeOnCanvas() const override { return belowBand(194); }
    void initialize() override;

    /// The row of an item that stays goes on with what it does.
    void setMessageList(const std::vector<MailboxModel::Item>& items);
    void showReward(const GiftPtr& gift);

private:
    std::shared_ptr<MailboxItem> rowFor(const MailboxModel::Item& item);
    void setCount(std::size_t count);

    std::shared_ptr<Line> countLine_;
    std::shared_ptr<platform::ScrollContainer> list_;
    std::map<MailboxModel::Item, std::shared_ptr<MailboxItem>> rows_;
};

} // namespace bingo
