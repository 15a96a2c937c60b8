/*
 * Fits, lines up and draws pictures for other code to show or to use as textures. Sizes follow
 * from each picture's own proportions, so nothing is stretched.
 */
#include "src/spindlex/view/Sheets.h"

#include "platform/display/RenderTexture.h"

namespace bingo {

using namespace platform;

void fitInto(DisplayObject& object, const Rect& box) {
    const Rect natural = object.naturalBounds();
    // Nothing to scale, and the divisions below would be by zero.
    if (natural.empty()) return;
    object.alignPivot(0.5, 0.5);
    object.setPosition(box.center().x, box.center().y);
    // The smaller ratio wins: 200 by 100 in a box of 100 by 100 gets 0.5 and becomes 100 by 50.
    object.setScale(std::min(box.width / natural.width, box.height / natural.height));
}

std::shared_ptr<Image> addFitted(Container& to, const Texture& picture, const Rect& box) {
    const auto image = to.add<Image>(picture);
    fitInto(*image, box);
    return image;
}

std::shared_ptr<Container> rowOf(const std::vector<Texture>& pictures, double height, double gap) {
    const auto row = make<Container>();
    double x = 0;
    for (const Texture& picture : pictures) {
        const double width = picture.width() * height / picture.height();
        row->add<Image>(picture)->setPlace({x, 0, width, height});
        x += width + gap;
    }
    return row;
}

Texture drawSheet(const Container& content, int side) {
    const RenderTexture sheet(side, side);
    sheet.draw(content);
    return sheet.texture();
}

} // namespace bingo
