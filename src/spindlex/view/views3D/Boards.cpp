#include "src/spindlex/view/views3D/Boards.h"

#include "src/spindlex/assets/SpindlexAssets.h"
#include "src/spindlex/view/Sheets.h"

namespace bingo {

using namespace platform;

namespace {

const Logger logger("com.varno.bingo.spindlex.view.views3D::Rewards");
constexpr int SHEET_SIDE = 1024;

/// The sheet into which the tiles of the model look, each at a place of its own.
struct RewardsListTexture {
    static constexpr double WIDTH = 508, HEIGHT = 136, PRICE_ICON_GAP = 5, PRICE_VALUE_GAP = -10;
    const SpindlexAssets& assets;

    Texture texture(const SpindlexRewards& rewards) const {
        const auto sheet = make<Container>();
        int k = 0;
        for (const char* band : {"100", "95", "90", "85", "80", "75", "70", "65", "under", "over"}) {
            const auto tile = sheet->add<Container>();
            tile->setPosition(k / 5 * WIDTH, k % 5 * HEIGHT);
            if (!generate(*tile, getVOFromWheelValue(rewards, band)))
                logger.error("NO VALUE FOR SPINDLEX REWARD ITEM : {0}", band);
            ++k;
        }
        return drawSheet(*sheet, SHEET_SIDE);
    }

    /// Draws one tile. False if the reward has nothing to show.
    bool generate(Container& tile, const RewardVO& reward) const {
        const auto shown = shownAmount(reward);
        if (!shown) {
            if (reward.collectionItems)
                addFitted(tile, assets.getSymbolByNameInAnimations("reward_collection"),
                          {0.025 * WIDTH, 0, 0.95 * WIDTH, HEIGHT});
            return reward.collectionItems;
        }
        const Rect icon{10, 0, WIDTH / 3, HEIGHT};
        addFitted(tile, assets.getSymbolByNameInAnimations(shown->icon), icon);
        std::vector<Texture> digits;
        for (const char digit : std::to_string(shown->amount))
            digits.push_back(assets.getSymbolByNameInAnimations(std::string("reward_") + digit));
        const double left = icon.right() + PRICE_ICON_GAP;
        fitInto(*tile.add(rowOf(digits, 0.9 * HEIGHT, PRICE_VALUE_GAP)),
                {left, 0.05 * HEIGHT, WIDTH - left, 0.9 * HEIGHT});
        return true;
    }
};

Texture frameFace(const Texture& symbol) {
    constexpr int side = 512;
    const auto face = make<Container>();
    addFitted(*face, symbol, {0, 0, side, side});
    return drawSheet(*face, side);
}

/// An item's picture with a soft shadow that falls upwards: many faint copies, which add up to 60 percent.
std::shared_ptr<Container> collectionBitmap(const Texture& symbol, double side, bool isOwned) {
    const auto picture = make<Container>();
    const auto copy = [&](double x, double y, double alpha, bool isBlack) {
        const auto image = picture->add<Image>(symbol);
        image->setPlace({x, y, side, side});
        image->setAlpha(alpha);
        if (isBlack) image->setTint(0);
    };
    for (const double x : {-12, -4, 4, 12})
        for (const double y : {-12, -4, 4, 12}) copy(x, y - 10, 1 - std::pow(0.4, 1 / 16.0), true);
    copy(0, 0, 1, !isOwned);
    picture->setClip(Rect{0, 0, side, side});
    return picture;
}

} // namespace

class Rewards::Reward3DItem final : public Base3DView {
public:
    Reward3DItem(Node& container, const Texture& board, Texture dark, Texture light)
        : Base3DView(container),
          overlay_(*container.children[0]),
          dark_(std::move(dark)),
          light_(std::move(light)) {
        overlay_.z -= 2;
        setShade(0);
        show(*container.children[2], board);
        resetMaterial();
    }

    const std::string& name() const { return container.name; }
    void resetMaterial() { setLight(false); }
    void hideBlack() { fade(0, 0.2); }
    void showBlack() {
        resetMaterial();
        fade(0.8, 0.4);
    }

    void animReward() {
        hideBlack();
        const auto move = [this](double z) { container.z = z; };
        blink_.kill()
            .number(move, 1, z_, z_ - 50, bounceOut)
            .at(1.5)
            .number(move, 0.4, z_ - 50, z_, cubicInOut);
        bool isLight = false;
        for (const double time : {0.1, 0.4, 0.7, 0.8, 0.9, 1.0, 1.1})
            blink_.at(time).call(&Reward3DItem::setLight, isLight = !isLight);
        blink_.play();
    }

private:
    void setLight(bool isLight) { show(*container.children[3], isLight ? light_ : dark_); }
    void setShade(double alpha) {
        overlay_.setMaterial({.color = 0, .alpha = shade_ = alpha, .blended = true});
    }
    void fade(double to, double seconds) {
        fade_.kill().number(&Reward3DItem::setShade, seconds, shade_, to).play();
    }

    Node& overlay_;
    const Texture dark_, light_;
    const double z_ = container.z;
    double shade_ = 0;
    Timeline fade_{this}, blink_{this};
};

Rewards::Rewards(Node& container, const SpindlexAssets& assets, const SpindlexRewards& rewardsList)
    : Base3DView(container) {
    const Texture board = RewardsListTexture{assets}.texture(rewardsList),
                  dark = frameFace(assets.getSymbolByNameInAnimations("dark_blue")),
                  light = frameFace(assets.getSymbolByNameInAnimations("light_blue"));
    for (const auto& tile : container.children)
        tiles_.push_back(make<Reward3DItem>(*tile, board, dark, light));
}

void Rewards::animReward(int score) {
    const std::string band = bandOf(score), won = band == "over"    ? "reward_over"
                                                  : band == "under" ? "reward_under"
                                                                    : "reward" + band;
    for (const auto& tile : tiles_) tile->name() == won ? tile->animReward() : tile->showBlack();
}

void Rewards::resetRewardsView(bool resetMaterial) {
    for (const auto& tile : tiles_) {
        tile->hideBlack();
        if (resetMaterial) tile->resetMaterial();
    }
}

ScoreScreen::ScoreScreen(Node& container, const SpindlexAssets& assets)
    : Base3DView(container), numbers_(assets.animationsMovieContent.frames("numbers")) {
    resetScreen();
}

// The frames are a blank one, the values in the wheel's order, and last of all "over".
void ScoreScreen::gotoScore(int score) {
    const std::size_t blank = 0, frame = score == OVER ? numbers_.size() - 1 : caseOf(score) + 1;
    gotoFrame(frame);
    blink_.kill();
    for (const double time : {0.2, 0.4})
        blink_.at(time)
            .call(&ScoreScreen::gotoFrame, blank)
            .at(time + 0.1)
            .call(&ScoreScreen::gotoFrame, frame);
    blink_.play();
}

void ScoreScreen::resetScreen() {
    blink_.kill();
    gotoFrame(0);
}

void ScoreScreen::gotoFrame(std::size_t frame) {
    show(*container.children[0], numbers_[std::min(frame, numbers_.size() - 1)]);
}

Collections::Collections(Node& container, const SpindlexAssets& assets,
                         const std::vector<CollectionItemPtr>& items)
    : Base3DView(container) {
    for (const auto& item : items) items_.emplace_back(item, assets.getSymbolByNameInCollections(item->id));
    generateTexture();
}

void Collections::generateTexture() {
    constexpr std::size_t tiles = 5, side = 328;
    const auto sheet = make<Container>();
    for (std::size_t k = 0; k < std::min(tiles, items_.size()); ++k)
        if (const auto& [item, symbol] = items_[k]; symbol)
            sheet->add(collectionBitmap(symbol, side, item->quantity != 0))
                ->setPosition(k % 3 * side, k / 3 * side);
    const Texture texture = drawSheet(*sheet, SHEET_SIDE);
    for (std::size_t n = 1; n <= tiles; ++n) show(part("collection0" + std::to_string(n)), texture);
}

LightsAnimation::LightsAnimation(Node& container) : Base3DView(container) {
    constexpr double DELAY = 0.2;
    part("SHD_Lights01").visible = false;
    every(DELAY, [this] {
        for (const char* lights : {"SHD_Lights01", "SHD_Lights02"}) part(lights).visible ^= true;
    });
}

} // namespace bingo
