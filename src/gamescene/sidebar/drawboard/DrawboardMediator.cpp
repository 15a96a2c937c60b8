#include "src/app/common/events/SideBarEvent.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/sidebar/SideBarBeans.h"
#include "src/gamescene/sidebar/TabPanel.h"
#include "src/shared/engine/CircleModel.h"
#include "src/shared/event/app/RoundEvents.h"

namespace bingo {

namespace {

using namespace platform;

struct DrawboardViewEvent {
    static constexpr EventType<Event> CLICK_SHOW_DRAWBOARD{"CLICK_SHOW_DRAWBOARD"},
        CLICK_HIDE_DRAWBOARD{"CLICK_HIDE_DRAWBOARD"};
};

/// A column for each letter, its numbers from the top down.
struct Grid {
    std::array<double, 5> centres;
    double top, step, digitHeight;
};
constexpr Grid onPhone{{56, 124, 192, 260, 330}, 77, 56, 26};
constexpr Grid onTablet{{64, 148, 232, 316, 402}, 146, 38, 25.5};

constexpr unsigned ROWS = 15, BALLS = 75;
constexpr double DIMMED = 0.5, DRAWN = 0.999;

class DrawboardSkin final : public TabPanel {
public:
    DrawboardSkin() : TabPanel({{81.25, 32.6, 18.8, 67.3}, {384, 920}}) {}

    void initialize() override {
        view->setName("drawboard");
        view->add(body);
        add(*body, {"drawboard_bg", {0, 0, 384, 920}, {8, 88, 448, 640}});
        addNumbers(byLayout(onPhone, onTablet));
        if (screenModel->isPhone()) {
            icon_ = addButton({"mobile_drawboard_icon", {-152, -294, 176, 176}, Pivot::CENTRE},
                              &DrawboardSkin::toggle);
            on(icon_->events(), Touch::TYPE, [this] { icon_->setScale(icon_->pressed() ? 1.1 : 1); });
            on(body->events(), Touch::TYPE, [this](const Touch& touch) {
                if (touch.phase == Touch::Ended) toggle();
            });
        } else {
            addTab("sidebar_btn_drawboard", {304, 0, 152, 88}, DrawboardViewEvent::CLICK_SHOW_DRAWBOARD);
        }
        close();
    }

    void enableDigits(std::span<const CircleVO> balls) {
        for (const CircleVO& ball : balls)
            if (ball.number >= 1 && ball.number <= BALLS)
                marks_[ball.number - 1].kill().to(digits_[ball.number - 1], 0.5, {.alpha = DRAWN}).play();
    }

    void reset() {
        for (Timeline& mark : marks_) mark.kill();
        for (const auto& number : digits_) number->setAlpha(DIMMED);
    }

private:
    void addNumbers(const Grid& grid) {
        const Digits pictures = digits(textureAtlas, "drawboard_number_");
        for (unsigned i = 0; i < BALLS; ++i) {
            digits_.push_back(body->add<DigitsDisplay>(pictures, 2, HAlign::Center, i + 1));
            digits_.back()->place(grid.centres[i / ROWS], grid.top + grid.step * (i % ROWS),
                                  grid.digitHeight);
            marks_.emplace_back(this);
        }
        reset();
    }

    void toggle() {
        view->dispatch(Event(isOpen() ? DrawboardViewEvent::CLICK_HIDE_DRAWBOARD
                                      : DrawboardViewEvent::CLICK_SHOW_DRAWBOARD));
    }

    void setOpen(bool isOpen) override {
        TabPanel::setOpen(isOpen);
        if (!icon_) return;
        const Texture picture =
            textureAtlas[isOpen ? "mobile_drawboard_icon_close" : "mobile_drawboard_icon"];
        icon_->setTextures(picture, picture);
    }

    std::vector<std::shared_ptr<DigitsDisplay>> digits_;
    std::vector<Timeline> marks_;
    std::shared_ptr<Button> icon_; // a phone's, which floats beside the column
};

class DrawboardMediator final : public SceneMediator {
public:
    void postConstruct() override {
        present(*skin);
        on(*skin, DrawboardViewEvent::CLICK_SHOW_DRAWBOARD,
           [this] { dispatch(SideBarEvent::OPEN_DRAWBOARD); });
        on(*skin, DrawboardViewEvent::CLICK_HIDE_DRAWBOARD,
           [this] { dispatch(SideBarEvent::CLOSE_DRAWBOARD); });
        watch(balls->circles, &DrawboardMediator::onBalls);
        skin->enableDigits(balls->circles.items());

        showAndHideOn(*skin, GameSceneEvent::SHOW_DRAWBOARD, GameSceneEvent::HIDE_DRAWBOARD);
        if (screenModel->isPhone()) {
            skin->hide();
            showAndHideOn(*skin, EnterGameEvent::TYPE, ShowBuycardEvent::TYPE);
        }
        on(SideBarEvent::OPEN_DRAWBOARD, [this] { skin->open(); });
        on(SideBarEvent::CLOSE_DRAWBOARD, [this] { skin->close(); });
    }

private:
    void onBalls(const ListChange<CircleVO>& change) {
        if (change.what == ListNotice::Added) skin->enableDigits(change.items);
        if (change.what != ListNotice::Reset) return;
        // Who joins a running round gets its balls all at once.
        skin->reset();
        skin->enableDigits(balls->circles.items());
    }

    Inject<DrawboardSkin> skin{this};
    Inject<CircleModel> balls{this};
};

} // namespace

PanelBeans drawboardBeans() { return {make<DrawboardSkin>(), make<DrawboardMediator>()}; }

} // namespace bingo
