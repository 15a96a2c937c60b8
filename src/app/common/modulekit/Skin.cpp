#include "src/app/common/modulekit/Skin.h"

namespace bingo {

platform::Point Skin::design() const { return {2048, screenModel->isPhone() ? 1366.0 : 1536.0}; }

void Skin::resize(double width, double height) {
    const platform::Point whole = design();
    view->setScale(width / whole.x, height / whole.y);
}

} // namespace bingo
