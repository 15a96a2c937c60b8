/*
 * Loads the two picture atlases one after the other, then the 3D model, and looks up in the model
 * the nodes that the views work on. A step starts the next one only when it has succeeded, so a
 * failure ends the chain with FAILED and the model's success ends it with COMPLETE. Decoding and
 * reading finish later, so their callbacks hold a weak pointer and do nothing if this object is
 * gone by then.
 */
#include "src/spindlex/assets/SpindlexAssets.h"

#include "platform/space/Model.h"
#include "src/spindlex/events/SpindlexEvents.h"

namespace bingo {

using namespace platform;

SpindlexAssets::SpindlexAssets(const std::string& roomId)
    : urlCollectionsMovie("assets/spindlex/collections/collection_" + fileNameFor(roomId)) {}

void SpindlexAssets::loadAssets() {
    logger().debug("SpindlexAssets > loadAssets();");
    percentageTotal_ = 0;
    loadMovie(urlAnimationsMovie, animationsMovieContent,
              [this] { loadMovie(urlCollectionsMovie, collectionsMovie_, [this] { loadModel(); }); });
}

Texture SpindlexAssets::getSymbolByNameInCollections(std::string_view name) const {
    return collectionsMovie_.has(name) ? collectionsMovie_[name] : Texture();
}

void SpindlexAssets::loadMovie(const std::string& url, TextureAtlas& movie, std::function<void()> next) {
    const std::string file = folders->application.read(url + ".png").value_or("");
    Picture::decodeLater(
        {file.begin(), file.end()}, url, [=, this, &movie, life = weak_from_this()](const Picture& picture) {
            // The visit may be over before the picture is decoded. Then neither this object nor
            // the atlas, which is one of its members, can be touched.
            if (life.expired()) return;
            if (picture)
                movie = {Texture(picture), folders->application.read(url + ".xml").value_or(""), url};
            // Without a picture the atlas is not filled, so on a first load it is still empty here
            // and the chain stops.
            if (movie.textures().empty()) return dispatch(SpindlexAssetsEvent::FAILED, url);
            dispatch(SpindlexAssetsEvent::PROGRESS, percentageTotal_ += 0.25);
            next();
        });
}

void SpindlexAssets::loadModel() {
    Loop::current().work([this, folder = folders->application, url = urlModelFile,
                          life = weak_from_this()]() -> std::function<void()> {
        // The file is read and parsed from copies alone. Members change only in the function
        // returned here, after its check that the object still lives.
        return [this, life, read = Model::read(folder.read(url).value_or(""))] {
            if (life.expired()) return;
            model = read.root;
            if (model && takeParts()) {
                logger().debug("SpindlexAssets > onModelLoaded();");
                return dispatch(SpindlexAssetsEvent::COMPLETE);
            }
            logger().error("The wheel's model can't be used: {0}", model ? "a part is missing" : read.error);
            dispatch(SpindlexAssetsEvent::FAILED, urlModelFile);
        };
    });
}

bool SpindlexAssets::takeParts() {
    bool isWhole = true;
    const auto take = [&](const char* name, std::initializer_list<const char*> holding = {}) {
        Node* const found = model->find(name);
        // The order matters: the inner parts are searched only if the node itself was found.
        isWhole = isWhole && found
                  && std::ranges::all_of(holding, [&](const char* part) { return found->find(part); });
        return found;
    };
    wheel = take("wheel", {"SHD_Wheel", "SHD_Arrow", "arrow_swipe", "click_btn", "text_click_btn01",
                           "text_click_btn02"});
    collections =
        take("collections", {"collection01", "collection02", "collection03", "collection04", "collection05"});
    lightsAnimation = take("Light_Spindlex", {"SHD_Lights01", "SHD_Lights02"});
    screen = take("screen");
    rewards = take("rewards");
    scene = take("scene");
    cameras = {take("Camera_side"), take("Camera_face_01"), take("Camera_face_02")};
    // A missing node leaves a null pointer and the search goes on, so isWhole must be tested
    // before the screen and the rewards are followed.
    return isWhole && !screen->children.empty()
           && std::ranges::all_of(rewards->children,
                                  [](const auto& tile) { return tile->children.size() >= 4; });
}

} // namespace bingo
