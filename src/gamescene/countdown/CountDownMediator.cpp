#include "src/gamescene/countdown/CountDownMediator.h"

#include "src/app/common/ui/DigitsDisplay.h"
#include "src/gamescene/countdown/NextRoundMediator.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/shared/event/app/RoundEvents.h"

namespace bingo {

using namespace platform;

namespace {

/// A number between words, which are pictures.
class CountdownSkin final : public ScenePanel {
public:
    /// A picture of words, and its width on a phone and on a tablet.
    struct Words {
        std::string_view picture;
        double onPhone, onTablet;
    };
    static constexpr Words NEXT_ROUND_IN{"wait_label_next_round_in", 467, 584},
        HURRY{"wait_label_hurry", 864, 1080}, SECONDS{"wait_label_seconds", 336, 420},
        RED_SECONDS{"red_wait_label_seconds", 336, 420}, BINGOS{"wait_label_bingos", 288, 360},
        BALLS{"wait_label_balls", 228, 286};
    /// After a 1.
    static constexpr Words RED_SECOND{"red_wait_label_second", 294, 368}, BINGO{"wait_label_bingo", 246, 308},
        BALL{"wait_label_ball", 186, 234};

    CountdownSkin()
        : ScenePanel({{0, 13.33, 80.07, 10.8}, {1640, 166}}, {{0, 8.3, 77.34, 11.4}, {1584, 176}}) {}

    void initialize() override {
        view->setName("countDown");
        view->setTouchable(false);
        add(STRIP);
        row_ = view->add<Container>();
    }

    void hide() override {
        ScenePanel::hide();
        row_->removeAll();
    }

    void say(const Words& before, int number, const Words& after,
             const std::string& figures = "wait_label_") {
        const double height = byLayout(64, 80);
        double x = 0;
        const auto put = [&](const Words& words) {
            const double width = byLayout(words.onPhone, words.onTablet);
            add(*row_, {words.picture, {x, 0, width, height}});
            x += width;
        };
        row_->removeAll();
        put(before);
        const auto count = row_->add<DigitsDisplay>(digits(textureAtlas, figures), 2, HAlign::Left, number);
        const double overlap = height / 8; // of the digits' outlines, which close up as those of letters do
        count->setLetterSpacing(-overlap);
        count->place(x + 22, 0, height);
        x = count->x() + count->width() + 12 - (number > 9 ? overlap : 0);
        put(after);
        row_->setPosition(byLayout(832, 800) - x / 2, (design().y - height) / 2);
    }

private:
    static constexpr Part STRIP[] = {
        {"next_round_container_border", {12, 0, 40, 166}, {16, 0, 40, 176}},
        {"next_round_container_pattern", {52, 0, 1560, 166}, {56, 0, 1488, 176}},
        {"next_round_container_border", {1652, 0, -40, 166}, {1584, 0, -40, 176}},
    };

    std::shared_ptr<Container> row_;
};

class CountDownMediator final : public NextRoundMediator {
public:
    void postConstruct() override {
        present(*skin);
        skin->hide();
        on(ShowBuycardEvent::TYPE, &CountDownMediator::open);
        on(HideBuycardEvent::TYPE, &CountDownMediator::onCardsBought);
    }

private:
    using Strip = CountdownSkin;

    void open() {
        unwatch(roomInfoModel->roomState, &CountDownMediator::onPhaseWithCards);
        skin->show();
        follow();
    }

    void close() {
        unwatch(roomInfoModel->roomState, &CountDownMediator::onPhaseWithCards);
        stopFollowing();
        skin->hide();
    }

    /// Cards for a later round leave the strip up until that starts.
    void onCardsBought() {
        if (isIn(RoomTagEnum::PLAY)) return close();
        watch(roomInfoModel->roomState, &CountDownMediator::onPhaseWithCards);
    }

    void onPhaseWithCards() {
        if (isIn(RoomTagEnum::WAIT)) return;
        close();
        if (isIn(RoomTagEnum::PLAY)) dispatch(GameSceneEvent::SHOW_BALL_DRAWER);
    }

    void secondsLeft(int seconds) override {
        if (seconds > 10) return skin->say(Strip::NEXT_ROUND_IN, seconds, Strip::SECONDS);
        skin->say(Strip::NEXT_ROUND_IN, seconds, seconds == 1 ? Strip::RED_SECOND : Strip::RED_SECONDS,
                  "red_wait_label_");
    }
    void ballsLeft(int balls) override {
        skin->say(Strip::HURRY, balls, balls == 1 ? Strip::BALL : Strip::BALLS);
    }
    void bingosLeft(int bingos) override {
        skin->say(Strip::NEXT_ROUND_IN, bingos, bingos == 1 ? Strip::BINGO : Strip::BINGOS);
    }

    Inject<CountdownSkin> skin{this};
};

} // namespace

PanelBeans countDownBeans() { return {make<CountdownSkin>(), make<CountDownMediator>()}; }

} // namespace bingo
