#pragma once

#include "src/app/common/modulekit/BaseMediator.h"

namespace bingo {

/// Where a panel lies in one layout, in percent of the canvas, and the size of the design that fills it.
struct Zone {
    platform::Rect percent;
    platform::Point design;
};

/// A skin of a room. It draws from the room's atlas, and knows its zone on a phone and on a tablet.
///
///     struct ClockSkin final : ScenePanel {
///         ClockSkin() : ScenePanel({{0, 0, 20, 10}, {410, 136}}, {{0, 8.3, 20, 10}, {410, 154}}) {}
///         void initialize() override { add(PICTURES); }
///     };
class ScenePanel : public Skin {
public:
    ScenePanel(const Zone& onPhone, const Zone& onTablet) : onPhone_(onPhone), onTablet_(onTablet) {}

    const Zone& zone() const { return byLayout(onPhone_, onTablet_); }
    platform::Point design() const override { return zone().design; }

protected:
    template <class T> const T& byLayout(const T& onPhone, const T& onTablet) const {
        return screenModel->isPhone() ? onPhone : onTablet;
    }

private:
    const Zone onPhone_, onTablet_;
};

/// Base of the mediators of a room.
///
///     void postConstruct() override {
///         present(*skin);
///         showAndHideOn(*skin, GameSceneEvent::SHOW_CHAT, GameSceneEvent::HIDE_CHAT);
///     }
class SceneMediator : public BaseMediator {
public:
    explicit SceneMediator(std::source_location where = std::source_location::current())
        : BaseMediator(where) {}

protected:
    using BaseMediator::present;
    /// Has a panel built from the room's atlas, and fits it into its zone.
    void present(ScenePanel& panel);
    void showAndHideOn(Skin& skin, const EventType<Event>& show, const EventType<Event>& hide);
};

} // namespace bingo
