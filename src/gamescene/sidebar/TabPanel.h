#pragma once

#include "src/gamescene/ScenePanel.h"

namespace bingo {

/// A side panel that opens and closes, apart from being shown or hidden. On a tablet three of them share one
/// zone, and each has a tab that stays in sight.
class TabPanel : public ScenePanel {
public:
    explicit TabPanel(const Zone& onPhone);

    void open() { setOpen(true); }
    void close() { setOpen(false); }
    bool isOpen() const { return body->visible(); }

protected:
    /// What is seen while the panel is open. The skin adds it to its view.
    const std::shared_ptr<platform::Container> body = platform::make<platform::Container>();

    /// The tab has two pictures: its name with "_on" and with "_off".
    void addTab(const std::string& name, const platform::Rect& place, const EventType<Event>& pressed);
    virtual void setOpen(bool isOpen);

private:
    std::shared_ptr<platform::Button> tab_;
};

} // namespace bingo
