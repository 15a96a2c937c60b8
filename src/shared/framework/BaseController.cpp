#include "src/shared/framework/BaseController.h"

namespace bingo {

const platform::Logger& BaseController::logger() const {
    if (!logger_) logger_.emplace(logCategory(typeid(*this), where_.file_name()));
    return *logger_;
}

} // namespace bingo
