#pragma once

#include "platform/controls/Button.h"
#include "platform/display/TextureAtlas.h"
#include "src/app/chartboost/ChartBoostModel.h"
#include "src/app/common/modulekit/Skin.h"
#include "src/shared/app/Messages.h"

namespace bingo {

using GiftPtr = std::shared_ptr<PostalMessageItemVO>;

struct GiftItemEvent {
    static constexpr DataType<GiftPtr> CLAIM_GIFT{"MailboxViewEvent.CLAIM_GIFT"},
        GIVE_GIFT_BACK{"MailboxViewEvent.GIVE_GIFT_BACK"}, DELETE_MESSAGE{"MailboxViewEvent.DELETE_MESSAGE"};
    static constexpr EventType<Event> CLOSE{"MailboxViewEvent.CLOSE"};
};
struct MailBoxViewEvent {
    static constexpr EventType<Event> ASK_PERMISSIONS{"MailBoxViewEvent.ASK_PERMISSIONS"},
        INVITE_MORE_FRIENDS{"MailBoxViewEvent.INVITE_MORE_FRIENDS"};
};
struct ChartBoostItemEvent {
    static constexpr DataType<ChartBoostPtr> CLICKED{"ChartBoostItemEvent.CLICKED"};
};

/// A row of the mailbox: pictures, a text and one button. It tells what the player does on the skin's view.
class MailboxItem : public platform::Container {
public:
    static constexpr double WIDTH = 1744, HEIGHT = 248;

protected:
    MailboxItem(Skin& skin, std::string name);

    /// In the first square or the second.
    void addPicture(std::string_view picture, int square = 0);
    /// A picture from outside, over the placeholder in the first square.
    void addPortrait(std::shared_ptr<platform::Image> portrait);
    /// Beside two pictures, and beside one.
    std::shared_ptr<platform::TextField> addMessage(std::string text);
    void addTitled(std::string title, std::string description);
    /// Its label is made of pictures that stand side by side.
    template <class E>
    void addButton(std::string_view half, const std::vector<std::string_view>& label, E pressed) {
        buildButton(half, label);
        on(button_->events(), platform::Button::TRIGGERED, [this, pressed] { tell(pressed); });
    }
    void tell(const Event& event) const { skin_.view->dispatch(event); }

    std::shared_ptr<platform::Image> put(Container& to, const Part& part) const;
    const platform::TextureAtlas& atlas() const { return skin_.textureAtlas; }
    platform::Button& button() const { return *button_; }

private:
    void buildButton(std::string_view half, const std::vector<std::string_view>& label);
    std::shared_ptr<platform::TextField> write(const platform::Rect& box, double size, std::string text,
                                               std::uint32_t color);

    Skin& skin_;
    std::shared_ptr<platform::Button> button_;
};

/// A friend's gift. Its button also sends one back, if that friend may get one.
class GiftItem final : public MailboxItem {
public:
    GiftItem(Skin& skin, GiftPtr gift);
    /// Shows what the claimed gift held, and then asks for it to be deleted.
    void showReward(const platform::TextureAtlas& rewards);

private:
    const GiftPtr gift_;
};

struct ChartBoostItem final : MailboxItem {
    ChartBoostItem(Skin& skin, const ChartBoostPtr& ad);
};
struct FBItem final : MailboxItem {
    explicit FBItem(Skin& skin);
};
struct VinsaItem final : MailboxItem {
    explicit VinsaItem(Skin& skin);
};

} // namespace bingo
