#include "platform/space/Model.h"

#include <glm/gtc/type_ptr.hpp>
#include <glm/gtx/matrix_decompose.hpp>
#include <tiny_gltf.h>

#include <cstring>
#include <numeric>
#include <set>

namespace platform {

namespace {

/// Files tell colours as amounts of light; the screen takes them as they look.
float seen(double light) { return static_cast<float>(std::pow(std::clamp(light, 0.0, 1.0), 1 / 2.2)); }

template <class T> double numberAt(const unsigned char* bytes, bool share) {
    T number;
    std::memcpy(&number, bytes, sizeof number);
    return share ? static_cast<double>(number) / std::numeric_limits<T>::max() : number;
}

/// Whatever points outside of the file throws.
class Reader {
public:
    explicit Reader(const tinygltf::Model& file) : file_(file) {
        for (const auto& image : file.images) {
            if (image.component != 4 || image.bits != 8) throw std::runtime_error("a picture can't be read");
            textures_.emplace_back(Picture(image.width, image.height, image.image, image.name));
        }
    }

    std::shared_ptr<Node> scene() {
        const auto root = std::make_shared<Node>();
        for (const int index : file_.scenes.at(std::max(0, file_.defaultScene)).nodes)
            root->children.push_back(node(index, 0));
        return root;
    }

private:
    std::shared_ptr<Node> node(int index, int depth) {
        if (!taken_.insert(index).second || depth > 64) throw std::runtime_error("its nodes make no tree");
        const tinygltf::Node& from = file_.nodes.at(index);
        const auto made = std::make_shared<Node>();
        made->name = from.name;
        place(*made, from);
        if (from.camera >= 0) {
            const auto& lens = file_.cameras.at(from.camera).perspective;
            made->lens = {lens.yfov, lens.aspectRatio};
        }
        if (from.mesh >= 0)
            for (const auto& part : file_.meshes.at(from.mesh).primitives)
                if (part.mode == TINYGLTF_MODE_TRIANGLES)
                    made->surfaces.push_back({triangles(part), material(part.material)});
        for (const int child : from.children) made->children.push_back(node(child, depth + 1));
        return made;
    }

    static void place(Node& node, const tinygltf::Node& from) {
        glm::dvec3 place(0), scale(1), skew;
        glm::dquat turn(1, 0, 0, 0);
        glm::dvec4 perspective;
        if (from.matrix.size() == 16)
            glm::decompose(glm::make_mat4(from.matrix.data()), scale, turn, place, skew, perspective);
        if (from.translation.size() == 3) place = glm::make_vec3(from.translation.data());
        if (from.scale.size() == 3) scale = glm::make_vec3(from.scale.data());
        if (const auto& q = from.rotation; q.size() == 4) turn = {q[3], q[0], q[1], q[2]};
        node.x = place.x, node.y = place.y, node.z = place.z;
        const glm::quat attitude(turn);
        const glm::vec3 size(scale);
        node.attitude = {attitude.x, attitude.y, attitude.z, attitude.w};
        node.scale = {size.x, size.y, size.z};
    }

    Material material(int index) const {
        if (index < 0) return {.lit = true};
        const tinygltf::Material& from = file_.materials.at(index);
        const auto& look = from.pbrMetallicRoughness;
        Material made{.color = 0,
                      .alpha = look.baseColorFactor.at(3),
                      .blended = from.alphaMode != "OPAQUE",
                      .lit = !from.extensions.contains("KHR_materials_unlit"),
                      .polish = 1 - look.roughnessFactor};
        for (int i = 0; i < 3; ++i)
            made.color = made.color << 8 | std::lround(seen(look.baseColorFactor[i]) * 255);
        if (look.baseColorTexture.index >= 0)
            made.texture = textures_.at(file_.textures.at(look.baseColorTexture.index).source);
        return made;
    }

    std::shared_ptr<const Triangles> triangles(const tinygltf::Primitive& from) const {
        const auto made = std::make_shared<Triangles>();
        auto& vertices = made->vertices;
        each(from.attributes.at("POSITION"), [&](std::size_t item, int part, double value) {
            if (part == 0) vertices.emplace_back();
            vertices[item].place.at(part) = static_cast<float>(value);
        });
        const auto fill = [&](const char* name, auto Triangles::Vertex::*field) {
            if (!from.attributes.contains(name)) return;
            each(from.attributes.at(name), [&](std::size_t item, int part, double value) {
                (vertices.at(item).*field).at(part) = static_cast<float>(value);
            });
        };
        fill("NORMAL", &Triangles::Vertex::normal);
        fill("TEXCOORD_0", &Triangles::Vertex::texture);
        fill("COLOR_0", &Triangles::Vertex::color);
        made->least = made->most = vertices.at(0).place;
        for (auto& vertex : vertices)
            for (int i = 0; i < 3; ++i) {
                vertex.color[i] = seen(vertex.color[i]);
                made->least[i] = std::min(made->least[i], vertex.place[i]);
                made->most[i] = std::max(made->most[i], vertex.place[i]);
            }

        if (from.indices < 0) {
            made->indices.resize(vertices.size());
            std::iota(made->indices.begin(), made->indices.end(), 0);
        } else {
            each(from.indices, [&](std::size_t, int, double index) {
                if (!(index >= 0 && index < static_cast<double>(vertices.size())))
                    throw std::runtime_error("a triangle has no such corner");
                made->indices.push_back(static_cast<std::uint32_t>(index));
            });
        }
        made->indices.resize(made->indices.size() / 3 * 3);
        return made;
    }

    /// Tells every number of a list, with the item that it belongs to and its place in that.
    void each(int index, const std::function<void(std::size_t, int, double)>& take) const {
        const tinygltf::Accessor& list = file_.accessors.at(index);
        const tinygltf::BufferView& view = file_.bufferViews.at(list.bufferView);
        const auto& bytes = file_.buffers.at(view.buffer).data;
        const int kind = list.componentType, size = tinygltf::GetComponentSizeInBytes(kind),
                  parts = tinygltf::GetNumComponentsInType(list.type), stride = list.ByteStride(view);
        if (stride <= 0 || std::max({list.count, list.byteOffset, view.byteOffset}) > bytes.size())
            throw std::runtime_error("a list of numbers is wrong");
        for (std::size_t item = 0; item < list.count; ++item)
            for (int part = 0; part < parts; ++part) {
                const std::size_t at = view.byteOffset + list.byteOffset + item * stride + part * size;
                if (at + size > bytes.size()) throw std::runtime_error("a list of numbers is cut short");
                take(item, part,
                     kind == TINYGLTF_COMPONENT_TYPE_FLOAT ? numberAt<float>(&bytes[at], false)
                     : size == 4                           ? numberAt<std::uint32_t>(&bytes[at], false)
                     : size == 2 ? numberAt<std::uint16_t>(&bytes[at], list.normalized)
                                 : numberAt<std::uint8_t>(&bytes[at], list.normalized));
            }
    }

    const tinygltf::Model& file_;
    std::vector<Texture> textures_;
    std::set<int> taken_;
};

} // namespace

Model Model::read(std::string_view bytes) {
    tinygltf::Model file;
    tinygltf::TinyGLTF parser;
    // A model brings all it needs, and names no other file.
    parser.SetFsCallbacks({[](const std::string&, void*) { return false; }, tinygltf::ExpandFilePath, nullptr,
                           nullptr, nullptr});
    std::string error, warning;
    try {
        if (!parser.LoadBinaryFromMemory(&file, &error, &warning,
                                         reinterpret_cast<const unsigned char*>(bytes.data()),
                                         static_cast<unsigned>(bytes.size())))
            return {nullptr, error};
        return {Reader(file).scene(), {}};
    } catch (const std::exception& fault) {
        return {nullptr, fault.what()};
    }
}

} // namespace platform
