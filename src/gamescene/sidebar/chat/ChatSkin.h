#pragma once

#include "src/gamescene/sidebar/TabPanel.h"
#include "src/shared/app/NativeApplication.h"

namespace bingo {

class Scroller;
class TextInputOverlay;
class UserVO;

/// The room's chat: a tab on a tablet, the whole screen on a phone. What happens there is a ChatViewEvent.
class ChatSkin final : public TabPanel {
public:
    ChatSkin() : TabPanel({{0, 0, 100, 100}, {2048, 1366}}) {}

    void initialize() override;
    void preDestroy() override;

    /// Once: a line to type into, or for a guest the button that leads to a log-in.
    void setChatAccessible(bool mayType);
    void addUserMessage(const std::string& text, const UserVO& sender);
    void addSystemMessage(const std::string& text);

private:
    struct Layout;
    const Layout& layout() const;

    void addLines(platform::DisplayObject& ground);
    void addInputTextButton();
    void addFBButton();
    void addMessage(const std::string& text, std::uint32_t color);
    void send();

    platform::Inject<NativeApplication> application{this};

    std::shared_ptr<Scroller> lines_;
    std::shared_ptr<TextInputOverlay> textInputOverlay_;
    std::map<std::string, std::uint32_t> colorMap_; // by the sender's id
};

} // namespace bingo
