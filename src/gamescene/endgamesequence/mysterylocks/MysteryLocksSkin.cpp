#include "src/gamescene/endgamesequence/mysterylocks/MysteryLocksSkin.h"

namespace bingo {

using namespace platform;
using enum ChestOpeningTypeEnum;

namespace {
constexpr std::size_t PER_PAGE = 4;
constexpr double BAND_WIDTH = 1688, BAND_HEIGHT = 536, LOCK_STEP = 412;
// From the top of the upper lamps.
constexpr double RED_HEIGHT = 460, BAND_TOP = 256, FOOT = 964, BOTTOM_ROW = FOOT + 22;
} // namespace

void MysteryLocksSkin::initialize() {
    addBackground();
    addTitle();
    addLockBand();
    addBottomRow();

    const Rect screen = wholeScreen();
    const auto close = addButton({"closeBtn", {screen.x + screen.width - 140, screen.y + 20, 120, 120}},
                                 MysteryLocksViewEvent::CLOSE);
    out_.at(0.5).to(close, 0.2, {.alpha = 0}, cubicOut);
    out_.at(1.1).call(telling(MysteryLocksViewEvent::MYSTERY_LOCKS_HIDDEN));
}

void MysteryLocksSkin::addBackground() {
    const double redTop = top() + BORDER_HEIGHT;
    const auto topper = add({"topper", {MIDDLE, top() + 4, 760, 0}, Pivot{0.5, 1}});
    const auto upperRed = addBand(*view, "background", redTop, 0);
    const auto lowerRed = addBand(*view, "background", redTop + RED_HEIGHT, 0);
    lowerRed->setCorners({{{1, 1}, {0, 1}, {0, 0}, {1, 0}}}); // half a turn
    const auto green = addBand(*view, "container", top() + BAND_TOP, BAND_HEIGHT);
    const auto lower = addBorder(redTop), upper = addBorder(top());
    green->setWidth(0), upper->setScaleX(0), lower->setVisible(false);

    in_.at(0).to(upper, 0.2, {.scaleX = 1}, cubicOut).at(0.18).set(lower, {.visible = true});
    in_.at(0.2)
        .to(lower, 0.1, {.y = top() + FOOT}, linear)
        .to(upperRed, 0.05, {.height = RED_HEIGHT}, linear);
    in_.at(0.25).to(lowerRed, 0.05, {.height = RED_HEIGHT}, linear);
    in_.at(0.3).to(green, 0.1, {.width = wholeScreen().width}).to(topper, 0.2, {.scaleY = 1});
    out_.at(0.7).to(green, 0.2, {.alpha = 0}).to(topper, 0.1, {.scaleY = 0});
    out_.at(0.8).to(lower, 0.1, {.y = redTop}, linear).to(lowerRed, 0.05, {.height = 0}, linear);
    out_.at(0.82).set(lower, {.visible = false}).at(0.85).to(upperRed, 0.05, {.height = 0}, linear);
    out_.at(0.9).to(upper, 0.2, {.scaleX = 0}, cubicOut);
}

void MysteryLocksSkin::addTitle() {
    const auto sherlock = addAt(*view, "sherlock", {MIDDLE, top() - 60});
    const auto title = addAt(*view, "title", {MIDDLE, top() + 108});
    outOfKeys_ = addAt(*view, "label_out_of_keys", {MIDDLE, top() + 220});
    sherlock->setScale(0), title->setScale(0), outOfKeys_->setAlpha(0);

    in_.at(0.3).to(title, 0.6, {.scale = 1}, backOut).at(0.7).to(sherlock, 0.3, {.scale = 1}, backOut);
    out_.at(0.4).to(sherlock, 0.1, {.scale = 0}).at(0.5).to(outOfKeys_, 0.1, {.alpha = 0}, cubicOut);
    out_.at(0.9).to(title, 0.2, {.alpha = 0});
}

void MysteryLocksSkin::addLockBand() {
    band_ = addGroup(*view, {MIDDLE - BAND_WIDTH / 2, top() + BAND_TOP}, "lockBand");
    band_->setTouchable(false);
    const Rect screen = wholeScreen();
    const double y = top() + BAND_TOP + BAND_HEIGHT / 2;
    const auto addArrow = [&](const char* name, double x, int way) {
        const auto arrow = addButton({"arrow", {x, y, way * -140.0, 140}, Pivot::CENTRE, Part::TRANSPARENT},
                                     [this, way] { turnBy(way); });
        arrow->setName(name);
        return arrow;
    };
    leftArrow_ = addArrow("previousLocks", screen.x + 100, -1);
    rightArrow_ = addArrow("nextLocks", screen.x + screen.width - 100, 1);
    out_.at(0)
        .to(band_, 0.5, {.alpha = 0}, cubicOut)
        .at(0.4)
        .to({leftArrow_, rightArrow_}, 0.1, {.alpha = 0});
}

void MysteryLocksSkin::addBottomRow() {
    const double y = top() + BOTTOM_ROW;
    opening_ = addAt(*view, "label_opening", {MIDDLE, top() + (BAND_TOP + BAND_HEIGHT + FOOT) / 2});
    coins_ = addGroup(*view, {256, y}, "coinsCounter");
    keys_ = addGroup(*view, {1792, y}, "keysCounter");
    buttons_ = view->add<Line>(Point{MIDDLE, y}, 0.5, CANVAS_WIDTH, 8);
    buttons_->setTouchable(true);
    const auto collect =
        addButton({"button", {MIDDLE, y, 528, 184}, Pivot::CENTRE}, MysteryLocksViewEvent::CLOSE);
    addAt(*collect, "btn_label_collect", {264, 82});
    collect->setName("collectBtn");
    collect_ = collect;
    opening_->setVisible(false), collect_->setVisible(false), buttons_->setVisible(false);
    buttons_->setAlpha(0), coins_->setScaleY(0), keys_->setScaleY(0);

    in_.at(1.1).to({coins_, keys_}, 0.4, {.scaleY = 1}, cubicOut);
    out_.at(0).to({opening_, collect_, buttons_}, 0.1, {.alpha = 0}, cubicOut);
    out_.at(0.6).to({coins_, keys_}, 0.1, {.scaleY = 0});
}

void MysteryLocksSkin::show() {
    changePage(0);
    double time = 1.5;
    for (const auto& lock : locks_) lock->show(time), time += 0.2;
    in_.at(time).set(buttons_, {.visible = true});
    in_.to({buttons_, leftArrow_, rightArrow_}, 0.4, {.alpha = 1}, cubicIn);
    in_.to(outOfKeys_, 0.4, {.alpha = 1}, cubicOut).play();
}

void MysteryLocksSkin::hide() {
    setEnabled(false);
    in_.kill();
    out_.play();
}

void MysteryLocksSkin::offer(int userCoins, int userKeys, const LockCosts& costs) {
    fillInventoryContainer(*coins_, "coins", 6, userCoins);
    fillInventoryContainer(*keys_, "key_icon", 4, userKeys);
    outOfKeys_->setVisible(costs.state == LockCosts::OPEN_WITH_COINS_ONLY);
    buttons_->removeAll();
    if (costs.state == LockCosts::OPEN_WITH_KEYS_ONLY) {
        addOpenLockButton(KEYS_ONLY, 0, 0, 0);
    } else {
        if (costs.keyCost > 0) addOpenLockButton(KEYS_ONLY, costs.keyCost, 0, costs.keyCost);
        addOpenLockButton(KEYS_AND_COINS, 0, costs.coinCost, costs.keyCost);
    }
    buttons_->arrange();
}

void MysteryLocksSkin::fillInventoryContainer(Container& box, std::string_view icon, std::size_t places,
                                              int value) {
    static constexpr Part BOX[] = {{"valueContainer_pattern", {-169, -64, 338, 128}},
                                   {"valueContainer_corner", {-232, -64, 64, 128}},
                                   {"valueContainer_corner", {232, -64, -64, 128}}};
    box.removeAll();
    add(box, BOX);
    const auto line = box.add<Line>(Point{0, -4}, 0.5, 410, 2);
    addIcon(*line, icon, 84);
    addAt(*line, "btn_label_x");
    addNumber(*line, "btn_label_", places, value, 64);
    line->arrange();
}

void MysteryLocksSkin::addOpenLockButton(ChestOpeningTypeEnum openingType, int locks, std::int64_t coinCost,
                                         int keyCost) {
    const auto button = add<Button>(*buttons_, {"button", {0, 0, 528, 184}});
    button->setName(std::string(idOf(openingType)));
    on(button->events(), Touch::TYPE, [this, openingType](const Touch& touch) {
        if (touch.phase == Touch::Began)
            view->dispatch(DataEvent(MysteryLocksViewEvent::OPEN_LOCK_CLICKED, openingType));
    });

    const bool hasCost = coinCost > 0 || keyCost > 0;
    const auto words = button->add<Line>(Point{264, hasCost ? 54.0 : 82.0}, 0.5, 450, 6);
    addAt(*words, "btn_label_open");
    if (locks > 0) addNumber(*words, "btn_label_", 2, locks, 58);
    addAt(*words, locks == 0 ? "btn_label_all" : locks == 1 ? "btn_label_lock" : "btn_label_locks");
    words->arrange();
    if (!hasCost) return words->setScale(1.35);

    const auto cost = button->add<Line>(Point{264, 112}, 0.5, 450, 6);
    if (coinCost > 0) addIcon(*cost, "coins", 58), addNumber(*cost, "btn_label_", 4, coinCost, 54);
    if (coinCost > 0 && keyCost > 0) addAt(*cost, "btn_label_and");
    if (keyCost > 0) addIcon(*cost, "key_icon", 58), addNumber(*cost, "btn_label_", 2, keyCost, 54);
    cost->arrange();
}

void MysteryLocksSkin::addIcon(Container& to, std::string_view picture, double height) const {
    const auto icon = addAt(to, picture);
    icon->setScale(height / icon->height());
}

std::size_t MysteryLocksSkin::numPages() const { return (numLocks + PER_PAGE - 1) / PER_PAGE; }

void MysteryLocksSkin::turnBy(int pages) {
    view->dispatch(Event(MysteryLocksViewEvent::ARROW_CLICKED));
    changePage(pages < 0 ? pageIndex_ - 1 : pageIndex_ + 1);
}

void MysteryLocksSkin::changePage(std::size_t page) {
    const Group old = std::exchange(page_, band_->add<Container>());
    const double way = page > std::exchange(pageIndex_, page) ? BAND_WIDTH : -BAND_WIDTH;
    const std::size_t first = page * PER_PAGE, end = std::min(first + PER_PAGE, numLocks);
    const auto places = static_cast<double>(std::min(numLocks, PER_PAGE)); // a single page is centred
    for (std::size_t i = first; i < end; ++i) {
        if (i == locks_.size()) locks_.push_back(make<Lock>(textureAtlas));
        const double fromMiddle = static_cast<double>(i - first) - (places - 1) / 2;
        page_->add(locks_[i], 0)->setPosition(BAND_WIDTH / 2 + fromMiddle * LOCK_STEP, 250);
    }
    leftArrow_->setVisible(page > 0);
    rightArrow_->setVisible(page + 1 < numPages());
    if (!old) return;

    setEnabled(false);
    band_->setClip(Rect{0, 0, BAND_WIDTH, BAND_HEIGHT});
    page_->setX(way);
    tween(this, {old, page_}, 0.6, {.x = by(-way)}).then([this, old] {
        old->removeFromParent();
        band_->setClip({});
        isOpening_ ? openPage() : setEnabled(true);
    });
}

void MysteryLocksSkin::openLocks(std::vector<LockVO> contents) {
    setEnabled(false);
    contents_ = std::move(contents);
    isOpening_ = true;
    buttons_->removeAll();
    opening_->setVisible(true);
    pageIndex_ == 0 ? openPage() : changePage(0);
}

void MysteryLocksSkin::openPage() {
    Timeline page(this);
    for (std::size_t k = 0; k < page_->size(); ++k) {
        const std::size_t i = pageIndex_ * PER_PAGE + k;
        page.at(0.9 * static_cast<double>(k)).add(locks_[i]->opening(contents_.at(i), collectionAtlas));
        page.at(0.7 * static_cast<double>(k)).call(telling(MysteryLocksViewEvent::MYSTERY_LOCK_OPENING));
    }
    page.then([this] {
            if (pageIndex_ + 1 < numPages()) return changePage(pageIndex_ + 1);
            isOpening_ = false;
            opening_->setVisible(false);
            collect_->setVisible(true);
            setEnabled(true);
        })
        .play();
}

} // namespace bingo
