#pragma once

#include "platform/core/Observable.h"

#include <memory>
#include <string_view>

namespace platform {

/// The keys that an entry understands besides letters.
enum class Key { Enter, Backspace, Delete, Left, Right, Home, End, SelectAll };

/// Somebody who can be typed into.
class Typist {
public:
    virtual ~Typist() = default;
    virtual void type(std::string_view text) = 0;
    virtual void press(Key key) = 0;
    /// It got the focus, or lost it.
    virtual void focused(bool now) = 0;
};

/// Brings what is typed, on the window's keys, a soft keyboard or by a script, to the entry that has the
/// focus.
class Keyboard {
public:
    static Keyboard& get();

    /// False when nobody has the focus.
    bool type(std::string_view text);
    bool press(Key key);

    void focus(const std::shared_ptr<Typist>& entry);
    void leave(const Typist& entry);

    /// Whether the soft keyboard shows. The window follows it, and sets it to false when the player puts the
    /// keyboard away; the entry keeps its focus then.
    Observable<bool> open{false};

private:
    std::weak_ptr<Typist> entry_;
};

} // namespace platform
