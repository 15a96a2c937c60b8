#pragma once

#include "platform/display/TextureAtlas.h"
#include "platform/files/Folders.h"
#include "platform/space/Node.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// What one stay on the wheel needs of the files that came with the program: two "movies", which are atlases
/// of named pictures, and the 3D model. It answers loadAssets() with SpindlexAssetsEvent.
class SpindlexAssets final : public BaseController {
public:
    explicit SpindlexAssets(const std::string& roomId);
    void loadAssets();

    /// Nothing for a name that the movie lacks.
    platform::Texture getSymbolByNameInCollections(std::string_view name) const;
    platform::Texture getSymbolByNameInAnimations(std::string_view name) const {
        return animationsMovieContent[name];
    }

    platform::TextureAtlas textureAtlas, animationsMovieContent;
    /// The model, and its parts. Once it is complete they are there, with all that the views look for in
    /// them.
    std::shared_ptr<platform::Node> model;
    platform::Node *wheel = nullptr, *screen = nullptr, *collections = nullptr, *rewards = nullptr,
                   *scene = nullptr, *lightsAnimation = nullptr;
    std::array<const platform::Node*, 3> cameras{};

private:
    void loadMovie(const std::string& url, platform::TextureAtlas& movie, std::function<void()> next);
    void loadModel();
    bool takeParts();

    Inject<platform::Folders> folders{this};
    const std::string urlAnimationsMovie = "assets/spindlex/animations", urlCollectionsMovie,
                      urlModelFile = "assets/spindlex/spindlex.glb";
    platform::TextureAtlas collectionsMovie_;
    double percentageTotal_ = 0;
};

} // namespace bingo
