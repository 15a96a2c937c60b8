/*
 * Writes a tree of things as one binary glTF file. Writer walks the tree and appends nodes,
 * meshes, materials and pictures to the lists of a single model, in which they refer to each other
 * by index, while all numbers and PNG data go into one shared buffer. Everything is turned by half
 * about the y axis on the way, since the file has its viewer on the other side. writeGltf gathers
 * the top nodes into a scene and saves the model.
 */
#include "art/model/Gltf.h"

#include <glm/gtc/quaternion.hpp>
#include <tiny_gltf.h>

namespace art {
namespace {

constexpr const char* unlit = "KHR_materials_unlit";
// It is its own inverse, as two half turns make a whole one; node() relies on that.
const mat4 halfTurn = aboutY(180);

template <class List, class Item> int append(List& list, Item item) {
    list.push_back(std::move(item));
    return list.size() - 1;
}

class Writer {
public:
    // The pictures are held by reference and must outlive the writer. The one buffer is made here
    // because view() always writes to the first.
    explicit Writer(const std::map<std::string, Canvas>& pictures) : pictures_(pictures) {
        model.asset.version = "2.0";
        model.extensionsUsed = {unlit};
        model.buffers.emplace_back();
    }

    tinygltf::Model model;

    int node(const Thing& thing) {
        tinygltf::Node made;
        made.name = thing.name;
        // The vertices are turned in primitive(), so a node turns back, places and turns again. In
        // a chain the inner turns cancel: H·A·H · H·B·H · H·v is H·A·B·v. A camera has no vertices
        // to turn back, so it goes without the second half turn.
        const mat4 placing = halfTurn * thing.placing * (thing.viewAngle ? mat4(1) : halfTurn);
        // Only the shift and the turn are written, so a scale in the placing would not reach the
        // file.
        const glm::quat turn = glm::quat_cast(placing);
        made.translation = {placing[3].x, placing[3].y, placing[3].z};
        made.rotation = {turn.x, turn.y, turn.z, turn.w};
        if (thing.viewAngle) {
            tinygltf::Camera camera;
            camera.type = "perspective";
            camera.perspective.yfov = glm::radians(thing.viewAngle),
            camera.perspective.aspectRatio = thing.aspect;
            camera.perspective.znear = 1, camera.perspective.zfar = 2500;
            made.camera = append(model.cameras, camera);
        }
        tinygltf::Mesh mesh;
        for (auto& part : thing.parts) mesh.primitives.push_back(primitive(part));
        // glTF allows no mesh without primitives, so a thing that only groups others or is a
        // camera gets none.
        if (!thing.parts.empty()) made.mesh = append(model.meshes, mesh);
        // Children are appended before their parent, which needs their indices.
        for (auto& child : thing.children) made.children.push_back(node(child));
        return append(model.nodes, made);
    }

private:
    tinygltf::Primitive primitive(const Thing::Part& part) {
        std::vector<vec3> places, normals, colours;
        std::vector<vec2> texels;
        vec3 low(1e9), high(-1e9);
        for (auto& [place, normal, texel, colour] : (halfTurn * part.solid).vertices) {
            places.push_back(place), normals.push_back(normal), texels.push_back(texel);
            // glTF takes vertex colours as linear light, so they are raised to the power 2.2: 0.5
            // becomes about 0.22.
            colours.push_back(glm::pow(vec3(colour.r, colour.g, colour.b), vec3(2.2f)));
            low = glm::min(low, place), high = glm::max(high, place);
        }
        tinygltf::Primitive made;
        made.mode = TINYGLTF_MODE_TRIANGLES;
        made.attributes["POSITION"] = list(places, TINYGLTF_TYPE_VEC3);
        // glTF demands bounds for positions. They go to the latest accessor, so this must come
        // straight after the positions are listed.
        model.accessors.back().minValues = {low.x, low.y, low.z};
        model.accessors.back().maxValues = {high.x, high.y, high.z};
        made.attributes["NORMAL"] = list(normals, TINYGLTF_TYPE_VEC3);
        made.attributes["COLOR_0"] = list(colours, TINYGLTF_TYPE_VEC3);
        made.attributes["TEXCOORD_0"] = list(texels, TINYGLTF_TYPE_VEC2);
        // The indices need no change, because a half turn, unlike a mirror, keeps the direction of
        // the triangles.
        made.indices = list(part.solid.indices, TINYGLTF_TYPE_SCALAR, TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT);
        made.material = material(part);
        return made;
    }

    int material(const Thing::Part& part) {
        tinygltf::Material made;
        auto& look = made.pbrMetallicRoughness;
        look.metallicFactor = 0;
        look.roughnessFactor = part.finish == Finish::polished ? 0.1
                               : part.finish == Finish::satin  ? 0.75
                                                               : 1;
        // Relies on the order of Finish: shining and glass stand last, and both are drawn without
        // lighting.
        if (part.finish >= Finish::shining)
            made.extensions[unlit] = tinygltf::Value(tinygltf::Value::Object());
        if (part.finish == Finish::glass) made.alphaMode = "BLEND";
        if (!part.picture.empty()) look.baseColorTexture.index = texture(part.picture);
        return append(model.materials, made);
    }

    int texture(const std::string& name) {
        for (size_t i = 0; i < model.images.size(); i++)
            if (model.images[i].name == name) return i;
        if (!pictures_.contains(name)) throw std::runtime_error("the model needs a picture \"" + name + "\"");
        tinygltf::Image image;
        image.name = name, image.mimeType = "image/png", image.bufferView = view(pictures_.at(name).png());
        tinygltf::Texture made;
        made.source = append(model.images, image);
        return append(model.textures, made);
    }

    int list(const auto& items, int type, int numbers = TINYGLTF_COMPONENT_TYPE_FLOAT) {
        tinygltf::Accessor made;
        made.bufferView = view(items), made.count = items.size(), made.type = type,
        made.componentType = numbers;
        return append(model.accessors, made);
    }

    int view(const auto& items) {
        auto& bytes = model.buffers[0].data;
        const auto* first = reinterpret_cast<const unsigned char*>(items.data());
        tinygltf::BufferView made;
        // Offset and length are taken before the padding, so the view covers only its own bytes.
        made.buffer = 0, made.byteOffset = bytes.size(), made.byteLength = items.size() * sizeof items[0];
        bytes.insert(bytes.end(), first, first + made.byteLength);
        // Rounds up to a multiple of 4, as 10 bytes to 12. PNG data may have any length, and the
        // floats and indices that follow must be aligned.
        bytes.resize((bytes.size() + 3) / 4 * 4);
        return append(model.bufferViews, made);
    }

    const std::map<std::string, Canvas>& pictures_;
};

} // namespace

void writeGltf(const std::vector<Thing>& things, const std::map<std::string, Canvas>& pictures,
               const std::filesystem::path& file) {
    Writer writer(pictures);
    tinygltf::Scene scene;
    for (auto& thing : things) scene.nodes.push_back(writer.node(thing));
    writer.model.defaultScene = append(writer.model.scenes, scene);
    std::filesystem::create_directories(file.parent_path());
    tinygltf::TinyGLTF saver;
    saver.SetImageWriter(nullptr, nullptr); // the pictures are in the buffer already
    if (!saver.WriteGltfSceneToFile(&writer.model, file, true, true, false, true))
        throw std::runtime_error(file.string() + " can't be written");
}

} // namespace art
