#pragma once

#include "platform/controls/TextInput.h"

namespace bingo {

/// A line that the player types over everything else, with a veil behind it:
///
///     entry = application->stage.overlay().add<TextInputOverlay>();
///     on(entry->events(), TextInputOverlay::ENTER, &Chat::say);
///     entry->open();
class TextInputOverlay final : public platform::Container {
public:
    /// The player is done. The text stays until somebody takes it.
    static constexpr platform::EventType<platform::Event> ENTER{"TextInputOverlay.ENTER"};

    TextInputOverlay();

    void open();
    void close();

    std::string text() const { return entry_->text(); }
    void setText(std::string_view text) { entry_->setText(text); }
    /// In pixels. By default it suits the stage.
    void setFontSize(double size) { entry_->setFontSize(size); }
    void setLongest(std::size_t characters) { entry_->setLongest(characters); }
    double overlayAlpha = 1;

private:
    void fit();
    void enter();

    std::shared_ptr<platform::Quad> veil_;
    std::shared_ptr<platform::Container> line_;
    std::shared_ptr<platform::TextInput> entry_;
    bool isOpen_ = false;
};

} // namespace bingo
