/*
 * Renders a small 3D scene into part of a stage and checks pixels, touches and the refusal of
 * broken models. The glTF files are put together in memory, so a test can spoil a single value of
 * an otherwise whole file. The fixture reads one of them, looks up its nodes by name and draws the
 * view before the stage in each frame.
 */
#include "platform/display/Image.h"
#include "platform/space/Model.h"
#include "platform/space/View.h"
#include "tests/platform/display/Screen.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

/// A binary glTF file with these nodes. Its one mesh is a red square of 2 x 2 about the origin, facing +z,
/// and its camera sees 90 degrees.
std::string fileWith(const std::string& nodes, const std::string& corners = "4", std::uint8_t lastIndex = 3) {
    // The nodes go in as plain text, so a caller can also close their list and add further keys
    // after it.
    std::string json = R"({"asset": {"version": "2.0"}, "scenes": [{"nodes": [0]}], "nodes": [)" + nodes
                       + R"(],
        "cameras": [{"type": "perspective", "perspective": {"yfov": 1.5708, "znear": 1}}],
        "meshes": [{"primitives": [{"attributes": {"POSITION": 0}, "indices": 1, "material": 0}]}],
        "materials": [{"pbrMetallicRoughness": {"baseColorFactor": [1, 0, 0, 1]},
                       "extensions": {"KHR_materials_unlit": {}}}],
        "accessors": [{"bufferView": 0, "componentType": 5126, "type": "VEC3", "count": )"
                       + corners + R"(},
                      {"bufferView": 0, "byteOffset": 48, "componentType": 5121, "type": "SCALAR", "count": 6}],
        "bufferViews": [{"buffer": 0, "byteLength": 56}], "buffers": [{"byteLength": 56}]})";
    // Chunks of a binary glTF must be multiples of 4 bytes long, and JSON is filled up with
    // blanks: 701 bytes become 704.
    json.resize((json.size() + 3) / 4 * 4, ' ');
    const struct {
        float places[12] = {-1, -1, 0, 1, -1, 0, 1, 1, 0, -1, 1, 0};
        // Six indices are used; the other two bytes fill the chunk up to 48 + 8 = 56.
        std::uint8_t indices[8];
    } data{.indices = {0, 1, 2, 0, 2, lastIndex}};
    const auto bytes = [](const auto& value) {
        return std::string(reinterpret_cast<const char*>(&value), sizeof value);
    };
    const auto size = static_cast<std::uint32_t>(json.size());
    // The whole length is 12 bytes of file header, two chunk headers of 8, the JSON and 56 bytes
    // of data, hence size + 84.
    return "glTF" + bytes(2) + bytes(size + 84) + bytes(size) + "JSON" + json + bytes(56) + bytes(0x4E4942)
           + bytes(data);
}

// The eye sees 2 units to each side at distance 2, so 20 pixels make 10 a unit there, and 5 a unit
// at distance 4. That puts "near" 0 to 20 pixels right of the middle, and "far", twice as large,
// 10 to either side.
const std::string twoSquares =
    R"({"children": [1, 2, 3]}, {"name": "eye", "camera": 0, "translation": [0, 0, 2]},
    {"name": "near", "mesh": 0, "translation": [1, 0, 0]},
    {"name": "far", "mesh": 0, "translation": [0, 0, -2], "scale": [2, 2, 2]})";

struct Space : testing::Test {
    Space() {
        screen.stage->handFrameTo(
            [this](Renderer& renderer, const auto& drawStage) { view->render(renderer), drawStage(); });
        far.setMaterial({.color = 0x0000FF});
    }

    Screen screen{80, 40};
    const std::shared_ptr<Node> scene = Model::read(fileWith(twoSquares)).root;
    // These refer into the scene, and the view is made from it, so scene has to stay declared
    // before them.
    Node &near = *scene->find("near"), &far = *scene->find("far");
    // "far" lies from 50 to 70, "near" from 60 to 80; both from 10 to 30 down.
    const std::shared_ptr<View> view =
        screen.stage->add<View>(scene, *scene->find("eye"), Rect{40, 0, 40, 40});
};

TEST_F(Space, NearThingsCoverFarOnesAndTheStageCoversAll) {
    screen.stage->add<Quad>(80, 14, 0x00FF00);
    EXPECT_EQ(screen.at(45, 20), 0U);
    EXPECT_EQ(screen.at(55, 20), 0x0000FFU);
    EXPECT_EQ(screen.at(65, 20), 0xFF0000U);
    EXPECT_EQ(screen.at(65, 12), 0x00FF00U);
    near.setMaterial({.texture = Texture::ofColor(4, 4, 0x00FF00), .alpha = 0.6, .blended = true});
    // Green covers 0.6 of 255, which is 0x99, and leaves 0.4 of the blue behind it, which is 0x66.
    EXPECT_EQ(screen.at(65, 20), 0x009966U);
    near.rotationX = 180; // it has no back
    EXPECT_EQ(screen.at(65, 20), 0x0000FFU);
}

TEST_F(Space, ANodeTakesTheTouchesThatMeetIt) {
    const auto zone = view->addZone(far);
    EXPECT_EQ(screen.stage->hit({51, 11}), zone.get());
    EXPECT_EQ(screen.stage->hit({48, 20}), nullptr);
    // Turned, the square reaches 14.1 pixels from its middle at 60, 20 along each axis. 48, 20 is
    // 12 away and now inside, while the corner at 51, 11 is outside.
    far.rotationZ = 45;
    EXPECT_EQ(screen.stage->hit({51, 11}), nullptr);
    EXPECT_EQ(screen.stage->hit({48, 20}), zone.get());
    far.visible = false;
    EXPECT_EQ(screen.stage->hit({60, 20}), nullptr);
    EXPECT_TRUE(zone->bounds().empty());
}

TEST(Models, ThatAreBrokenSayWhy) {
    const std::string whole = fileWith(twoSquares);
    // Closes the node list early to add an image that takes the mesh's bytes as its picture.
    std::string empty = fileWith(R"({}], "images": [{"bufferView": 0})");
    // The last "56}" is the length of the buffer itself. Two characters replace two, so the
    // lengths in the headers still hold.
    empty.replace(empty.rfind("56}"), 2, " 0");
    // In turn: nothing at all, a file cut off in its data, a node that is its own child, a mesh
    // that isn't there, more corners than the data holds, an index past the last corner, and an
    // empty buffer.
    for (const std::string& file :
         {std::string(), whole.substr(0, whole.size() - 9), fileWith(R"({"children": [0]})"),
          fileWith(R"({"mesh": 7})"), fileWith(twoSquares, "40"), fileWith(twoSquares, "4", 4), empty}) {
        const Model model = Model::read(file);
        EXPECT_FALSE(model.root);
        EXPECT_NE(model.error, "");
    }
}

} // namespace
} // namespace platform
