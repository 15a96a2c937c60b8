/*
 * Draws a flickering bolt with branches as one stroke, bent anew by moving noise at each update.
 * Lightning::update clears the stroke and walks the tree from the root: each bolt drops dead
 * branches, moves its noise on, may grow a branch, draws itself and then its branches. A parent
 * must draw first, because that is what sets its branches' start and end. Branches come from
 * LightningPool and take their settings from their parent.
 */
#include "src/gamescene/rooms/halloween/lightning/Lightning.h"

#include "platform/core/Loop.h"
#include "platform/core/Random.h"

#include <cmath>
#include <numbers>

namespace bingo {

using namespace platform;

namespace {

// Noise reaches 0.5 at most, so the fine wave moves a point by up to 1.5 % of the bolt's length.
constexpr double FINE_FACTOR = 0.03, PI = std::numbers::pi;

double chance() { return Random::get().between(0, 1); }

/// Perlin's noise, with features of size 1, from -0.5 to 0.5.
double noise(std::uint32_t seed, double x, double y) {
    const double left = std::floor(x), top = std::floor(y);
    // The pull of one grid corner: a hash of corner and seed picks a direction, and the result is
    // its dot product with the offset from that corner. The same corner gives the same direction
    // each time, which keeps the noise continuous.
    const auto slope = [&](double column, double row) {
        // Goes through a signed integer because columns can be negative, and converting a negative
        // double straight to unsigned is undefined.
        const auto whole = [](double n) { return static_cast<std::uint32_t>(static_cast<std::int64_t>(n)); };
        std::uint32_t hash =
            (whole(column) * 0x9E3779B1) ^ (whole(row) * 0x85EBCA77) ^ ((seed + 1) * 0xC2B2AE3D);
        hash = (hash ^ hash >> 15) * 0x2C1B3C6D;
        const double angle = (hash >> 16) / 65536.0 * 2 * PI;
        return std::cos(angle) * (x - column) + std::sin(angle) * (y - row);
    };
    // Runs from 0 to 1 with flat ends (0.5 gives 0.5), so no crease shows at the grid lines.
    const auto fade = [](double t) { return t * t * t * (t * (6 * t - 15) + 10); };
    const auto across = [&](double row) {
        return std::lerp(slope(left, row), slope(left + 1, row), fade(x - left));
    };
    // With directions of length 1 the blend stays within about 0.707 either way; dividing by the
    // root of 2 brings that to 0.5.
    return std::lerp(across(top), across(top + 1), fade(y - top)) / std::numbers::sqrt2;
}

} // namespace

void LightningBase::setupDefaults() {
    fineSeed_ = static_cast<std::uint32_t>(Random::get().whole(0, 99));
    waveSeed_ = static_cast<std::uint32_t>(Random::get().whole(0, 99));
}

void LightningBase::configure(const LightningSettings& settings) {
    // Compared before settings_ is overwritten. New angles are drawn only on a change, so that
    // other updates to the settings don't make the branches jump.
    const bool hasNewAngles = settings.childrenAngleVariation != settings_.childrenAngleVariation;
    LightningSettings& own = settings_ = settings;
    // At least 2 steps, since positions along the bolt are divided by steps - 1.
    own.steps = std::clamp(own.steps, 2, 8192);
    for (double* share : {&own.childrenProbability, &own.childrenProbabilityDecay, &own.childrenMaxCountDecay,
                          &own.childrenLengthDecay})
        *share = std::clamp(*share, 0.0, 1.0);
    while (!children_.empty() && std::ssize(children_) > own.childrenMaxCount) children_.pop_back();

    for (const auto& child : children_) {
        // Starts from the branch's own settings, so its thickness, steps and limits stay as they
        // were when it grew. The recursive configure carries the shared values down to all
        // generations.
        LightningSettings passed = child->settings_;
        passed.color = own.color;
        passed.smoothPercentage = passed.childrenSmoothPercentage = own.childrenSmoothPercentage;
        passed.wavelength = own.wavelength;
        passed.amplitude = own.amplitude;
        passed.speed = own.speed;
        if (hasNewAngles) {
            passed.childrenAngleVariation = own.childrenAngleVariation;
            child->childAngle_ = drawAngle();
        }
        child->configure(passed);
    }
}

// With a variation of 60 the result lies between -30 and 30 degrees.
double LightningBase::drawAngle() const { return (chance() - 0.5) * settings_.childrenAngleVariation; }

LightningSettings LightningBase::settingsOfChild() const {
    const LightningSettings& own = settings_;
    const LightningSettings usual;
    LightningSettings child = own;
    // The cut compounds, as each generation starts from its parent's thickness. With 3 generations
    // allowed, the first branch has 3/4 of the root's and the next has 1/2 of that, so 3/8.
    if (own.thicknessFadeType == LightningFadeType::GENERATION)
        child.thickness *= 1 - (generation_ + 1.0) / (own.childrenMaxGenerations + 1);
    child.steps = static_cast<int>(own.steps * (1 - own.childrenLengthDecay));
    child.smoothPercentage = own.childrenSmoothPercentage;
    child.childrenProbability *= 1 - own.childrenProbabilityDecay;
    child.childrenMaxCount = static_cast<int>(own.childrenMaxCount * (1 - own.childrenMaxCountDecay));
    // The decay of the count and the spread of angles apply as set to the root's own branches
    // only; further down the defaults hold. With a count of 4 and decays of 0.5 the limits are 4,
    // 2 and 1.
    child.childrenMaxCountDecay = usual.childrenMaxCountDecay;
    child.childrenAngleVariation = usual.childrenAngleVariation;
    // Only the root's branches get a life span of their own; later ones go with their parent.
    child.childrenLifeSpanMin = child.childrenLifeSpanMax = 0;
    return child;
}

void LightningBase::generateChild(int count, bool isRecursive) {
    const LightningSettings& own = settings_;
    // A branch needs room for at least 2 steps. The generation test is also what ends the
    // recursion below.
    if (generation_ >= own.childrenMaxGenerations || std::ssize(children_) >= own.childrenMaxCount
        || own.steps * own.childrenLengthDecay < 2)
        return;
    for (int i = 0; i < count; ++i) {
        LightningBase& child = *children_.emplace_back(LightningPool::getLightning());
        child.setupDefaults();
        child.configure(settingsOfChild());
        child.generation_ = generation_ + 1;
        // The end is 1 to steps - 1 further on, wrapped round, so it never falls on the start's
        // step. With 100 steps, start 90 and 30 more give 20, and the branch runs backwards.
        child.startStep_ = Random::get().whole(0, own.steps - 1);
        child.endStep_ = (child.startStep_ + Random::get().whole(1, own.steps - 1)) % own.steps;
        child.childAngle_ = drawAngle();
        // A branch from step 25 of 100 starts with 0.75 of its parent's strength, which is what
        // the parent has left there when it fades from tip to end.
        child.absolutePosition_ = absolutePosition_ * (own.steps - child.startStep_) / own.steps;
        const double lifeSpan = std::lerp(own.childrenLifeSpanMin, own.childrenLifeSpanMax, chance());
        if (lifeSpan > 0) child.diesAt_ = Loop::current().now() + lifeSpan;
        // generation_ must be set by now. A count of 2 with two generations gives 2 + 4 = 6
        // branches if the other limits allow them.
        if (isRecursive) child.generateChild(count, true);
    }
}

bool LightningBase::drawVisibility() const {
    // With a maximum of 100 and 50 to vary, a length of 120 is 20 too long and is shown when
    // chance() gives 0.4 or more, so about 60 % of the time. From 150 on it is hidden.
    const double excess = std::hypot(end.x - start.x, end.y - start.y) - settings_.maxLength;
    return settings_.maxLength == 0 || excess <= chance() * settings_.maxLengthVary;
}

void LightningBase::updateBase(Polyline& stroke) {
    const double now = Loop::current().now();
    // Dead branches go first, so their places are free for a new one in this same update.
    std::erase_if(children_, [now](const auto& child) { return child->diesAt_ && *child->diesAt_ <= now; });
    // Offsets grow per update, not per second, so the pace follows the frame rate. Scaling by
    // steps makes the fine noise shift by 0.2 of a feature whatever the number of points.
    fineOffset_ += settings_.steps / 100.0 * settings_.speed;
    waveOffset_ += 0.1 * settings_.speed;
    // Growing before drawing gives a new branch its two ends in this update.
    if (chance() < settings_.childrenProbability) generateChild();
    renderLightning(stroke);
    for (const auto& child : children_) child->updateBase(stroke);
}

/// How far a point lies beside the straight line, as a share of the bolt's length.
double LightningBase::sidewaysAt(int step) const {
    const LightningSettings& own = settings_;
    // The fine noise has 20 features along the bolt. A wavelength of 0.3 makes the large wave span
    // 30 of 100 steps; one of 0 switches it off and avoids a division by zero.
    const double fineSize = own.steps / 20.0, waveSize = own.steps * own.wavelength;
    const double fine = noise(fineSeed_, (step + fineOffset_) / fineSize, fineOffset_ / fineSize);
    const double wave = waveSize > 0 ? noise(waveSeed_, step / waveSize - waveOffset_, waveOffset_) : 0;

    // At 50 % the wave is held down over the first and last quarter: 0.1 of the way along it has
    // 0.1 / 0.25 = 0.4 of its strength, and at the ends none. The fine noise is not held down.
    const double along = step / (own.steps - 1.0), straightened = own.smoothPercentage / 200.0;
    const double free =
        straightened > 0 ? std::min({1.0, along / straightened, (1 - along) / straightened}) : 1;
    return fine * FINE_FACTOR + wave * free * own.amplitude;
}

void LightningBase::renderLightning(Polyline& stroke) {
    const LightningSettings& own = settings_;
    const double dx = end.x - start.x, dy = end.y - start.y;
    for (int i = 0; i < own.steps; ++i) {
        const double along = i / (own.steps - 1.0), aside = sidewaysAt(i);
        // (dy, -dx) is at right angles to the bolt and as long as it, so a share moves the point
        // by that part of the length.
        const Point point{start.x + dx * along + dy * aside, start.y + dy * along - dx * aside};
        const auto faded = [&](LightningFadeType type) {
            return type == LightningFadeType::TIP_TO_END ? absolutePosition_ * (own.steps - i) / own.steps
                                                         : 1;
        };
        const Polyline::Spot spot{point, own.thickness * faded(own.thicknessFadeType), own.color,
                                  faded(own.alphaFadeType)};
        i == 0 ? stroke.begin(spot) : stroke.add(spot);
        // Branches are pinned to the bent points rather than to the straight line, so they stay
        // attached as the bolt moves.
        for (const auto& child : children_) {
            if (child->startStep_ == i) child->start = point;
            if (child->endStep_ == i) child->end = point;
        }
    }

    // Replaces the pinned end once the start is known: the branch leaves at its own angle from the
    // parent's direction. The flag is read from the branch, so a change on the parent affects only
    // branches grown later.
    const double reach = std::hypot(dx, dy) * own.childrenLengthDecay;
    for (const auto& child : children_) {
        if (!child->settings_.childrenDetachedEnd) continue;
        const double angle = std::atan2(dy, dx) + child->childAngle_ * PI / 180;
        child->end = {child->start.x + std::cos(angle) * reach, child->start.y + std::sin(angle) * reach};
    }
}

std::string LightningBase::toString() const {
    const auto whole = [](double number) { return std::to_string(static_cast<long>(number)); };
    return "[Lightning id=" + whole(id_) + " generation=" + whole(generation_)
           + " numChildren=" + std::to_string(children_.size()) + " startToEndXY=" + whole(start.x) + ","
           + whole(start.y) + "|" + whole(end.x) + "," + whole(end.y) + "]";
}

Lightning::Lightning(const LightningSettings& settings) {
    setName("lightning");
    setTouchable(false);
    setupDefaults();
    configure(settings);
}

void Lightning::update() {
    // Drawing only ever adds to the stroke, so the last frame has to go first. The tree moves on
    // even while the bolt is hidden.
    stroke_->clear();
    stroke_->setVisible(drawVisibility());
    updateBase(*stroke_);
}

LightningPool::Stock LightningPool::fresh(std::size_t count) {
    // Makes count null pointers, which the loop then fills.
    Stock bolts(count);
    for (auto& bolt : bolts) bolt = std::make_unique<LightningBase>();
    return bolts;
}

LightningPool::Stock& LightningPool::stock() {
    // The first stock is made on first use and then kept for the whole run.
    static Stock bolts = fresh(MAX_VALUE);
    return bolts;
}

std::unique_ptr<LightningBase> LightningPool::getLightning() {
    // Refills in small lots, so a caller gets a bolt even when the stock has run out.
    if (stock().empty()) stock() = fresh(GROWTH_VALUE);
    auto bolt = std::move(stock().back());
    stock().pop_back();
    return bolt;
}

} // namespace bingo
