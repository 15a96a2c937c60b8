/*
 * Opens and closes a panel by the visibility of its body, and keeps the tab's pictures in step,
 * finding them by the tab's name.
 */
#include "src/gamescene/sidebar/TabPanel.h"

namespace bingo {

TabPanel::TabPanel(const Zone& onPhone) : ScenePanel(onPhone, {{77.34, 52.6, 22.66, 47.36}, {464, 728}}) {}

void TabPanel::addTab(const std::string& name, const platform::Rect& place, const EventType<Event>& pressed) {
    tab_ = addButton({name + "_off", place}, pressed);
    tab_->setName(name);
}

void TabPanel::setOpen(bool isOpen) {
    body->setVisible(isOpen);
    // A panel that never called addTab() has only its body to switch.
    if (!tab_) return;
    const std::string name(tab_->name());
    tab_->setTextures(textureAtlas[name + (isOpen ? "_on" : "_off")], textureAtlas[name + "_on"]);
}

} // namespace bingo
