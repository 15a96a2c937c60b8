/*
 * Draws one ball as a coloured disc, a letter and a number. setData() refills these parts in
 * place, so an item can be used for one ball after another; the constructor calls it with nothing,
 * which hides the item at first.
 */
#include "src/gamescene/rooms/common/balldrawer/BallItem.h"

namespace bingo {

namespace {
// Shares of the ball's height, from its top.
constexpr double letterY = 0.2, letterHeight = 0.23, numberY = 0.45, numberHeight = 0.3;
} // namespace

BallItem::BallItem(const platform::TextureAtlas& atlas, double size) : Scenery(atlas), size_(size) {
    ball_ = picture("ball_B", {0, 0, size, size}, Pivot::CENTRE);
    letter_ = add<platform::Image>(atlas["letter_I"]);
    number_ = add<DigitsDisplay>(digits(atlas, "ball_number_"), 2, platform::HAlign::Center);
    number_->place(0, (numberY - 0.5) * size, numberHeight * size);
    setData({});
}

void BallItem::setData(std::optional<CircleVO> ball) {
    // A ball with this letter counts as none, so data() is empty for it too.
    if (ball && ball->letter() == "?") ball.reset();
    data_ = ball;
    setVisible(ball.has_value());
    if (!ball) return;

    const std::string letter(ball->letter());
    ball_->setTexture(textureAtlas["ball_" + letter]);
    const platform::Texture sign = textureAtlas["letter_" + letter];
    // Keeps the texture's proportions. For a size of 240 the letter is 55.2 high and starts 72
    // above the centre.
    const double height = letterHeight * size_, width = sign.width() * height / sign.height();
    letter_->setTexture(sign);
    letter_->setPlace({-width / 2, (letterY - 0.5) * size_, width, height});
    number_->setValue(ball->number);
}

} // namespace bingo
