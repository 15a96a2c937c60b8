/*
 * Lays out a bordered panel with four pictures and shows or hides it as round events come. The
 * skin knows only the layout, and the mediator presents it once and then just switches it on and
 * off.
 */
#include "src/gamescene/pleasewait/PleaseWaitPanelMediator.h"

#include "src/app/common/ui/SpriteUtils.h"
#include "src/gamescene/ScenePanel.h"
#include "src/shared/event/app/RoundEvents.h"

namespace bingo {

namespace {

class PleaseWaitPanelSkin final : public ScenePanel {
public:
    // The two layouts come in the same order as the two rectangles of each part below.
    PleaseWaitPanelSkin()
        : ScenePanel({{0, 26.35, 81.25, 67.28}, {1664, 920}}, {{0, 19.7, 77.34, 80.2}, {1584, 1232}}) {}

    void initialize() override {
        view->setName("pleaseWait");
        view->setTouchable(false);
        add({"please_wait_background", {28, 12, 1616, 936}, {44, 24, 1520, 1168}});
        // The border is built from a corner and an edge to the size it needs, so its rectangle is
        // picked by hand. In the first layout it reaches 12 beyond the background on each side: 16
        // against 28 at the left, 1656 against 1644 at the right.
        const auto frame = byLayout<platform::Rect>({16, 0, 1640, 960}, {20, 4, 1560, 1200});
        view->add(SpriteUtils::getBorderSprite(frame.width, frame.height,
                                               textureAtlas["border_corner_yellow"],
                                               textureAtlas["border_yellow"]))
            ->setPosition(frame.x, frame.y);
        add(PICTURES);
    }

private:
    static constexpr Part PICTURES[] = {
        {"logo", {64, 120, 664, 680}, {176, 240, 736, 752}},
        {"pin_up", {1168, 104, 440, 760}, {896, 112, 616, 1052}},
        {"please_wait", {760, 232, 504, 240}, {88, 96, 848, 96}},
        {"round_progress", {760, 536, 424, 172}, {88, 1032, 968, 96}},
    };
};

class PleaseWaitPanelMediator final : public SceneMediator {
public:
    void postConstruct() override {
        present(*skin);
        on(ShowPleaseWaitEvent::TYPE, &PleaseWaitPanelMediator::show);
        on(HidePleaseWaitEvent::TYPE, &PleaseWaitPanelMediator::hide);
        // The offer to buy cards also ends the wait, without a hide event of its own.
        on(ShowBuycardEvent::TYPE, &PleaseWaitPanelMediator::hide);
    }

private:
    void show() {
        skin->show();
        logger().info("Show PleaseWait Panel");
    }
    void hide() {
        skin->hide();
        logger().info("Hide PleaseWait Panel");
    }

    Inject<PleaseWaitPanelSkin> skin{this};
};

} // namespace

PanelBeans pleaseWaitBeans() { return {make<PleaseWaitPanelSkin>(), make<PleaseWaitPanelMediator>()}; }

} // namespace bingo
