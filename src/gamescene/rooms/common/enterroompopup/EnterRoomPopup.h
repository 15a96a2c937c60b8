#pragma once

#include "src/app/popup/framework/BasePopupView.h"
#include "src/gamescene/ScenePanel.h"
#include "src/gamescene/rooms/common/Figure.h"

namespace bingo {

struct EnterRoomPopupViewEvent {
    static constexpr EventType<Event> CLOSE{"CLOSE"};
};

/// Greets the player in a room that has rules of its own: a frame with the room's title, a play button and a
/// close button. The theme draws its demonstration, and starts it when the popup shows:
///
///     void createContent() override { runner_ = mainContainer->addPart({"runner", {200, 300, 90, 160}}); }
///     void show() override { BaseEnterRoomPopupSkin::show(), demo_.play(); }
class BaseEnterRoomPopupSkin : public BasePopupView {
public:
    void initialize() override;
    void resize(double width, double height) override;

protected:
    /// Draws into `mainContainer`, over the frame of 1760 x 1080 and under the title and the buttons.
    virtual void createContent() {}

    std::shared_ptr<Figure> mainContainer;

private:
    void addCloser(const Part& part);
};
using IEnterRoomPopupSkin = BaseEnterRoomPopupSkin;

/// Shows the popup once for each stay.
class EnterRoomPopupMediator final : public SceneMediator {
public:
    void postConstruct() override;

private:
    Inject<BaseEnterRoomPopupSkin> skin{this};
};

} // namespace bingo
