#pragma once

#include "platform/display/Image.h"
#include "src/app/AppBeans.h"

namespace bingo {

/// The game on its platform. It waits for a stage that is wider than high, shows the logo, and builds its
/// parts; they do the rest.
class Main final : public platform::Owner {
public:
    explicit Main(platform::Application& application, Surroundings surroundings = {});

    platform::Beans beans;

private:
    void start();
    void showSplash();
    void hideSplash();

    platform::Application& application_;
    const Surroundings surroundings_;
    std::shared_ptr<platform::Tie> waiting_;
    std::shared_ptr<platform::Image> splash_;
};

} // namespace bingo
