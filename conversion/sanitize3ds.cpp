#include "conversion/sanitize3ds.h"

#include <QtEndian>
#include <algorithm>
#include <bitset>
#include <cmath>
#include <lib3ds/chunk.h>
#include <lib3ds/node.h>
#include <optional>
#include <stdexcept>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Brenlix::CONVERSION {

namespace {

constexpr size_t HEADER_SIZE = 6;   ///< of a chunk: its id and its size
constexpr size_t LONGEST_NAME = 64; ///< with its zero
constexpr size_t VECTOR_SIZE = 3 * sizeof(float);
constexpr size_t TEXEL_SIZE = 2 * sizeof(float);
constexpr size_t MATRIX_SIZE = 4 * VECTOR_SIZE;
constexpr size_t REFLECTION_SIZE = 2 * sizeof(quint16) + 2 * sizeof(quint32);
constexpr size_t ROTATION_SIZE = sizeof(float) + VECTOR_SIZE;

/// Of materials, of meshes and of nodes: lib3ds walks its whole list for each one that it adds.
constexpr size_t MOST_ENTRIES = 20000;
constexpr int DEEPEST_NODE = 256; ///< it walks the nodes recursively

void require(bool condition, const char* otherwise) {
    if (!condition) throw std::runtime_error(otherwise);
}

/// What is left of a chunk. Reading beyond it throws.
class Bytes {
public:
    explicit Bytes(std::string_view bytes) : m_bytes(bytes) {}

    std::string_view rest() const { return m_bytes; }

    std::string_view take(size_t size) {
        require(size <= m_bytes.size(), "a chunk is shorter than what it has to hold");
        const std::string_view taken = m_bytes.substr(0, size);
        m_bytes.remove_prefix(size);
        return taken;
    }

    template<typename Number>
    Number number() {
        return qFromLittleEndian<Number>(take(sizeof(Number)).data());
    }

    /// With its zero.
    std::string_view name() {
        const size_t length = m_bytes.substr(0, LONGEST_NAME).find('\0');
        require(length != std::string_view::npos, "a name does not end");
        return take(length + 1);
    }

private:
    std::string_view m_bytes;
};

struct Chunk {
    quint16 id;
    Bytes body;
};

Chunk takeChunk(Bytes& parent) {
    const auto id = parent.number<quint16>();
    const auto size = parent.number<quint32>();
    require(size >= HEADER_SIZE, "a chunk is smaller than its header");
    return {id, Bytes(parent.take(size - HEADER_SIZE))};
}

/// The chunks that fill the rest of a parent.
class Children {
public:
    explicit Children(Bytes parent) {
        while (parent.rest().size() >= HEADER_SIZE)
            m_chunks.push_back(takeChunk(parent));
    }

    const std::vector<Chunk>& all() const { return m_chunks; }

    std::optional<Bytes> first(quint16 id) const {
        const auto found = std::find_if(m_chunks.begin(), m_chunks.end(),
                                        [id](const Chunk& chunk) { return chunk.id == id; });
        return found == m_chunks.end() ? std::nullopt : std::optional(found->body);
    }

private:
    std::vector<Chunk> m_chunks;
};

int toSteps(float fraction, int steps) {
    return fraction > 0.0f ? static_cast<int>(std::lround(std::min(fraction, 1.0f) * float(steps))) : 0;
}

class Sanitizer {
public:
    QByteArray run(Bytes content) {
        m_output.reserve(static_cast<int>(content.rest().size()));
        const Chunk main = takeChunk(content);
        require(main.id == LIB3DS_M3DMAGIC, "it does not begin like one");
        const Children parts(main.body);
        write(LIB3DS_M3DMAGIC, [&] {
            if (const auto data = parts.first(LIB3DS_MDATA)) write(LIB3DS_MDATA, [&] { copyData(*data); });
            if (const auto nodes = parts.first(LIB3DS_KFDATA))
                write(LIB3DS_KFDATA, [&] { copyNodes(*nodes); });
        });
        return m_output;
    }

private:
    struct Node {
        quint16 number = LIB3DS_NO_PARENT; ///< its id in the output
        int depth = 0;
    };

    void put(std::string_view bytes) { m_output.append(bytes.data(), static_cast<int>(bytes.size())); }

    template<typename Number>
    void putNumber(Number number) {
        char bytes[sizeof number];
        qToLittleEndian(number, bytes);
        put({bytes, sizeof bytes});
    }

    template<typename Function>
    void write(quint16 id, Function writeBody) {
        const int start = m_output.size();
        putNumber(id);
        putNumber<quint32>(0);
        writeBody();
        qToLittleEndian<quint32>(m_output.size() - start, m_output.data() + start + sizeof id);
    }

    /// The first child of that id, if there is one, with a body of a fixed size.
    void copy(const Children& children, quint16 id, size_t size) {
        if (auto body = children.first(id)) write(id, [&] { put(body->take(size)); });
    }

    void copyName(const Children& children, quint16 id) {
        if (auto body = children.first(id)) write(id, [&] { put(body->name()); });
    }

    /// A count and as many elements; answers the count.
    quint16 copyArray(const Children& children, quint16 id, size_t elementSize) {
        auto body = children.first(id);
        const quint16 count = body ? body->number<quint16>() : 0;
        if (count == 0) return 0;
        write(id, [&] {
            putNumber(count);
            put(body->take(count * elementSize));
        });
        return count;
    }

    void copyData(Bytes data) {
        size_t numMaterials = 0, numObjects = 0;
        const Children children(data);
        for (const Chunk& chunk : children.all()) {
            if (chunk.id == LIB3DS_MAT_ENTRY) {
                require(++numMaterials <= MOST_ENTRIES, "it has too many materials");
                write(LIB3DS_MAT_ENTRY, [&] { copyMaterial(Children(chunk.body)); });
            } else if (chunk.id == LIB3DS_NAMED_OBJECT) {
                require(++numObjects <= MOST_ENTRIES, "it has too many objects");
                copyObject(chunk.body);
            }
        }
    }

    // Materials

    void copyMaterial(const Children& material) {
        copyName(material, LIB3DS_MAT_NAME);
        for (const quint16 id : {LIB3DS_MAT_AMBIENT, LIB3DS_MAT_DIFFUSE, LIB3DS_MAT_SPECULAR})
            if (const auto body = material.first(id)) write(id, [&] { copyColour(Children(*body)); });
        for (const quint16 id : {LIB3DS_MAT_SHININESS, LIB3DS_MAT_SHIN2PCT, LIB3DS_MAT_TRANSPARENCY})
            if (const auto body = material.first(id)) write(id, [&] { copyPercentage(Children(*body)); });
        for (const quint16 id : {LIB3DS_MAT_TEXMAP, LIB3DS_MAT_SPECMAP})
            if (const auto body = material.first(id)) write(id, [&] { copyMap(Children(*body)); });
        copy(material, LIB3DS_MAT_TWO_SIDE, 0);
        copy(material, LIB3DS_MAT_ACUBIC, REFLECTION_SIZE);
    }

    /// As bytes, the one form that lib3ds is sure to know.
    void copyColour(const Children& forms) {
        for (Chunk form : forms.all()) {
            const bool isBytes = form.id == LIB3DS_COLOR_24 || form.id == LIB3DS_LIN_COLOR_24;
            if (!isBytes && form.id != LIB3DS_COLOR_F && form.id != LIB3DS_LIN_COLOR_F) continue;
            return write(LIB3DS_COLOR_24, [&] {
                for (int channel = 0; channel < 3; ++channel)
                    putNumber<quint8>(isBytes ? form.body.number<quint8>()
                                              : toSteps(form.body.number<float>(), UINT8_MAX));
            });
        }
    }

    /// As a whole number, for the same reason.
    void copyPercentage(const Children& forms) {
        constexpr int PER_CENT = 100;
        if (forms.first(LIB3DS_INT_PERCENTAGE)) return copy(forms, LIB3DS_INT_PERCENTAGE, sizeof(qint16));
        if (auto body = forms.first(LIB3DS_FLOAT_PERCENTAGE))
            write(LIB3DS_INT_PERCENTAGE,
                  [&] { putNumber<qint16>(toSteps(body->number<float>(), PER_CENT)); });
    }

    void copyMap(const Children& map) {
        copyName(map, LIB3DS_MAT_MAPNAME);
        for (const quint16 id :
             {LIB3DS_MAT_MAP_USCALE, LIB3DS_MAT_MAP_VSCALE, LIB3DS_MAT_MAP_UOFFSET, LIB3DS_MAT_MAP_VOFFSET})
            copy(map, id, sizeof(float));
    }

    // Meshes

    void copyObject(Bytes object) {
        const std::string_view name = object.name();
        const auto mesh = Children(object).first(LIB3DS_N_TRI_OBJECT);
        if (!mesh) return; // a light or a camera
        write(LIB3DS_NAMED_OBJECT, [&] {
            put(name);
            write(LIB3DS_N_TRI_OBJECT, [&] { copyMesh(Children(*mesh)); });
        });
    }

    void copyMesh(const Children& mesh) {
        const quint16 numPoints = copyArray(mesh, LIB3DS_POINT_ARRAY, VECTOR_SIZE);
        copyArray(mesh, LIB3DS_TEX_VERTS, TEXEL_SIZE);
        copy(mesh, LIB3DS_MESH_MATRIX, MATRIX_SIZE);
        auto faces = mesh.first(LIB3DS_FACE_ARRAY);
        const quint16 numFaces = faces ? faces->number<quint16>() : 0;
        if (numFaces > 0) write(LIB3DS_FACE_ARRAY, [&] { copyFaces(*faces, numFaces, numPoints); });
    }

    void copyFaces(Bytes faces, quint16 numFaces, quint16 numPoints) {
        constexpr size_t FACE_SIZE = 4 * sizeof(quint16); // three points and flags
        Bytes list(faces.take(numFaces * FACE_SIZE));
        putNumber(numFaces);
        put(list.rest());
        while (!list.rest().empty()) {
            Bytes face(list.take(FACE_SIZE));
            for (int corner = 0; corner < 3; ++corner)
                require(face.number<quint16>() < numPoints, "a face names a point that does not exist");
        }

        const Children groups(faces);
        for (const Chunk& group : groups.all())
            if (group.id == LIB3DS_MSH_MAT_GROUP) write(group.id, [&] { copyGroup(group.body, numFaces); });
        copy(groups, LIB3DS_SMOOTH_GROUP, numFaces * sizeof(quint32));
    }

    /// The faces that wear one material.
    void copyGroup(Bytes group, quint16 numFaces) {
        put(group.name());
        const auto count = group.number<quint16>();
        Bytes list(group.take(count * sizeof(quint16)));
        putNumber(count);
        put(list.rest());
        while (!list.rest().empty())
            require(list.number<quint16>() < numFaces, "a material names a face that does not exist");
    }

    // Nodes

    void copyNodes(Bytes nodes) {
        size_t position = 0;
        const Children children(nodes);
        for (const Chunk& chunk : children.all()) {
            if (chunk.id < LIB3DS_AMBIENT_NODE_TAG || chunk.id > LIB3DS_SPOTLIGHT_NODE_TAG) continue;
            require(position < MOST_ENTRIES, "it has too many nodes");
            copyNode(Children(chunk.body), position, chunk.id == LIB3DS_OBJECT_NODE_TAG);
            ++position;
        }
    }

    /// Older files have no ids: they name a parent by its position among the nodes of all kinds. Lights and
    /// cameras become objects without a mesh, for what hangs on them.
    void copyNode(const Children& node, quint16 position, bool isObject) {
        auto header = node.first(LIB3DS_NODE_HDR);
        if (!header) return;
        const std::string_view name = header->name(), flags = header->take(2 * sizeof(quint16));
        const Node parent = nodeOf(header->number<quint16>());
        require(parent.depth < DEEPEST_NODE, "its nodes are nested too deeply");

        const Node self{position, parent.depth + 1};
        auto& nodes = isObject ? m_objects : m_others;
        if (auto id = node.first(LIB3DS_NODE_ID))
            nodes[id->number<quint16>()] = self; // joined files repeat ids, each for its own children
        else
            nodes.emplace(position, self);

        write(LIB3DS_OBJECT_NODE_TAG, [&] {
            write(LIB3DS_NODE_ID, [&] { putNumber(position); });
            write(LIB3DS_NODE_HDR, [&] {
                put(isObject ? name : std::string_view("$$$DUMMY", sizeof "$$$DUMMY"));
                put(flags);
                putNumber(parent.number);
            });
            copy(node, LIB3DS_PIVOT, VECTOR_SIZE);
            copyFirstKey(node, LIB3DS_POS_TRACK_TAG, VECTOR_SIZE);
            copyFirstKey(node, LIB3DS_ROT_TRACK_TAG, ROTATION_SIZE);
            copyFirstKey(node, LIB3DS_SCL_TRACK_TAG, VECTOR_SIZE);
        });
    }

    /// No parent when there is no earlier node of that id. Objects come first: the others often lack ids,
    /// even where objects have them.
    Node nodeOf(quint16 id) const {
        if (id == LIB3DS_NO_PARENT) return {};
        for (const auto* const nodes : {&m_objects, &m_others})
            if (const auto node = nodes->find(id); node != nodes->end()) return node->second;
        return {};
    }

    void copyFirstKey(const Children& node, quint16 id, size_t valueSize) {
        constexpr size_t TRACK_HEAD = sizeof(quint16) + 2 * sizeof(quint32); // flags and two unused numbers
        constexpr size_t CURVE_PARAMETERS = 5; // a flag for each tells whether it stands before the value
        auto track = node.first(id);
        if (!track) return;
        track->take(TRACK_HEAD);
        if (track->number<quint32>() == 0) return;
        track->number<quint32>(); // the key's frame
        track->take(std::bitset<CURVE_PARAMETERS>(track->number<quint16>()).count() * sizeof(float));
        write(id, [&] {
            m_output.append(TRACK_HEAD, '\0');
            putNumber<quint32>(1); // one key,
            putNumber<quint32>(0); // at frame 0,
            putNumber<quint16>(0); // without parameters
            put(track->take(valueSize));
        });
    }

    QByteArray m_output;
    // By their ids in the file.
    std::unordered_map<quint16, Node> m_objects;
    std::unordered_map<quint16, Node> m_others; ///< lights and cameras
};

} // namespace

QByteArray sanitize3ds(const QByteArray& content, std::string& error) {
    try {
        return Sanitizer().run(Bytes({content.constData(), static_cast<size_t>(content.size())}));
    } catch (const std::runtime_error& damage) {
        error = damage.what();
        return {};
    }
}

} // namespace Brenlix::CONVERSION
