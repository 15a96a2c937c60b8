#include "gallery/Gallery.h"
#include "platform/display/Image.h"

using namespace platform;

namespace gallery {

void everything(Stage& stage) {
    stage.setColor(0x203050);
    auto quad = stage.add<Quad>(200, 100, 0xFF8800);
    quad->setPosition(300, 200);
    quad->setRotation(30);
    quad->setName("quad");
}

} // namespace gallery
