#include "platform/controls/ScrollContainer.h"
#include "src/app/common/events/SideBarEvent.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/sidebar/SideBarBeans.h"
#include "src/gamescene/sidebar/TabPanel.h"
#include "src/gamescene/sidebar/leaderboard/LeaderboardItem.h"
#include "src/shared/engine/LeaderBoardModel.h"

namespace bingo {

namespace {

using namespace platform;

struct LeaderboardViewEvent {
    static constexpr EventType<Event> CLICK_OPEN_LEADERBOARD{"CLICK_SHOW_LEADERBOARD"};
};

struct Layout {
    Rect list;
    double verticalGap, itemX, itemScale;
};
constexpr Layout onPhone{{30, 16, 340, 504}, 8, 11, 384.0 / 366};
constexpr Layout onTablet{{30, 112, 404, 576}, 4, 18, 1};

constexpr Part BACKGROUND{"leaderboard_bg_1", {0, 0, 384, 552}, {8, 88, 448, 640}};
constexpr Part TITLE{"winners_title", {26, 26, 332, 96}, {46, 120, 371, 112}};
constexpr Rect TAB{8, 0, 152, 88};

class LeaderboardSkin final : public TabPanel {
public:
    LeaderboardSkin() : TabPanel({{81.25, 59.59, 18.75, 40.41}, {384, 552}}) {}

    void initialize() override {
        view->setName("leaderboard");
        view->add(body);
        add(*body, BACKGROUND);
        winnersTitle_ = add(*body, TITLE);
        list_ = body->add<ScrollContainer>(layout().list.width, layout().list.height);
        list_->setPosition(layout().list.x, layout().list.y);
        list_->setGaps(layout().verticalGap, layout().verticalGap, layout().verticalGap);
        if (screenModel->isPhone()) return;

        addTab("sidebar_btn_leaderboard", TAB, LeaderboardViewEvent::CLICK_OPEN_LEADERBOARD);
        const auto glow = add({"leaderboard_glow", TAB, Part::TRANSPARENT});
        glow->setTouchable(false);
        glow_.at(0).to(glow, 0.2, {.alpha = 1}).at(0.4).to(glow, 0.3, {.alpha = 0});
    }

    /// Rows are numbered as they come.
    void addWinner(const UserPtr& user) {
        const std::size_t place = leaders_.size() + 1;
        if (screenModel->isPhone())
            leaders_.push_back(make<LeaderboardPhoneItem>(user, textureAtlas, place));
        else
            leaders_.push_back(make<LeaderboardTabletItem>(user, textureAtlas, place));
        const auto row = list_->items().add(leaders_.back());
        row->setX(layout().itemX);
        row->setScale(layout().itemScale);

        winnersTitle_->setVisible(false);
        updateRewards();
        if (place <= LeaderboardItem::PODIUM && !isOpen()) glow_.play();
        list_->glide(list_->end(), 0.3);
    }

    void clearWinners() {
        leaders_.clear();
        list_->items().removeAll();
        list_->jump(0);
        winnersTitle_->setVisible(true);
    }

    void setRewards(std::vector<RewardPtr> rewards) {
        rewards_ = std::move(rewards);
        updateRewards();
    }

private:
    const Layout& layout() const { return byLayout(onPhone, onTablet); }

    void updateRewards() {
        for (std::size_t i = 0; i < std::min(leaders_.size(), rewards_.size()); ++i)
            if (rewards_[i]) leaders_[i]->setReward(*rewards_[i]);
    }

    std::shared_ptr<Image> winnersTitle_;
    std::shared_ptr<ScrollContainer> list_;
    std::vector<std::shared_ptr<LeaderboardItem>> leaders_;
    std::vector<RewardPtr> rewards_;
    Timeline glow_{this};
};

class LeaderboardMediator final : public SceneMediator {
public:
    void postConstruct() override {
        present(*skin);
        on(*skin, LeaderboardViewEvent::CLICK_OPEN_LEADERBOARD,
           [this] { dispatch(SideBarEvent::OPEN_LEADERBOARD); });
        bind(model->podiumRewards, [this](const std::vector<RewardPtr>& all) { skin->setRewards(all); });
        addWinners(model->userRankings.items());
        watch(model->userRankings, &LeaderboardMediator::onRankings);

        showAndHideOn(*skin, GameSceneEvent::SHOW_LEADERBOARD, GameSceneEvent::HIDE_LEADERBOARD);
        on(SideBarEvent::OPEN_LEADERBOARD, [this] { skin->open(); });
        on(SideBarEvent::CLOSE_LEADERBOARD, [this] { skin->close(); });
    }

    void preDestroy() override {
        unwatch(model->userRankings, &LeaderboardMediator::onRankings);
        model->reset();
    }

private:
    void onRankings(const ListChange<UserPtr>& change) {
        if (change.what == ListNotice::Added) addWinners(change.items);
        if (change.what == ListNotice::Reset) skin->clearWinners();
    }

    void addWinners(std::span<const UserPtr> users) {
        for (const UserPtr& user : users) skin->addWinner(user);
    }

    Inject<LeaderboardSkin> skin{this};
    Inject<LeaderBoardModel> model{this};
};

} // namespace

PanelBeans leaderboardBeans() { return {make<LeaderboardSkin>(), make<LeaderboardMediator>()}; }

} // namespace bingo
