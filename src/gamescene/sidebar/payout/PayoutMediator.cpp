#include "src/app/common/ui/DigitsDisplay.h"
#include "src/gamescene/ScenePanel.h"
#include "src/gamescene/sidebar/SideBarBeans.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/RoundEvents.h"

namespace bingo {

namespace {

using namespace platform;

constexpr Zone ZONE{{81.25, 13.17, 18.75, 19.47}, {384, 266}};
constexpr std::size_t PLACES = 4;

struct Kind {
    std::string_view icon;
    double iconWidth;
    std::size_t digits;
};
constexpr Kind COIN{"coin_payout", 40, 4}, CASH{"cash_payout", 47, 2}, TICKET{"ticket_payout", 40, 2};

class PayoutPhoneSkin final : public ScenePanel {
public:
    PayoutPhoneSkin() : ScenePanel(ZONE, ZONE) {}

    void initialize() override {
        view->setName("payouts");
        view->setTouchable(false);
        add({"payouts_background", {8, 0, 366, 266}});
    }

    void setRewards(const std::vector<RewardPtr>& rewards) {
        for (std::size_t place = 0; place < std::min(rewards.size(), PLACES); ++place)
            if (rewards[place])
                addRewardsLineItem(*rewards[place], {86, 48 + 49 * static_cast<double>(place)});
    }

private:
    /// What one place wins: coins, or cash if there are none, and tickets.
    void addRewardsLineItem(const RewardVO& reward, Point at) {
        const bool isCash = reward.coins == 0;
        addReward(isCash ? CASH : COIN, isCash ? reward.cash : reward.coins, at);
        addReward(TICKET, reward.energy, {at.x + (isCash ? 130 : 160), at.y});
    }

    void addReward(const Kind& kind, int amount, Point at) {
        add({kind.icon, {at.x, at.y, kind.iconWidth, 40}});
        view->add<DigitsDisplay>(digits(textureAtlas, "payout_number_"), kind.digits, HAlign::Left, amount)
            ->place(at.x + kind.iconWidth + 5, at.y + 5, 30);
    }
};

class PayoutMediator final : public SceneMediator {
public:
    void postConstruct() override {
        present(*skin);
        skin->setRewards(roomInfo->roomVO->bingoRewardVO);
        showAndHideOn(*skin, ShowBuycardEvent::TYPE, EnterGameEvent::TYPE);
    }

private:
    Inject<PayoutPhoneSkin> skin{this};
    Inject<RoomInfoModel> roomInfo{this};
};

} // namespace

PanelBeans payoutBeans(bool isPhone) {
    return isPhone ? PanelBeans{make<PayoutPhoneSkin>(), make<PayoutMediator>()} : PanelBeans{};
}

} // namespace bingo
