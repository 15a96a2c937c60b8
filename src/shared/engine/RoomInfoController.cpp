/*
 * Fills the models of the room on a join and then follows the server's phases. The join only notes
 * the room's state; onEnterRoom publishes it and asks for the matching card purchase. Start, wait
 * and lock then set the state, while the endings and the result are passed on as events. The
 * numbers of bingos, cards and players are written as they come, and leaving stops the countdown.
 */
#include "src/shared/engine/RoomInfoController.h"

#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/rest/OutputEvents.h"

namespace bingo {

namespace {
// The text that onLock logs repeats this number by hand.
constexpr std::uint32_t ballsBeforeLock = 6;
}

void RoomInfoController::postConstruct() {
    on(JoinRoomConfirmEvent::TYPE, &RoomInfoController::onJoin);
    on(EnterRoomEvent::TYPE, &RoomInfoController::onEnterRoom);
    on(StartEvent::TYPE, &RoomInfoController::onStart);
    on(WaitEvent::TYPE, &RoomInfoController::onWait);
    on(LockEvent::TYPE, &RoomInfoController::onLock);
    on(EndEvent::TYPE, &RoomInfoController::onEnd);
    on(ErrorEndEvent::TYPE, &RoomInfoController::onErrorEnd);
    on(GameResultEvent::TYPE, &RoomInfoController::onResult);
    on(UpdateNbCardEvent::TYPE, &RoomInfoController::onCards);
    on(UpdateNbBingoLeftEvent::TYPE, [this](const UpdateNbBingoLeftEvent& bingos) {
        roomInfo->nbBingoleft = static_cast<std::uint32_t>(bingos.data);
        logger().info("Bingo remaining value changed : {0}", bingos.data);
    });
    on(UpdateNbPlayerInRoundEvent::TYPE, [this](const UpdateNbPlayerInRoundEvent& players) {
        roomInfo->nbPlayers = static_cast<std::uint32_t>(players.data);
        logger().info("nb players value changed : {0}", players.data);
    });
    on(BackToLobbyConfirmEvent::TYPE, &RoomInfoController::onLeave);
    on(EnterSpindlexEvent::TYPE, &RoomInfoController::onLeave);
}

void RoomInfoController::onJoin(const JoinRoomConfirmEvent& join) {
    const RoundInfoSD& round = join->roundInfo;
    // Held back until onEnterRoom, so the join itself tells observers of roomState nothing, and
    // they keep seeing the last room's state.
    roomTag_ = join->roomTag;
    roomInfo->nbBallsCountDownStart = ballsBeforeLock;
    roomInfo->nbBingoleft = static_cast<std::uint32_t>(round.nbBingoleft);
    roomInfo->nbCards = static_cast<std::uint32_t>(round.nbCard);
    roomInfo->nbPlayers = static_cast<std::uint32_t>(round.nbPlayerInRound);
    const std::string id = join->roomType.value_or("");
    // The numbers above are taken over even when the room is unknown. The room, its patterns, the
    // countdown and the rewards then stay as they were.
    if (const RoomPtr room = rooms->getRoomById(id))
        enter(room, join->timeBeforeStart);
    else
        logger().error("Joined a room that is not in the catalogue: {0}", id);
}

void RoomInfoController::enter(const RoomPtr& room, int timeBeforeStart) {
    roomInfo->roomVO = room;
    roomInfo->patterns = room->patternsVO;
    // The default has to come first, because setCustomTime falls back on it. With an interval of
    // 30000 and 0 left, time() is 30 and nothing runs until onWait; with 12500 left, 12 seconds
    // start at once.
    countdown->setDefaultTime(static_cast<int>(room->gameStartInterval));
    countdown->setCustomTime(timeBeforeStart);
    leaderBoard->podiumRewards = room->bingoRewardVO;
    powerup->init(static_cast<int>(room->powerupChargeDaubs));
    // The list stays on the room's record, so it is built only while empty. Otherwise joining the
    // same room again would add each square twice.
    if (room->specialSquaresVO.empty()) buildSpecialSquares(*room);

    logger().debug("CountDown infos :");
    logger().debug("------------------");
    logger().debug("server timer countdown = {0}", timeBeforeStart);
    logger().debug("real timer countdown = {0}", countdown->time());
    logger().debug("Leader board model filled with podium rewards data");
    logger().debug("------------------");
}

void RoomInfoController::buildSpecialSquares(RoomVO& room) const {
    for (const SpecialSquareSD& square : room.specialSquaresObjects)
        room.specialSquaresVO.push_back(std::make_shared<SpecialSquareVO>(
            SpecialSquareVO{square.type, rewards->getRewardById(square.reward_id)}));
}

void RoomInfoController::onEnterRoom() {
    // Set before the dispatches, so that whoever hears them reads the new state. Without a tag
    // from the join, no purchase is asked for.
    roomInfo->roomState = roomTag_;
    if (roomTag_ == RoomTagEnum::PLAY) dispatch(ToBuyCardPlayEvent());
    if (roomTag_ == RoomTagEnum::WAIT) dispatch(ToBuyCardWaitEvent());
    if (roomTag_ == RoomTagEnum::LOCK) dispatch(ToBuyCardNextEvent());
}

void RoomInfoController::onStart() {
    roomInfo->roomState = RoomTagEnum::PLAY;
    logger().info("Round start !");
    // Lets onCards refill the leader board until onWait clears this; neither the lock nor the end
    // does.
    roundRuns_ = true;
    dispatch(RepopulateLeaderboardEvent());
}

void RoomInfoController::onWait() {
    roomInfo->roomState = RoomTagEnum::WAIT;
    logger().info("Player waiting to play...");
    roundRuns_ = false;
    // Runs for time(): what the server gave at the join while that countdown hasn't run out,
    // otherwise the default, to which tick returns.
    countdown->start();
    logger().info("Start countdown in model");
}

void RoomInfoController::onLock() {
    roomInfo->roomState = RoomTagEnum::LOCK;
    logger().info("Round lock ( > 6 balls popped).");
}

void RoomInfoController::onEnd() {
    // The end sets no state of its own, so the event carries the phase in which the round ended.
    dispatch(EndRoundEvent(roomInfo->roomState.get()));
    logger().info("Round end !");
}

void RoomInfoController::onErrorEnd(const ErrorEndEvent& error) {
    // A round whose score wasn't saved ends for the player like any other; only the log differs.
    dispatch(EndRoundEvent(roomInfo->roomState.get()));
    logger().error("The round ended, but its score was not saved. Error code: {0}", error.data);
}

void RoomInfoController::onResult(const GameResultEvent& result) {
    dispatch(UserResultEvent(result.data));
    logger().info("Game Result !");
}

void RoomInfoController::onCards(const UpdateNbCardEvent& cards) {
    // Stored before the dispatch, so that a refill of the leader board can read the new number.
    roomInfo->nbCards = static_cast<std::uint32_t>(cards.data);
    if (roundRuns_) dispatch(RepopulateLeaderboardEvent());
    logger().info("Nb cards value changed : {0}", cards.data);
}

} // namespace bingo
