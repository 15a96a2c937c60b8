/*
 * Builds the mailbox popup and keeps its rows in step with the list of items it is given.
 * initialize() has to run first, since it creates the count line and the scroll list that
 * setMessageList() fills. Rows are remembered by item in rows_, which lets a later list reuse them
 * and lets showReward() find the row of one gift.
 */
#include "src/lobby/mailbox/MailboxSkin.h"

#include "platform/display/Patterns.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Line.h"
#include "src/lobby/mailbox/BingoMessages.h"

namespace bingo {

using namespace platform;

namespace {
constexpr Part PAGE[] = {
    {"bg_darkblue", {20, 186, 1800, 824}},
    {"bg_blue", {20, 18, 1800, 168}},
    {"bg_blue", {20, 1010, 1800, 132}},
    {"small_box_B", {280, 1026, 1280, 80}},
    {"small_box_A", {240, 1026, 40, 80}},
    {"small_box_A", {1600, 1026, -40, 80}},
    {"txt", {920, 1066, 1200, 52}, Pivot::CENTRE},
    {"all_read", {920, 598, 900, 620}, Pivot::CENTRE},
};
} // namespace

void MailboxSkin::initialize() {
    add(PAGE);
    countLine_ = view->add<Line>(Point{920, 138}, 0.5, 1600, 14);
    list_ = view->add<ScrollContainer>(1770, 824);
    list_->setName("mails");
    list_->setPosition(40, 186);
    list_->setGaps(4, 10, 10);
    list_->setBar(make<NineSlice>(textureAtlas["scrollbar"], Rect{7, 10, 2, 28}));
    addFrame("blue_border_corner", "blue_border");
    add({"titre_mailbox", {920, 28, 800, 150}, Pivot::CENTRE});
    addCloseButton(GiftItemEvent::CLOSE);
}

void MailboxSkin::setMessageList(const std::vector<MailboxModel::Item>& items) {
    setCount(items.size());
    // The old rows are set aside and taken back one by one as their items turn up again. The map
    // compares the pointers, not the contents, so a new object for the same message gets a new
    // row.
    auto before = std::exchange(rows_, {});
    for (const MailboxModel::Item& item : items) {
        auto known = before.extract(item);
        rows_[item] = list_->items().add(known ? known.mapped() : rowFor(item));
        rows_[item]->setX(8);
    }
    // What is still in the old map belongs to items that have gone.
    for (const auto& [item, row] : before) row->removeFromParent();
}

void MailboxSkin::setCount(std::size_t count) {
    countLine_->removeAll();
    add(*countLine_, {"you_have", {0, 0, 280, 56}});
    countLine_->add<DigitsDisplay>(digits(textureAtlas, "nb_"), 3, HAlign::Left, count)->setHeight(64);
    // Only exactly 1 takes the singular picture; 0 takes the plural, and also shows "all_read".
    add(*countLine_, {count == 1 ? "new_message" : "new_messages", {0, 0, 448, 56}});
    countLine_->arrange();
    part("all_read").setVisible(count == 0);
}

std::shared_ptr<MailboxItem> MailboxSkin::rowFor(const MailboxModel::Item& item) {
    if (const auto* gift = std::get_if<GiftPtr>(&item)) return make<GiftItem>(*this, *gift);
    if (const auto* ad = std::get_if<ChartBoostPtr>(&item)) return make<ChartBoostItem>(*this, *ad);
    if (std::get<std::shared_ptr<BingoMessageVO>>(item)->id == BingoMessageVO::FB_MAIL)
        return make<FBItem>(*this);
    return make<VinsaItem>(*this);
}

void MailboxSkin::showReward(const GiftPtr& gift) {
    // The cast relies on rowFor(), which makes a GiftItem for a gift. A gift without a row is
    // passed over.
    if (const auto row = rows_.find(gift); row != rows_.end())
        static_cast<GiftItem&>(*row->second).showReward(rewardTextureAtlas);
}

} // namespace bingo
