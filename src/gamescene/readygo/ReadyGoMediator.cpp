/*
 * Plays two words as one timeline when the countdown is about to end. The skin builds the timeline
 * once and dispatches a sound event on its view as each word comes; the mediator passes these on
 * to the rest of the game. It watches the countdown only from the moment the frozen cards show
 * until the words start.
 */
#include "src/gamescene/readygo/ReadyGoMediator.h"

#include "src/app/common/events/SoundEvent.h"
#include "src/gamescene/ScenePanel.h"
#include "src/shared/engine/CountdownModel.h"
#include "src/shared/event/app/RoundEvents.h"

namespace bingo {

using namespace platform;

namespace {

/// The two words pop up one after the other. It tells each as it comes.
class ReadyGoSkin final : public ScenePanel {
public:
    ReadyGoSkin()
        : ScenePanel({{0, 19.8, 81.25, 80.2}, {1664, 1008}}, {{0, 19.7, 77.34, 80.2}, {1584, 920}}) {}

    void initialize() override {
        view->setName("readyGo");
        view->setTouchable(false);
        const auto ready = add({"ready", {832, 504, 1520, 448}, {792, 460, 1322, 392}, Pivot::CENTRE});
        const auto go = add({"go", {832, 504, 912, 496}, {792, 460, 914, 502}, Pivot::CENTRE});
        // Both words share one centre, so the second must stay unseen until its turn.
        go->setAlpha(0);
        animIn_.at(0.1).call(&ReadyGoSkin::tell, SoundEvent::READY).to(ready, 0.005, {.alpha = 0});
        pop(*ready);
        pop(*go);
        // The six steps of pop() last 0.9 together. The first word starts at 0.1, so this falls
        // where the second begins.
        animIn_.at(1).call(&ReadyGoSkin::tell, SoundEvent::GO);
    }

    void show() override {
        animIn_.play();
        ScenePanel::show();
    }

private:
    void tell(const SoundEvent::Type& word) { view->dispatch(Event(word)); }

    void pop(Image& word) {
        // The sizes are worked out while the timeline is built, from the word's full size. A word
        // 1000 wide grows to 1400, settles around 1000 and shrinks to 280 as it fades.
        const auto times = [&](double factor) { return Aims(word.width() * factor, word.height() * factor); };
        animIn_.then().to(word, 0.1, {.size = times(1.4), .alpha = 1});
        animIn_.then().to(word, 0.2, {.size = times(1)}, linear);
        animIn_.then().to(word, 0.1, {.size = times(1.03)});
        animIn_.then().to(word, 0.1, {.size = times(1)}, linear);
        animIn_.then().to(word, 0.2, {.size = times(1.03)}, linear);
        animIn_.then().to(word, 0.2, {.size = times(0.28), .alpha = 0}, linear);
    }

    Timeline animIn_{this};
};

class ReadyGoMediator final : public SceneMediator {
public:
    void postConstruct() override {
        present(*skin);
        skin->hide();
        for (const auto& word : {SoundEvent::READY, SoundEvent::GO})
            on(*skin, word, [this, word] { dispatch(word); });
        on(ShowFrozenCardEvent::TYPE, [this] { bind(countdownModel->seconds, &ReadyGoMediator::onSeconds); });
    }

private:
    void onSeconds(int seconds) {
        if (seconds > 1) return;
        // Without this the words would start at 1 and again at 0.
        unwatch(countdownModel->seconds, &ReadyGoMediator::onSeconds);
        skin->show();
    }

    Inject<ReadyGoSkin> skin{this};
    Inject<CountdownModel> countdownModel{this};
};

} // namespace

PanelBeans readyGoBeans() { return {make<ReadyGoSkin>(), make<ReadyGoMediator>()}; }

} // namespace bingo
