#pragma once

#include "platform/display/Stage.h"

#include <deque>

namespace practice::phone {

/// A system's dialog. What is empty is left out.
struct Sheet {
    struct Button {
        /// By its name scripts tap it, and the answer tells it.
        std::string name, label;
    };
    /// Who speaks, in small letters on top.
    std::string sender;
    std::string title;
    /// A price or a reward, beside the title.
    std::string figure;
    std::string text;
    /// The small print.
    std::string note;
    /// The last one leads.
    std::vector<Button> buttons;
    /// If given, a bar fills in that time, and then the sheet closes with the answer "done".
    double seconds = 0;
};

/// What the phone itself shows over the game, in a system's plain look. Scripts know "phone_sheet" and
/// "phone_banner".
class Screen final : public platform::Owner {
public:
    using Answer = std::function<void(const std::string& button)>;

    explicit Screen(platform::Stage& stage) : stage_(stage) {}

    /// One sheet at a time, the others wait. No finger gets past it.
    void show(Sheet sheet, Answer answer);
    /// Hangs at the top until it is tapped, some seconds have passed, or the next one comes.
    void showBanner(const std::string& title, const std::string& text, std::function<void()> onTap = {});

private:
    void showNext();

    platform::Stage& stage_;
    std::deque<std::pair<Sheet, Answer>> sheets_;
    std::weak_ptr<platform::Container> banner_;
};

} // namespace practice::phone
