#pragma once

#include "platform/core/Bean.h"
#include "platform/display/Container.h"

namespace bingo {

/// The layers on which screens stand, from the bottom to the top. They are there for the whole run.
class Skeleton final : public platform::Bean {
public:
    using Layer = const std::shared_ptr<platform::Container>;
    Layer startupContainer = layer("startup"), lobbyContainer = layer("lobby"),
          gameSceneContainer = layer("gameScene"), endGameContainer = layer("endGame"),
          spindlexContainer = layer("spindlex"), curtainsContainer = layer("curtains"),
          popupsContainer = layer("popups"), loadingContainer = layer("loading"),
          headerContainer = layer("header");

    /// Puts the layers into the picture.
    void createSkeleton(platform::Container& root) const {
        for (const auto& layer :
             {startupContainer, lobbyContainer, gameSceneContainer, endGameContainer, spindlexContainer,
              curtainsContainer, popupsContainer, loadingContainer, headerContainer})
            root.add(layer);
    }

private:
    static std::shared_ptr<platform::Container> layer(const char* name) {
        auto layer = platform::make<platform::Container>();
        layer->setName(name);
        return layer;
    }
};

} // namespace bingo
