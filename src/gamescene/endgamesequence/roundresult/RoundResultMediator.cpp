/*
 * Turns the result of a finished round into a filled skin and passes the skin's events on to the
 * rest of the app. A request with the result picks the skin's state, copies in what it shows,
 * reports the round to tracking, and then presents and shows the skin. The fields have to be
 * filled first, because the skin builds itself from them. Closing starts the skin's way out, and
 * the round result counts as complete when the skin reports that it is hidden.
 */
#include "src/gamescene/endgamesequence/roundresult/RoundResultMediator.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/common/modulekit/BaseMediator.h"
#include "src/gamescene/endgamesequence/EndOfRoundEvents.h"
#include "src/gamescene/endgamesequence/roundresult/RoundResultSkin.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/engine/LeaderBoardModel.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

namespace {

class RoundResultMediator final : public BaseMediator {
public:
    void postConstruct() override {
        on(RoundResultEvent::SHOW_ROUND_RESULT, &RoundResultMediator::showRoundResult);
        on(*skin, RoundResultViewEvent::ROUND_RESULT_SHOWN,
           [this] { dispatch(SessionMEvent::UNLOCK_NOTIFICATION); });
        // hide() merely starts the closing animation. The step is not over here but at
        // ROUND_RESULT_HIDDEN, which the skin sends from the end of that animation.
        on(*skin, RoundResultViewEvent::CLOSE, [this] {
            dispatch(SoundEvent::BUTTON_CLICK_SOUND);
            dispatch(SessionMEvent::HIDE_NOTIFICATION);
            skin->hide();
        });
        on(*skin, RoundResultViewEvent::ROUND_RESULT_HIDDEN,
           [this] { dispatch(RoundResultEvent::ROUND_RESULT_COMPLETE); });
    }

private:
    void showRoundResult(const DataEvent<UserResultSD>& request) {
        const UserResultSD& result = request.data;
        const bool isOnPodium = isInQemparo(result, leaderBoard->getUserRank(mainUser->userVO));
        track(result, isOnPodium);

        // The podium outranks a bingo: two bingos off the podium give BINGO, and no bingo off the
        // podium gives ROUND_RESULT.
        skin->state = isOnPodium              ? RoundResultSkin::BELLOMAR
                      : result.bingos.empty() ? RoundResultSkin::ROUND_RESULT
                                              : RoundResultSkin::BINGO;
        skin->resultsData = result;
        skin->doubleCoinsEnabled = powerups->doubleCoinsEnabled;
        skin->doubleXPEnabled = powerups->doubleXPEnabled;
        if (isOnPodium) {
            skin->mainUserId = mainUser->userID();
            // The skin reads places 0 to 3 with at(), which throws on a shorter list, so four
            // entries are pushed even if fewer players are ranked. A stranger fills an empty rank,
            // because the skin reads picURL without a null check. The entries are appended, so the
            // list has to be empty before.
            for (int place = 0; place < 4; ++place) {
                const UserPtr user = leaderBoard->getUserAtRank(place);
                skin->userRankings.push_back(user ? user : UserVO::createStranger("", config->baseURL));
            }
            dispatch(SessionMEvent::LOG_ACTION, SessionMActions::BINGO_QEMPARO);
        }
        dispatch(SessionMEvent::LOG_ACTION, SessionMActions::PLAY_BINGO_ROUND);
        present(*skin, AssetEnum::ROUND_RESULT_LEVELUP_ATLAS, screenModel->canvasRect);
        skin->show();
    }

    void track(const UserResultSD& result, bool isOnPodium) {
        // Two keys differ from the fields behind them: energy is sent as tickets and chests as
        // locks, which are also the names the skin gives these items.
        dispatch(MixPanelEvent::TRACK_ROUND_END,
                 Json::Object{{"isInQemparo", isOnPodium},
                              {"nbValidBingos", static_cast<int>(result.bingos.size())},
                              {"xp", result.experience},
                              {"coins", result.coins},
                              {"cash", result.cash},
                              {"tickets", result.energy},
                              {"keys", result.keys},
                              {"locks", result.chests},
                              {"playerLevel", result.new_level}});
    }

    Inject<RoundResultSkin> skin{this};
    Inject<LeaderBoardModel> leaderBoard{this};
    Inject<MainUserModel> mainUser{this};
    Inject<GamePowerupModel> powerups{this};
    Inject<MobileAppConfigModel> config{this};
};

constexpr auto RoundResultBeans = beansOf<RoundResultSkin, RoundResultMediator>;

} // namespace

// The atlas among the assets is the one that showRoundResult() hands to present(), so the two have
// to change together.
const Plugin roundResultPlugin = {.init = RoundResultPluginEvent::INIT_ROUND_RESULT,
                                  .ready = RoundResultPluginEvent::ROUND_RESULT_INITIALIZED,
                                  .clear = RoundResultPluginEvent::CLEAR_ROUND_RESULT,
                                  .cleared = RoundResultPluginEvent::ROUND_RESULT_CLEARED,
                                  .assets = {AssetEnum::ROUND_RESULT_LEVELUP_ATLAS, AssetEnum::FONT_GOTHAM},
                                  .layer = &Skeleton::endGameContainer,
                                  .beans = RoundResultBeans,
                                  .isFresh = true};

} // namespace bingo
