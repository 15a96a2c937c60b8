#pragma once

namespace bingo {

/// Whether an answer's status says no for good. An old game, an old session, a time limit and "too many
/// requests" say nothing about what was asked for.
constexpr bool isRefusal(int status) {
    return status / 100 == 4 && status != 400 && status != 401 && status != 408 && status != 429;
}

} // namespace bingo
