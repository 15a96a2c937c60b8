#pragma once

#include "src/app/popup/framework/BasePopupView.h"
#include "src/gamescene/ScenePanel.h"
#include "src/gamescene/rooms/common/enterroompopup/DemoCard.h"

namespace bingo {

struct EnterRoomPopupViewEvent {
    static constexpr EventType<Event> CLOSE{"CLOSE"};
};

/// Greets the player in a room that has rules of its own: a frame with the room's title, a play button and a
/// close button. The theme adds its explanation and a card that shows it:
///
///     void createContent() override {
///         addExplanation(4);
///         DemoCard& card = addDemoCard();
///         …
///         demo.at(1.2).to(runner, 0.2, {.x = by(CELL_WIDTH)});
///         repeatDemo(6);
///         addBurst();
///     }
class BaseEnterRoomPopupSkin : public BasePopupView {
public:
    void initialize() override;
    void resize(double width, double height) override;
    void show() override;

protected:
    /// Draws into `mainContainer`, over the frame of 1760 x 1080 and under the title and the buttons.
    virtual void createContent() {}

    /// The panel on the right, with "popup_s1" as its heading (820 x 96) and "popup_s2" and so on below it:
    /// 820 x 280 if there are three pictures in all, 820 x 186 if four, 820 x 140 if five.
    void addExplanation(int pictures) { addBody(), addTexts(pictures); }
    void addBody(const platform::Rect& place = {800, 176, 880, 728});
    void addTexts(int pictures);
    /// "popup_burst", on the panel's lower right corner.
    void addBurst();
    /// An empty card on the left.
    DemoCard& addDemoCard(double scale = 0.62, platform::Point corner = {81, 160});
    /// What is written on `demo` so far begins anew after so many seconds, from how things looked at first.
    void repeatDemo(double seconds);

    std::shared_ptr<Scenery> mainContainer;
    /// Plays when the popup shows.
    platform::Timeline demo{this};

private:
    void addCloser(const Part& part);
};

/// Shows the popup once for each stay.
class EnterRoomPopupMediator final : public SceneMediator {
public:
    void postConstruct() override;

private:
    Inject<BaseEnterRoomPopupSkin> skin{this};
};

} // namespace bingo
