/*
 * Turns requests about the wheel and its meters into calls to the servers, and their answers into
 * model updates and events. SpindlexCtrl replaces the wheel's values with those of each turn,
 * while SpindlexProgressionCtrl takes meters from three kinds of answers and lets newest_ decide,
 * room by room, which of them count. Both read the selected room at the moment of sending, so one
 * must be selected for the requests that name a room.
 */
#include "src/shared/app/controller/spindlex/SpindlexCtrl.h"

#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/OutputEvents.h"

namespace bingo {

void SpindlexCtrl::postConstruct() {
    on(UserGetDataEvent::SPINDLEX_SPIN, [this](const DataEvent<UserPtr>& request) {
        logger().info("Ask rest for spindlex spin of user {0}", request.data->id);
        dispatch(UserSpindlexSpinEvent(request.data->id, roomId()));
    });
    on(SpindlexEvent::PURCHASES_ANOTHER_SPIN, [this](const DataEvent<UserPtr>& request) {
        dispatch(UserSpindlexPurchasesAnotherSpinEvent(request.data->id, roomId()));
    });
    on(SpindlexEvent::CLAIM_REWARD, [this](const DataEvent<SpindlexClaim>& request) {
        const SpindlexClaim& claim = request.data;
        logger().info("Ask rest for claim spindlex rewards of user {0}", claim.userVO->id);
        dispatch(UserSpindlexClaimRewardEvent(claim.userVO->id, claim.rewardId, claim.score,
                                              claim.used2ndSpin, roomId(), claim.collectionItemId));
    });

    on(UserSpindlexSpinResponseEvent::TYPE, [this](const UserSpindlexSpinResponseEvent& answer) {
        keepValues("[SPINDLEX] Received user spindlex spin : {0}", answer.data);
    });
    // A bought turn is answered in the same form as the first one, so it takes the same path.
    on(UserSpindlexPurchasesAnotherSpinResponseEvent::TYPE,
       [this](const UserSpindlexPurchasesAnotherSpinResponseEvent& answer) {
           keepValues("[SPINDLEX] Received user spindlex another spins : {0}", answer.data);
       });
    // The answer is only logged here, and the wheel's values stay as they are.
    on(SpindlexClaimRewardResponseEvent::TYPE, [this](const SpindlexClaimRewardResponseEvent& answer) {
        logger().info("[SPINDLEX] Claimed spindlex reward reified_payload = {0}",
                      answer->reified_payload.print());
    });
}

// The text in line needs a placeholder {0} for the values.
void SpindlexCtrl::keepValues(const char* line, const UserSpindlexSpinSD& turn) {
    logger().info(line, Json(turn.spindlex_spins).print());
    // Without the clearing, a bought turn would add to the last one: 3 values and then 3 more
    // would make 6. The event goes out after the loop, so listeners find the whole turn, or an
    // empty list if no values came.
    wheel->spinResults.clear();
    for (const Json& value : turn.spindlex_spins) wheel->spinResults.push_back(value.integer());
    dispatch(SpindlexEvent::SPIN_VALUES_UPDATED);
}

void SpindlexProgressionCtrl::postConstruct() {
    on(UserGetDataEvent::SPINDLEX_PROGRESSIONS, [this](const DataEvent<UserPtr>& request) {
        logger().info("[STARTUP] Ask rest for spindlex progressions of user {0}", request.data->id);
        dispatch(UserSpindlexProgressionsEvent(request.data->id));
    });
    on(UserGetDataEvent::SPINDLEX_ROOM_PROGRESSION,
       [this](const DataEvent<UserPtr>& request) { askForRoom(request.data->id); });
    on(SpindlexEvent::PURCHASES, [this] { dispatch(UserSpindlexPurchases(mainUser->userID(), roomId())); });

    on(UserSpindlexProgressionsResponseEvent::TYPE,
       [this](const UserSpindlexProgressionsResponseEvent& answer) {
           logger().info("[STARTUP] Received user spindlex progressions from Rest");
           registerAll(answer, answer.data);
       });
    on(UserUpdateResponseEvent::TYPE, [this](const UserUpdateResponseEvent& answer) {
        logger().info("[STARTUP] Received user update for spindlex progressions from Rest");
        registerAll(answer, answer->spindlexSD);
    });
    on(UserSpindlexRoomProgressionResponseEvent::TYPE,
       [this](const UserSpindlexRoomProgressionResponseEvent& answer) {
           logger().info("[STARTUP] Received user spindlex progression for room {0}", answer->roomId);
           // A room seen for the first time gets its entry through []. If the answer isn't taken,
           // the meter stays as it is and no event goes out.
           if (!newest_[answer->roomId].takes(answer)) return;
           meters->updateProgression(answer->progress, answer->goodBundleId, answer->roomId);
           dispatch(SpindlexEvent::PROGRESS_UPDATED);
       });
    // What the purchase changed isn't worked out here but read back from the servers, for the room
    // selected when this answer arrives.
    on(UserSpindlexPurchasesResponseEvent::TYPE, [this] {
        dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO);
        askForRoom(mainUser->userID());
    });
}

void SpindlexProgressionCtrl::askForRoom(const std::string& userId) {
    logger().info("[STARTUP] Ask rest for spindlex room progressions of user {0} for room {1}", userId,
                  roomId());
    dispatch(UserSpindlexRoomProgressionEvent(userId, roomId()));
}

void SpindlexProgressionCtrl::registerAll(const InputRestEvent& answer,
                                          const std::vector<SpindlexRoomProgressionVO>& all) {
    // Each room is judged alone, so one answer can count for some rooms and be passed over for
    // others. PROGRESS_UPDATED follows in any case, even for an empty list.
    for (const auto& meter : all)
        if (newest_[meter.roomId].takes(answer)) meters->registerRoomProgression(meter);
    dispatch(SpindlexEvent::PROGRESS_UPDATED);
}

} // namespace bingo
