/*
 * Keeps a line of text up to date with what the next round still waits for: seconds, balls or
 * bingos. The base class reports the numbers through the three overrides between follow() and
 * stopFollowing(), and say() words them. The line is on screen only between the show and hide
 * events.
 */
#include "src/gamescene/resultcountdown/ResultCountDownMediator.h"

#include "src/app/common/views/Skeleton.h"
#include "src/gamescene/countdown/NextRoundMediator.h"
#include "src/gamescene/events/GameSceneEvents.h"

namespace bingo {

namespace {

/// It is laid out in pixels, and the same part of every screen.
class ResultCountDownSkin final : public Skin {
public:
    void preDestroy() override { view->removeFromParent(); }

    void initialize() override {
        // Sizes are given for the design's height. On a screen 1.5 times as high, the text grows
        // from 44 to 66 and its line from 92 to 138.
        const double scale = screenModel->screenHeight / design().y;
        view->setName("resultCountDown");
        line = write({0, 0, 0, 92 * scale}, 44 * scale);
        line->setShadow({0, 2});
    }
    void resize(double width, double) override { line->setWidth(width); }

    std::shared_ptr<platform::TextField> line;
};

class ResultCountDownMediator final : public NextRoundMediator {
public:
    void postConstruct() override {
        skin->initialize();
        // initialize() has to come first, since resize() sets the width of the line made there.
        resize(*skin, screenModel->canvasRect);
        skin->hide();
        on(EndGameSequenceEvent::SHOW_ROUND_RESULTS_COUNTDOWN, &ResultCountDownMediator::show);
        on(EndGameSequenceEvent::HIDE_ROUND_RESULTS_COUNTDOWN, &ResultCountDownMediator::hide);
    }

private:
    void show() {
        skeleton->loadingContainer->add(skin->view);
        skin->show();
        logger().debug("count down result shown");
        follow();
    }

    void hide() {
        // The reports stop before the view goes, so none is written to a line that is off the
        // screen.
        stopFollowing();
        logger().debug("count down result hidden");
        skin->view->removeFromParent();
    }

    void secondsLeft(int seconds) override { say("Next round in: ", seconds, " second!", " seconds!"); }
    void ballsLeft(int balls) override { say("Hurry! You can still join... ", balls, " ball!", " balls!"); }
    /// After the last one, nobody knows yet when the next round comes.
    void bingosLeft(int bingos) override {
        // At zero the line is emptied, so "0 bingos!" never shows.
        bingos > 0 ? say("Next round in: ", bingos, " bingo!", " bingos!") : skin->line->setText("");
    }
    void say(const char* before, int number, const char* afterOne, const char* afterMore) {
        // Only 1 takes the singular: "1 second!", but "0 seconds!" and "2 seconds!".
        skin->line->setText(before + std::to_string(number) + (number == 1 ? afterOne : afterMore));
    }

    Inject<ResultCountDownSkin> skin{this};
    Inject<Skeleton> skeleton{this};
};

} // namespace

PanelBeans resultCountDownBeans() { return {make<ResultCountDownSkin>(), make<ResultCountDownMediator>()}; }

} // namespace bingo
