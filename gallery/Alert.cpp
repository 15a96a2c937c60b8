#include "gallery/Gallery.h"
#include "src/app/common/views/AlertView.h"

namespace gallery {

void alert(platform::Stage& stage) {
    stage.setColor(0x203050);
    const bingo::Alert alert{"Connection Error",
                             "Failed to load your profile information (support id: 500123). Please try again "
                             "later or contact customer support",
                             {"OK", "Reset guest account"}};
    stage.add<bingo::AlertView>(alert, atlas("common/highRes/rivavazaz_settings_loadingbarAtlas"),
                                stage.width(), stage.height(), [](int) {});
}

const Scene alertScene{"alert", alert};

} // namespace gallery
