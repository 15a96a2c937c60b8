#pragma once

#include <memory>

namespace platform {

class Owner;

/// One thing that an owner has going: a listener, a timer, a motion, a flow. It ends by itself or with its
/// owner.
class Tie {
public:
    virtual ~Tie() = default;
    virtual void end() = 0;
    virtual bool ended() const = 0;
};

/// One call from the outside, or one delivery: what is let go while it runs is freed when the outermost is
/// over.
class Turn {
public:
    Turn();
    ~Turn();
    Turn(const Turn&) = delete;

    static void retire(std::unique_ptr<Owner> owner);
};

} // namespace platform
