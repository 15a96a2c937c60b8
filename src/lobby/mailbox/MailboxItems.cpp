/*
 * Builds the mailbox's rows out of atlas pictures, texts and one button. The base class draws the
 * box and offers places for the parts, and each kind of row fills them and names the event that
 * its button sends through the skin's view. A row changes no model itself. The gift row does more:
 * its button may be replaced while it is shown, and once the claim is answered it plays the reveal
 * in the button's place and then asks to be deleted.
 */
#include "src/lobby/mailbox/MailboxItems.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Line.h"
#include "src/app/common/ui/PictureLoader.h"
#include "src/app/common/ui/SpriteUtils.h"
#include "src/lobby/common/GiftPictures.h"
#include "src/shared/util/TextUtils.h"

namespace bingo {

using namespace platform;

namespace {

// The negative width mirrors the left end for the right one: it reaches from 1744 back to 1696,
// where the middle part ends (48 + 1648).
constexpr Part BOX[] = {
    {"box_big_B", {48, 0, 1648, 248}}, {"box_big_A", {0, 0, 48, 248}}, {"box_big_A", {1744, 0, -48, 248}}};
constexpr Rect BUTTON = {1106, 30, 608, 184};
// The centre of BUTTON: 1106 + 608 / 2 = 1410 and 30 + 184 / 2 = 122. The reveal is laid out
// around this point.
constexpr Point REVEAL = {1410, 122};

} // namespace

MailboxItem::MailboxItem(Skin& skin, std::string name) : skin_(skin) {
    setName(std::move(name));
    // The box is drawn first, so that all that a derived row adds lies on top of it.
    for (const Part& part : BOX) put(*this, part);
}

std::shared_ptr<Image> MailboxItem::put(Container& to, const Part& part) const {
    const auto image = to.add(part.imageFrom(atlas()));
    part.place(*image);
    return image;
}

void MailboxItem::addPicture(std::string_view picture, int square) {
    // Square 0 starts at 30 and square 1 at 220, which leaves 6 between pictures that are 184
    // wide. The second ends at 404, just before the text of addMessage() at 416.
    put(*this, {picture, {30 + 190.0 * square, 30, 184, 184}});
}

void MailboxItem::addPortrait(std::shared_ptr<Image> portrait) {
    // Leaves a margin of 12 on every side of the first square, so the placeholder shows as a
    // border around the portrait.
    add(portrait)->setPlace({42, 42, 160, 160});
}

std::shared_ptr<TextField> MailboxItem::addMessage(std::string text) {
    return write({416, 34, 684, 172}, 46, std::move(text), 0xFFFFFF);
}

void MailboxItem::addTitled(std::string title, std::string description) {
    // Starts at 244, where a second square would be, so it suits only rows with one picture.
    write({244, 34, 850, 72}, 56, std::move(title), 0xFFE14A);
    write({244, 102, 850, 108}, 44, std::move(description), 0xFFFFFF);
}

std::shared_ptr<TextField> MailboxItem::write(const Rect& box, double size, std::string text,
                                              std::uint32_t color) {
    const auto field = add<TextField>(box.width, box.height, std::move(text),
                                      TextStyle{.font = AssetEnum::FONT_GOTHAM,
                                                .size = size,
                                                .color = color,
                                                .hAlign = HAlign::Left,
                                                .shrink = true});
    field->setPosition(box.x, box.y);
    field->setShadow({0, 3}, 0x0B2260);
    return field;
}

void MailboxItem::buildButton(std::string_view half, const std::vector<std::string_view>& label) {
    // A row has one button at most. The old one is taken away before the new one is built, and
    // addButton() then listens to the new one.
    if (button_) button_->removeFromParent();
    button_ = add<Button>();
    button_->setName("mail_btn");
    button_->add(SpriteUtils::getMirorSprite(atlas()[half]));
    button_->setPlace(BUTTON);
    const auto line = button_->add<Line>(Point{304, 84}, 0.5, 520);
    for (const std::string_view word : label) line->add<Image>(atlas()[word]);
    // Comes last, when all the words are in and their widths are known.
    line->arrange();
}

GiftItem::GiftItem(Skin& skin, GiftPtr gift) : MailboxItem(skin, "gift"), gift_(std::move(gift)) {
    UserVO& sender = *gift_->senderVO.get();
    addPicture("icon_friend_empty");
    // Without an address the empty placeholder stays.
    if (!sender.picURL.get().empty()) {
        const auto portrait = make<PictureLoader>();
        addPortrait(portrait);
        portrait->setPicURL(sender.picURL);
    }
    addPicture("icon_gift", 1);
    // The field is made empty and filled by the binding, so the text follows the sender's name if
    // that changes.
    bind(sender.firstname, [message = addMessage({})](const std::string& name) {
        message->setText(name + " sent you a Mystery gift, collect to unlock the mystery!");
    });
    // Made before the binding below, so that there is a button for showReward() even if the friend
    // can't get a gift. The binding may then replace it with the one that also sends a gift back.
    addButton("btn_Green", {"collect_txt"}, DataEvent(GiftItemEvent::CLAIM_GIFT, gift_));
    bind(sender.gifting.canBeGifted, [this](bool canBeGifted) {
        if (canBeGifted) // once offered, it stays: the player may have tapped it
            addButton("btn_Green", {"collect_txt", "et_txt", "send_txt"},
                      DataEvent(GiftItemEvent::GIVE_GIFT_BACK, gift_));
    });
}

void GiftItem::showReward(const TextureAtlas& rewards) {
    const auto finish = [this] { tell(DataEvent(GiftItemEvent::DELETE_MESSAGE, gift_)); };
    const auto row = giftPictures(gift_->incomingGiftCurrency.get());
    // For a currency without pictures there is nothing to reveal, so the gift is deleted at once.
    if (!row) return finish();
    // A hidden button means that the reveal is already running. A second answer must not start
    // another, which would also ask for deletion twice.
    if (!button().visible()) return;
    button().setVisible(false);

    const auto window = add<Container>();
    window->setPosition(REVEAL.x, REVEAL.y);
    const auto rays = window->add<Container>();
    rays->setVisible(false);
    // Each half reaches from its outer edge to the centre. With side -1 it runs from -288 to 0;
    // with side 1 the width is negative, so the same picture is mirrored from 288 back to 0.
    const auto addHalf = [&](double side) {
        put(*rays, {row->rays, {288 * side, -76, -288 * side, 152}});
        const auto slot = window->add<FrameClip>(atlas().frames("slot"), 30);
        slot->setPlace({288 * side, -76, -288 * side, 152});
        slot->play();
        return slot;
    };
    const auto left = addHalf(-1), right = addHalf(1);

    const auto icon = window->add<Image>(rewards[row->icon]);
    icon->alignPivot(0.5, 0.5);
    icon->setScale(0);
    icon->setAlpha(0);

    // The amount waits transparent while the icon, shown from 0.5, grows until 1.5. Then the two
    // change places, and at 2.1 the amount rises and fades with the rays. The deletion is asked
    // for only after that, at about 2.2.
    const auto amount = window->add<Container>();
    const auto line = amount->add<Line>(Point{}, 0.5, 520, 0);
    put(*line, {"number_plus", {0, 0, 100, 100}});
    line->add<DigitsDisplay>(digits(atlas(), "number_"), 5, HAlign::Left, gift_->incomingGiftAmount.get())
        ->setHeight(136);
    line->arrange();
    amount->setScale(0.28);
    amount->setAlpha(0);

    // clang-format off
    Timeline(this)
        .at(0.5).set(left, {.visible = false}).set(rays, {.visible = true}).to(icon, 0.2, {.scale = 0.5, .alpha = 1})
        .at(0.6).set(right, {.visible = false}).call([=] { left->stop(), right->stop(); })
        .at(0.7).to(icon, 0.8, {.scale = 0.85})
        .at(1.5).set(amount, {.alpha = 1}).to(icon, 0.2, {.alpha = 0}).to(amount, 0.1, {.scale = 0.92})
        .at(1.6).to(amount, 0.5, {.scale = 1})
        .at(2.1).to(amount, 0.1, {.y = by(-35), .alpha = 0}).to(rays, 0.1, {.alpha = 0})
        .then(finish).play();
    // clang-format on
}

ChartBoostItem::ChartBoostItem(Skin& skin, const ChartBoostPtr& ad) : MailboxItem(skin, "promotion") {
    addPicture("icon_friend_empty");
    // The picture may be lacking, and then the placeholder remains.
    if (ad->texture) addPortrait(make<Image>(*ad->texture));
    addTitled(TextUtils::decode(ad->adData.appName()), TextUtils::decode(ad->adData.messageText()));
    addButton("btn_Blue", {"free_txt"}, DataEvent(ChartBoostItemEvent::CLICKED, ad));
}

FBItem::FBItem(Skin& skin) : MailboxItem(skin, "fbmail") {
    addPicture("icon_fb");
    addTitled("Include your friends", "and receive gifts every day!");
    addButton("btn_Green", {"txt_include_friends"}, Event(MailBoxViewEvent::ASK_PERMISSIONS));
}

VinsaItem::VinsaItem(Skin& skin) : MailboxItem(skin, "vinsamail") {
    // Two pictures leave no room for a title, so this row uses the narrower message field.
    addPicture("vinsa");
    addPicture("addfriend", 1);
    addMessage("The more friends that play, the more gifts you will get. Invite more friends now!");
    addButton("btn_Green", {"getmore"}, Event(MailBoxViewEvent::INVITE_MORE_FRIENDS));
}

} // namespace bingo
