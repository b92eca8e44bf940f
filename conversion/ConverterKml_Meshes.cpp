#include "conversion/ConverterKml.h"

namespace Brenlix::CONVERSION {

namespace {

const DAE_Input* findInput(const std::vector<DAE_Input>& inputs, const char* semantic) {
    const auto found = std::find_if(inputs.begin(), inputs.end(), [semantic](const DAE_Input& input) {
        return input.semantic == semantic;
    });
    return found == inputs.end() ? nullptr : &*found;
}

size_t offsetOf(const DAE_Input& input) {
    return static_cast<size_t>(std::max(input.offset, 0));
}

/// One thing that the corners of a primitive carry.
struct Channel {
    /// False when the index lies outside of the source. Without a source the vector stays as it is.
    template<unsigned int SIZE, typename Vector>
    bool read(size_t corner, Vector& vector) const {
        if (!source) return true;
        const std::vector<double>& values = source->float_array.values;
        const std::uint64_t stride = source->accessor.stride == 0 ? SIZE : source->accessor.stride;
        const std::uint64_t first = indices[corner] * stride;
        if (stride < SIZE || first + SIZE > values.size()) return false;
        for (unsigned int i = 0; i < SIZE; ++i)
            vector[i] = static_cast<float>(values[first + i]);
        return true;
    }

    const DAE_Source* source = nullptr;
    std::vector<std::uint32_t> indices; ///< one for each corner
};

/// Splits the vertices where their corners have different indices; `apply(vertex, index)` gives one its
/// value, `applyZero(vertex)` serves those that no corner uses.
template<typename Apply, typename ApplyZero>
void merge(BASE::Geometry& geometry, const std::vector<std::uint32_t>& indices, size_t numValues, Apply apply,
           ApplyZero applyZero) {
    const std::vector<BASE::Vertex> sources = geometry.getVertexDataRef().getVertices();
    std::vector<BASE::Triangle> triangles = geometry.getTriangleDataRef().getTriangles();
    if (indices.empty() || indices.size() != 3 * triangles.size()) return;

    std::vector<BASE::Vertex> vertices = sources;
    std::vector<std::unordered_map<std::uint32_t, unsigned int>> stored(sources.size()); // index to vertex
    for (size_t corner = 0; corner < indices.size(); ++corner) {
        BASE::Triangle& triangle = triangles[corner / 3];
        const unsigned int source = triangle[corner % 3];
        if (source >= sources.size() || indices[corner] >= numValues) return;
        const bool isFirst = stored[source].empty();
        const auto [place, isNew] =
            stored[source].try_emplace(indices[corner], isFirst ? source : vertices.size());
        if (isNew && !isFirst) vertices.push_back(sources[source]);
        if (isNew) apply(vertices[place->second], indices[corner]);
        triangle.setIndex(corner % 3, place->second);
    }
    for (size_t source = 0; source < sources.size(); ++source)
        if (stored[source].empty()) applyZero(vertices[source]);
    geometry.getVertexDataRef().setVertices(vertices);
    geometry.getTriangleDataRef().setTriangles(triangles);
}

} // namespace

/// Reads the primitives of one mesh. A normal or a texture coordinate has an index of its own when the
/// primitive names it, and shares that of the position when the mesh's `vertices` do.
class ConverterKml::MeshReader {
public:
    explicit MeshReader(const DAE_Mesh& mesh) {
        for (const DAE_Source& source : mesh.sources)
            if (!source.float_array.values.empty()) m_sources.add(source.id, source);
        m_positions = sourceOf(findInput(mesh.vertices.inputs, "POSITION"));
        m_normals = sourceOf(findInput(mesh.vertices.inputs, "NORMAL"));
        m_texCoords = sourceOf(findInput(mesh.vertices.inputs, "TEXCOORD"));
    }

    bool read(const DAE_Primitives& triangles, MeshPart& part) const {
        if (triangles.p.empty()) return true;
        const DAE_Input* const vertex = findInput(triangles.inputs, "VERTEX");
        if (!vertex || !m_positions) return false;

        size_t greatestOffset = 0;
        for (const DAE_Input& input : triangles.inputs)
            greatestOffset = std::max(greatestOffset, offsetOf(input));
        const auto channelOf = [&](const DAE_Input* own, const DAE_Source* shared) {
            Channel channel{own ? sourceOf(own) : shared, {}};
            if (channel.source)
                Fill_indicesVector(channel.indices, triangles.p, offsetOf(own ? *own : *vertex),
                                   greatestOffset);
            return channel;
        };
        const Channel points = channelOf(nullptr, m_positions);
        const Channel normals = channelOf(findInput(triangles.inputs, "NORMAL"), m_normals);
        const Channel texCoords = channelOf(findInput(triangles.inputs, "TEXCOORD"), m_texCoords);

        const size_t numTriangles = points.indices.size() / 3;
        if (numTriangles > ModelBuilder::MOST_TRIANGLES) return false;
        for (size_t triangle = 0, next = 0; triangle < numTriangles; ++triangle) {
            MeshPart::Corners corners;
            for (MeshPart::Corner& corner : corners) {
                if (!points.read<3>(next, corner.point) || !normals.read<3>(next, corner.normal) ||
                    !texCoords.read<2>(next, corner.texCoord))
                    return false;
                ++next;
            }
            part.addTriangle(corners);
        }
        return true;
    }

private:
    const DAE_Source* sourceOf(const DAE_Input* input) const {
        return input ? m_sources.at(input->source) : nullptr;
    }

    RecordsByName<DAE_Source> m_sources;
    const DAE_Source* m_positions;
    const DAE_Source* m_normals;
    const DAE_Source* m_texCoords;
};

const std::vector<MeshPart>* ConverterKml::meshOf(const DAE_Geometry& geometry) {
    const auto [entry, isNew] = m_job->meshes.try_emplace(&geometry);
    std::vector<MeshPart>& parts = entry->second;
    if (!isNew) return &parts;

    if (!geometry.mesh.lines.empty() && !std::exchange(m_job->hasMetLines, true))
        warn("Lines are not supported, yet");
    const MeshReader reader(geometry.mesh);
    for (const DAE_Primitives& triangles : geometry.mesh.triangles)
        if (!reader.read(triangles, parts.emplace_back())) return nullptr;
    return &parts;
}

bool ConverterKml::Fill_indicesVector(Indices& indices, const Indices& p, size_t offset,
                                      size_t greatestOffset) {
    if (p.empty()) return true;
    if (offset > greatestOffset) return false;
    const size_t stride = greatestOffset + 1, numCorners = p.size() / stride;
    indices.reserve(indices.size() + numCorners);
    for (size_t corner = 0; corner < numCorners; ++corner)
        indices.push_back(p[corner * stride + offset]);
    return true;
}

void ConverterKml::mergeNormals(SmartPtr<BASE::Geometry> geometry, const Indices& indices,
                                const std::vector<BASE::Vector3>& normals) {
    merge(
        *geometry, indices, normals.size(),
        [&](BASE::Vertex& vertex, size_t i) { vertex.setNormal(normals[i]); },
        [](BASE::Vertex& vertex) {
            if (!vertex.hasNormal()) vertex.setNormal({});
        });
}

void ConverterKml::mergeTextureCoords(SmartPtr<BASE::Geometry> geometry, const Indices& indices,
                                      const std::vector<BASE::Vector2>& coordinates) {
    merge(
        *geometry, indices, coordinates.size(),
        [&](BASE::Vertex& vertex, size_t i) { vertex.addTexCoord(coordinates[i]); },
        [](BASE::Vertex& vertex) { vertex.addTexCoord({}); });
}

} // namespace Brenlix::CONVERSION
