/*
 * Draws one item of a suite with its count, its price and its effects. The slot is hidden until
 * setItem brings a record, which sets pictures, price and count; the change between owned and
 * missing waits for validateProperties, so that a claim can delay it until its effect has covered
 * the slot. The pictures and the glow are made here but stand in the page's layers, and so have to
 * be placed and hidden separately. The gain effect is played by the slot itself, while the other
 * two are handed out as timelines for the page to combine.
 */
#include "src/app/collections/CollectionSlot.h"

#include "src/shared/app/Goods.h"

namespace bingo {

using namespace platform;

namespace {
constexpr double WIDTH = 258, HEIGHT = 298, CAP = 44;
constexpr Point PICTURE{129, 112};
constexpr double PICTURE_SIZE = 196;
constexpr Rect FOOT{12, 212, 234, 78};
} // namespace

CollectionSlot::CollectionSlot(TextureAtlas atlas, const Suite& suite)
    : Figure(std::move(atlas)), icon(make<Image>()), shadowIcon(make<Image>()), suite_(suite) {
    coloured_ = addBackground(suite.colour);
    gain_ = add<FrameClip>(textureAtlas.frames("gain_effect"));
    Part("gain_effect", {PICTURE.x, PICTURE.y, 300, 300}, Pivot::CENTRE).place(*gain_);
    gain_->setTouchable(false);
    gaining_.set(gain_, {.visible = true}).frames(gain_, linear).then().set(gain_, {.visible = false});
    // Added after the gain effect, so it covers that effect while it is visible. The coloured
    // background lies beneath it.
    grey_ = addBackground("nb");
    addWaysToGet();

    badge_ = add<Container>();
    badge_->add(imageOf({"notification", {WIDTH - 26, 26, 76, 76}, Pivot::CENTRE}));
    count_ = badge_->add<DigitsDisplay>(digits(textureAtlas, "nbr_"), 2, HAlign::Center);
    count_->place(WIDTH - 26, 3, 42);

    shadowIcon->setTint(0);
    shadowIcon->setAlpha(0.7);
    glow_ = glowContainer->add(
        imageOf({"glowItem", {WIDTH / 2, HEIGHT / 2, 318, 358}, Pivot::CENTRE, Part::TRANSPARENT}));
    for (auto& ring : rings_)
        ring = glowContainer->add(
            imageOf({"cercle", {PICTURE.x, PICTURE.y, 354, 354}, Pivot::CENTRE, Part::TRANSPARENT}));
    setVisible(false);
}

std::shared_ptr<Container> CollectionSlot::addBackground(std::string_view colour) {
    const std::string cap = std::string(colour) + "SlotLeft", middle = std::string(colour) + "SlotMiddle";
    const auto background = add<Container>();
    background->add(imageOf({cap, {0, 0, CAP, HEIGHT}}));
    background->add(imageOf({middle, {CAP, 0, WIDTH - 2 * CAP, HEIGHT}}));
    // The right cap is the left one mirrored by a negative width: it runs from 258 back to 214,
    // where the middle ends (44 + 170).
    background->add(imageOf({cap, {WIDTH, 0, -CAP, HEIGHT}}));
    return background;
}

void CollectionSlot::addWaysToGet() {
    // These slots have no button, price or lock. The pointers stay null, which is what
    // setButtonPrice checks for.
    if (suite_.id == CollectionSuiteEnum::SPINDLEX) {
        addPart({"spindlex", FOOT});
        return;
    }
    buyButton_ = add<Button>(textureAtlas["btn_cash_coin"]);
    buyButton_->setName("btn_cash_coin");
    buyButton_->setPosition(FOOT.x, FOOT.y);
    price_ = buyButton_->add<Line>(Point{FOOT.width / 2, 35}, 0.5, 190);
    on(buyButton_->events(), Button::TRIGGERED, [this] { dispatch(Event(BUY_CLICKED)); });

    mysteryLock_ = add<Container>();
    mysteryLock_->add(imageOf({std::string(suite_.colour) + "_locks", FOOT}));
    mysteryLock_->add(imageOf({"lock", {18, 216, 64, 64}}));
}

void CollectionSlot::setItem(const CollectionItemPtr& item, const TextureAtlas& collectionAtlas) {
    // Records are compared by pointer. Another record with the same id counts as a new item, which
    // sets its price afresh and plays no gain effect.
    const bool isSame = std::exchange(item_, item) == item;
    setVisible(item != nullptr);
    if (!item) return;

    for (const auto& picture : {icon, shadowIcon}) {
        // While the room's pictures aren't loaded the atlas lacks the id, and a lock from the
        // slot's own atlas stands in.
        picture->setTexture(collectionAtlas.has(item->id) ? collectionAtlas[item->id] : textureAtlas["lock"]);
        picture->fitTexture();
        // The pictures are placed in the page's coordinates, so the slot needs its position before
        // this. For a slot at 62, 118 the corner is at 62 + 129 - 98 = 93 and 118 + 112 - 98 =
        // 132.
        picture->setPlace({x() + PICTURE.x - PICTURE_SIZE / 2, y() + PICTURE.y - PICTURE_SIZE / 2,
                           PICTURE_SIZE, PICTURE_SIZE});
    }
    if (!isSame) {
        setName(item->id);
        setButtonPrice(static_cast<int>(item->price), item->currency.get());
        stopGainEffect();
    } else if (item->quantity > quantity_) {
        playGainEffect();
    }
    // This has to come after the comparison above. The record has already changed by then, and
    // only quantity_ still knows the count last drawn.
    setQuantity(item->quantity);
}

void CollectionSlot::setQuantity(int quantity) {
    quantity_ = quantity;
    badge_->setVisible(quantity != 0);
    count_->setValue(quantity);
}

void CollectionSlot::setButtonPrice(int price, std::string_view currency) {
    if (!buyButton_) return;
    // Button and lock share the foot of the slot and exactly one shows: a price of 0 means that
    // the item can't be bought.
    buyButton_->setVisible(price != 0);
    mysteryLock_->setVisible(price == 0);
    price_->removeAll();
    price_->add(
        imageOf({currency == idOf(StoreBundleSourceEnum::COINS) ? "bigCoin" : "money", {0, 0, 54, 54}}));
    const auto number =
        price_->add<DigitsDisplay>(digits(textureAtlas, "price_nbr_"), 6, HAlign::Left, price);
    number->setLetterSpacing(-5);
    price_->arrange();
}

// The pictures also depend on item_, because hiding an empty slot doesn't reach the layers where
// they stand.
void CollectionSlot::validateProperties() {
    const bool isOwned = quantity_ > 0;
    coloured_->setVisible(isOwned);
    grey_->setVisible(!isOwned);
    icon->setVisible(item_ && isOwned);
    shadowIcon->setVisible(item_ && !isOwned);
}

void CollectionSlot::playGainEffect() {
    gain_->setFrame(0);
    gaining_.play();
}

// Pausing keeps the timeline from reaching its last step, which hides the clip, so that is done by
// hand.
void CollectionSlot::stopGainEffect() {
    gaining_.pause();
    gain_->setVisible(false);
}

Timeline CollectionSlot::getSuiteCompleteTimeline() const {
    return Timeline().to(glow_, 0.2, {.alpha = 1}, linear).then().to(glow_, 0.2, {.alpha = 0}, linear);
}

// Two rings close in on the picture, the second 0.1 seconds after the first, shrinking from 354 to
// 123 and fading out at 61. The glow starts at 0.2 and is brightest at 0.4, and at that moment the
// slot switches its look.
Timeline CollectionSlot::getClaimedPrizeTimeline() {
    Timeline claimed;
    for (double start = 0; const auto& ring : rings_) {
        claimed.at(start).set(ring, {.size = 354, .alpha = 0.4});
        claimed.at(start + 0.01).to(ring, 0.3, {.size = 123, .alpha = 1}, linear);
        claimed.at(start + 0.31).to(ring, 0.2, {.size = 61, .alpha = 0}, linear);
        start += 0.1;
    }
    return claimed.at(0.2).add(getSuiteCompleteTimeline()).at(0.4).call([this] { validateProperties(); });
}

} // namespace bingo
