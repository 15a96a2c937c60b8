#pragma once

#include "platform/core/Bean.h"

namespace bingo {

/// A drawn ball.
struct CircleVO {
    unsigned number = 0;
    /// The column that it belongs to: "B", "I", "N", "G" or "O".
    std::string_view letter() const {
        return number < 1 || number > 75 ? "?" : std::string_view("BINGO").substr((number - 1) / 15, 1);
    }
};
inline std::ostream& operator<<(std::ostream& out, const CircleVO& ball) {
    return out << "[CircleVO] .letter: " << ball.letter() << " .number: " << ball.number;
}

/// The balls drawn in this round, the latest first.
class CircleModel final : public platform::Bean {
public:
    void initCircle(std::vector<CircleVO> balls) { circles.reset(std::move(balls)); }
    void addCircle(CircleVO ball) { circles.insert(0, ball); }
    void reset() { circles.reset(); }

    platform::ObservableList<CircleVO> circles;
    platform::Observable<bool> ballCounterVisible;
};

} // namespace bingo
