#pragma once

#include "platform/core/Tie.h"

#include <functional>
#include <utility>

namespace bingo {

/// Does something when its owner ends or leaves: `keep(atEnd([this] { giveBack(); }));`
class AtEnd final : public platform::Tie {
public:
    explicit AtEnd(std::function<void()> call) : call_(std::move(call)) {}
    void end() override {
        if (const auto call = std::exchange(call_, nullptr)) call();
    }
    bool ended() const override { return !call_; }

private:
    std::function<void()> call_;
};

inline std::shared_ptr<platform::Tie> atEnd(std::function<void()> call) {
    return std::make_shared<AtEnd>(std::move(call));
}

} // namespace bingo
