/*
 * Builds the three kinds of page that a room can have. The collection page is laid out once from
 * SUITES and refilled by update for whichever room is on view. Its slots and rewards report clicks
 * on their own events, and the page passes these on to the host with the item or suite concerned.
 * Its shows are timelines gathered in running_, so that they can be ended together before the page
 * changes hands.
 */
#include "src/app/collections/CollectionPage.h"

#include "src/app/collections/CollectionSlot.h"
#include "src/app/collections/CollectionsViewEvent.h"
#include "src/app/collections/RewardSlot.h"

namespace bingo {

using namespace platform;

namespace {
constexpr Rect PAGE{18, 18, 1804, 1124}, CAPTION{170, 1058, 1500, 56};
constexpr Point GRID{62, 118}, PITCH{275, 317};
/// From one slot's effect to the next one's, in seconds.
constexpr double STAGGER = 0.2;
} // namespace

CollectionPage::CollectionPage(TextureAtlas atlas, DisplayObject& host) : Figure(std::move(atlas)) {
    addPart({"background", PAGE});
    const auto slots = add<Container>(), rewards = add<Container>(), arrows = add<Container>();
    addPart({"label_collect", CAPTION});
    const auto icons = add<Container>(), shadows = add<Container>(), effects = add<Container>();
    // These layers lie over the slots, so they would otherwise catch the touches meant for the buy
    // buttons.
    for (const auto& layer : {icons, shadows, effects}) layer->setTouchable(false);

    // Slots step by PITCH from GRID: the first row has them at x 62, 337, 612 and so on, and the
    // second row begins at y 118 + 317 = 435.
    double y = GRID.y;
    for (auto row = rows_.begin(); const Suite& suite : SUITES) {
        row->suite = &suite;
        for (double x = GRID.x; auto& slot : row->slots) {
            slot = slots->add<CollectionSlot>(textureAtlas, suite);
            slot->setPosition(x, y);
            icons->add(slot->icon);
            shadows->add(slot->shadowIcon);
            effects->add(slot->glowContainer)->setPosition(x, y);
            // The slot is captured as a reference to its place in rows_, which lasts as long as
            // the page. Its item is read at the click, so the handler stays right when another
            // room fills the page.
            on(slot->events(), CollectionSlot::BUY_CLICKED, [&host, &slot] {
                host.dispatch(DataEvent<CollectionItemPtr>(CollectionsViewEvent::BUY_COLLECTION_ITEM,
                                                           slot->collectionItemVO()));
            });
            x += PITCH.x;
        }
        row->reward = rewards->add(make<RewardSlot>(textureAtlas, suite), 0);
        row->reward->setPosition(1630, y + 149);
        on(row->reward->events(), RewardSlot::CLAIM_CLICKED, [&host](const DataEvent<std::string>& claim) {
            host.dispatch(DataEvent<std::string>(CollectionsViewEvent::COLLECT_PRIZE, claim.data));
        });
        arrows->add(imageOf({"whiteArrow", {1451, y + 149, 52, 76}, Pivot::CENTRE}));
        y += PITCH.y;
        ++row;
    }
}

void CollectionPage::update(const TextureAtlas& collectionAtlas, const CollectionSuitesVO& items,
                            const RewardSuitesVO& rewardSuites, std::string_view claimedSuite) {
    for (const Row& row : rows_) {
        const auto& suite = items.*row.suite->items;
        // A suite with fewer items than slots leaves the rest empty, and setItem hides those.
        for (std::size_t i = 0; i < Suite::SIZE; ++i)
            row.slots[i]->setItem(i < suite.size() ? suite[i] : nullptr, collectionAtlas);
        row.reward->reward = rewardSuites.*row.suite->reward;
        row.reward->enabled = row.suite->isCompleteIn(items);

        if (claimedSuite == row.suite->id) highlightClaimedPrize(row);
        // After a claim no row changes its look here. The slots of the claimed row do so in the
        // course of their timelines, and an immediate redraw would give the end away.
        if (!claimedSuite.empty()) continue;
        row.reward->validateProperties();
        for (const auto& slot : row.slots) slot->validateProperties();
    }
}

// The ids are compared with the items that the slots hold now, so update has to fill the page
// first.
void CollectionPage::highlightNewItems(const std::vector<std::string>& ids) {
    for (const Row& row : rows_)
        for (const auto& slot : row.slots)
            if (const auto& item = slot->collectionItemVO(); item && std::ranges::count(ids, item->id))
                slot->playGainEffect();
}

void CollectionPage::highlightSuite(std::string_view suite) {
    const auto row = std::ranges::find(rows_, suite, [](const Row& each) { return each.suite->id; });
    if (row == rows_.end()) return;
    // The slots flash at 0, 0.2, 0.4 seconds and so on, the reward follows at 1, and its glow
    // begins at 1.5.
    Timeline sequence{this};
    for (int i = 0; const auto& slot : row->slots)
        sequence.at(STAGGER * i++).add(slot->getSuiteCompleteTimeline());
    sequence.at(1).add(row->reward->getSuiteCompleteTimeline());
    play(sequence.at(1.5).call([&reward = *row->reward] { reward.playGlow(); }));
}

void CollectionPage::highlightClaimedPrize(const Row& row) {
    row.reward->stopGlow();
    Timeline sequence{this};
    for (int i = 0; const auto& slot : row.slots)
        sequence.at(STAGGER * i++).add(slot->getClaimedPrizeTimeline());
    play(sequence.at(1).add(row.reward->getClaimedPrizeTimeline()));
}

void CollectionPage::play(Timeline sequence) {
    // Finished timelines are dropped here, so the list doesn't grow with each show. Those still
    // running stay, as two suites may be celebrated side by side.
    std::erase_if(running_, [](const Timeline& each) { return !each.running(); });
    running_.push_back(sequence.play());
}

void CollectionPage::clearAllTimelines() {
    // The list is taken out of running_ before anything is stopped, so nothing can change it
    // during the walk. Stopping at the full length leaves a show at its end and not halfway.
    for (Timeline& sequence : std::exchange(running_, {})) sequence.stop(sequence.length());
}

LockedCollectionPage::LockedCollectionPage(TextureAtlas atlas) : Figure(std::move(atlas)) {
    addPart({"background_deactivated", PAGE});
    addPart({"lock_icon", {920, 500, 440, 440}, Pivot::CENTRE});
    addPart({"label_unlock_at", {520, 790, 700, 104}});
    level_ = add<DigitsDisplay>(digits(textureAtlas, "nbr_"), 4);
    level_->setLetterSpacing(-10);
    level_->place(1226, 790, 104);
    addPart({"locked_label", CAPTION});
}

void LockedCollectionPage::setUnlockLevel(std::int64_t level) { level_->setValue(level); }

ComingSoonPage::ComingSoonPage(TextureAtlas atlas) : Figure(std::move(atlas)) {
    addPart({"background_deactivated", PAGE});
    addPart({"coming_soon_clip", {920, 570, 800, 600}, Pivot::CENTRE});
    addPart({"locked_label", CAPTION});
}

} // namespace bingo
