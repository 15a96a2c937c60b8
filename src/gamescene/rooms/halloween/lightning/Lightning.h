#pragma once

#include "platform/display/Container.h"
#include "platform/display/Polyline.h"

namespace bingo {

/// How a bolt's opacity or thickness falls off: not at all, from each generation of branches to the next, or
/// all along its way.
enum class LightningFadeType { NONE, GENERATION, TIP_TO_END };

struct LightningSettings {
    std::uint32_t color = 0xFFFFFF;
    double thickness = 2;
    /// Its points, from 2 to 8192.
    int steps = 100;
    LightningFadeType alphaFadeType = LightningFadeType::GENERATION,
                      thicknessFadeType = LightningFadeType::NONE;
    /// How much of each half is pulled straight towards its end; and the same for all its branches.
    int smoothPercentage = 50, childrenSmoothPercentage = 50;
    /// The large wave, in shares of the bolt; and how fast its shape changes.
    double wavelength = 0.3, amplitude = 0.5, speed = 1;
    /// One that is longer than this flickers, and is gone when it is longer by so much. 0 is no limit.
    double maxLength = 0, maxLengthVary = 0;

    /// Branches end in the open, and not on their parent.
    bool childrenDetachedEnd = false;
    /// The chance of a new branch at each update.
    double childrenProbability = 0.025;
    int childrenMaxGenerations = 1, childrenMaxCount = 4;
    /// What a branch has less than its parent, from 0 to 1.
    double childrenProbabilityDecay = 0.5, childrenMaxCountDecay = 0.5, childrenLengthDecay = 0.5;
    /// Degrees, half of them to either side.
    double childrenAngleVariation = 60;
    /// Seconds. A branch with 0 lives as long as its parent.
    double childrenLifeSpanMin = 0, childrenLifeSpanMax = 0;
};

/// One bolt between two points, bent by a large wave of noise and a fine one, with the branches that it
/// grows.
class LightningBase {
public:
    platform::Point start, end;

    /// Takes settings, within their limits. The branches that it has follow its colour, wave and angles; the
    /// newest go if there are too many.
    void configure(const LightningSettings& settings);
    const LightningSettings& settings() const { return settings_; }

    /// Grows so many branches, if it may grow any; each of them may do the same.
    void generateChild(int count = 1, bool isRecursive = false);
    const std::vector<std::unique_ptr<LightningBase>>& branches() const { return children_; }
    std::string toString() const;

protected:
    /// Moves on by one frame, and adds itself and its branches to a stroke.
    void updateBase(platform::Polyline& stroke);
    bool drawVisibility() const;
    void setupDefaults();

private:
    void renderLightning(platform::Polyline& stroke);
    LightningSettings settingsOfChild() const;
    double sidewaysAt(int step) const;
    double drawAngle() const;

    static inline unsigned made_ = 0;
    const unsigned id_ = made_++;
    LightningSettings settings_;
    std::vector<std::unique_ptr<LightningBase>> children_;
    std::uint32_t fineSeed_ = 0, waveSeed_ = 0;
    double fineOffset_ = 0, waveOffset_ = 0;

    // Its place in the tree.
    int generation_ = 0, startStep_ = 0, endStep_ = 0;
    double childAngle_ = 0;
    /// How much of the root's strength is left where it begins.
    double absolutePosition_ = 1;
    /// On the loop's clock.
    std::optional<double> diesAt_;
};

/// A bolt that can be seen: its whole tree is one stroke, which stays as it is between two updates.
class Lightning final : public platform::Container, public LightningBase {
public:
    explicit Lightning(const LightningSettings& settings = {});
    void update();
    const platform::Polyline& stroke() const { return *stroke_; }

private:
    const std::shared_ptr<platform::Polyline> stroke_ = add<platform::Polyline>();
};

/// Bolts made in advance, from which branches are taken. None comes back.
class LightningPool {
public:
    static constexpr std::size_t MAX_VALUE = 32, GROWTH_VALUE = 4;

    static std::unique_ptr<LightningBase> getLightning();
    static void clearPool() { stock() = fresh(MAX_VALUE); }

private:
    using Stock = std::vector<std::unique_ptr<LightningBase>>;
    static Stock& stock();
    static Stock fresh(std::size_t count);
};

} // namespace bingo
