/*
 * Runs the bonus wheel against answers made up on the spot. The constructor fills the models,
 * registers a reply for each REST request the wheel makes, and moves the app's states on to the
 * wheel; enter then shows it. Spins, free or bought, draw on one shared queue of values, and
 * claims are recorded as they arrive.
 */
#include "gallery/Wheel.h"

#include "gallery/Gallery.h"
#include "gallery/Shop.h"
#include "src/app/common/controllers/SpindlexController.h"
#include "src/shared/app/Catalogues.h"
#include "src/shared/app/Collections.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"

namespace gallery {

using namespace bingo;
using namespace platform;

// The listeners hold a bare pointer to the wheel, so the stage keeps it alive for as long as
// events may reach it.
Wheel& Wheel::on(Stage& stage, std::deque<int> values) {
    const auto wheel = std::make_shared<Wheel>(stage, std::move(values));
    stage.keep(wheel);
    return *wheel;
}

// Answers each request of one type with what reply makes of it. A type named in failing is refused
// once: erase takes it out, so the same request succeeds when it is tried again.
template <class Request, class F> void Wheel::answer(F reply) {
    game.beans.events().listen(Request::TYPE, [this, reply](const Request& request) {
        if (!failing.erase(Request::TYPE.text())) return void(game.beans.events().dispatch(reply(request)));
        game.say(RestServiceErrorEvent::NO_ANSWER, "", request);
    });
}

Wheel::Wheel(Stage& stage, std::deque<int> first) : game(Shop(stage).game), values(std::move(first)) {
    const auto rewards = make<RewardModel>();
    const auto collections = make<CollectionModel>();
    for (const Json& row : Game::catalogue("rewards")) rewards->addReward(*deserialize<RewardVO>(row));
    // Only items that can be read and belong to this room go in.
    for (const Json& row : Game::catalogue("collection_items"))
        if (const auto item = std::make_shared<CollectionItemVO>();
            readJson(row, *item) && item->roomId == "classic_bingo")
            collections->collectionItemList.add(item);
    // The item must already be in the list for its quantity to be set.
    collections->setCollectionItemQuantity("classic_bingo_crown", 1);
    game.beans.find<RoomModel>()->addRoom(*deserialize<RoomVO>(Game::catalogue("rooms").at(0)));
    game.beans.addAll({{rewards}, {collections}, {make<SpindlexController>()}});

    // A turn takes two values, and the last pair stays for all later turns: 60, 25, 100, 5 gives
    // 60 and 25, then 100 and 5 from then on. The queue needs an even count of at least two, as
    // at() throws when a value is missing.
    const auto turn = [this] {
        const UserSpindlexSpinSD both{{values.at(0), values.at(1)}};
        if (values.size() > 2) values.erase(values.begin(), values.begin() + 2);
        return both;
    };
    answer<UserSpindlexSpinEvent>([turn](auto&) { return UserSpindlexSpinResponseEvent(turn()); });
    answer<UserSpindlexPurchasesAnotherSpinEvent>(
        [turn](auto&) { return UserSpindlexPurchasesAnotherSpinResponseEvent(turn()); });
    answer<UserSpindlexClaimRewardEvent>([this, collections](const OutputRestEvent& claim) {
        // The reference points into claims, so the fields stay on record there while the won item
        // is counted.
        auto& form = claims.emplace_back(claim.fields.begin(), claim.fields.end());
        collections->incrementCollectionItemQuantity(form["collection_item_id"], 1);
        return SpindlexClaimRewardResponseEvent(UserSpindlexRewardSD{});
    });
    answer<UserInventoryEvent>([](auto&) { return UserInventoryResponseEvent(UserInventorySD{}); });
    answer<UserCollectionItemsEvent>([](auto&) { return UserCollectionItemsResultEvent(Json()); });
    Dispatcher& bus = game.beans.events();
    // Requests for data are turned into the REST requests answered above, so failing works for
    // them too. The id is that of the Shop's player.
    bus.listen(UserGetDataEvent::INVENTORY, [&bus] { bus.dispatch(UserInventoryEvent("7")); });
    bus.listen(UserGetDataEvent::COLLECTION_ITEMS, [&bus] { bus.dispatch(UserCollectionItemsEvent("7")); });

    // The states are taken one step at a time: the room has to be joined before the wheel can be
    // entered.
    for (const EventKind& step : {EventKind(JoinRoomConfirmEvent::TYPE), EventKind(EnterSpindlexEvent::TYPE)})
        game.beans.find<AppEventDispatcher>()->dispatchEvent(StateEvent(step));
}

void Wheel::enter() {
    game.say(AppEvent::INIT_SPINDLEX);
    // What the first event started is given time to finish before 3D rendering is announced.
    Loop::current().settle();
    game.say(RendererEvent::ACTIVE_3D_RENDERING);
}

namespace {
/// Its turns end on an item, on 100, and over it.
const Scene scene{"wheel", [](Stage& stage) { Wheel::on(stage, {60, 25, 100, 5, 70, 50}).enter(); }};
} // namespace

} // namespace gallery
