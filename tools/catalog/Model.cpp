#include "tools/catalog/Model.h"

#include "tools/catalog/Pattern.h"
#include "tools/catalog/noise.h"
#include "tools/catalog/shapes.h"

#include <limits>

namespace Brenlix::CATALOG {

namespace {

/// Stretches the texture once over the largest side of a shape, as for a picture.
void fitTexture(Mesh& mesh) {
    QVector2D half;
    for (const Mesh::Point& point : mesh.points)
        half = {std::max(half.x(), point.texel.x()), std::max(half.y(), point.texel.y())};
    for (Mesh::Point& point : mesh.points)
        point.texel = (point.texel + half) / (2 * half);
}

// 3DS files are nested chunks: an id, the size, the content; all numbers with their lowest byte first.

template<typename Number>
QByteArray bytes(Number number) {
    static_assert(Q_BYTE_ORDER == Q_LITTLE_ENDIAN);
    return QByteArray(reinterpret_cast<const char*>(&number), sizeof number);
}

QByteArray terminated(const QString& text) {
    return text.toLatin1() + '\0';
}

enum ChunkId : quint16 {
    VERSION = 0x0002,
    COLOUR = 0x0011,
    PERCENTAGE = 0x0030,
    SCENE = 0x3d3d,
    OBJECT = 0x4000,
    MESH = 0x4100,
    POINTS = 0x4110,
    FACES = 0x4120,
    FACE_MATERIAL = 0x4130,
    TEXELS = 0x4140,
    SMOOTHING = 0x4150,
    FILE_3DS = 0x4d4d,
    MATERIAL_NAME = 0xa000,
    AMBIENT = 0xa010,
    DIFFUSE = 0xa020,
    SPECULAR = 0xa030,
    SHININESS = 0xa040,
    STRENGTH = 0xa041,
    TRANSPARENCY = 0xa050,
    DIFFUSE_MAP = 0xa200,
    MAP_NAME = 0xa300,
    REFLECTION = 0xa310,
    MATERIAL = 0xafff
};

QByteArray chunk(ChunkId id, const QByteArray& content) {
    constexpr int HEADER = 6;
    return bytes(id) + bytes(quint32(HEADER + content.size())) + content;
}

QByteArray materialChunk(const Look& look) {
    const auto colour = [](ChunkId id, const Colour& value) {
        const QRgb rgb = toRgb(value);
        return chunk(id, chunk(COLOUR, bytes(quint8(qRed(rgb))) + bytes(quint8(qGreen(rgb))) +
                                           bytes(quint8(qBlue(rgb)))));
    };
    const auto percentage = [](float share) {
        return chunk(PERCENTAGE, bytes(quint16(qRound(100 * share))));
    };

    QByteArray content = chunk(MATERIAL_NAME, terminated(look.name)) + colour(AMBIENT, look.colour) +
                         colour(DIFFUSE, look.colour) + colour(SPECULAR, Colour(1, 1, 1) * look.gloss) +
                         chunk(SHININESS, percentage(0.3f + 0.5f * look.gloss)) +
                         chunk(STRENGTH, percentage(1)) + chunk(TRANSPARENCY, percentage(1 - look.opacity));
    if (!look.texture.isNull())
        content += chunk(DIFFUSE_MAP, percentage(1) + chunk(MAP_NAME, terminated(look.textureFile())));
    constexpr quint16 IS_USED = 1, FLAT_MIRROR = 8;
    if (look.mirror)
        content += chunk(REFLECTION, bytes(quint16(0)) + bytes(quint16(IS_USED | FLAT_MIRROR)) +
                                         bytes(quint32(0)) + bytes(quint32(1))); // the size and every frame
    return chunk(MATERIAL, content);
}

QByteArray objectChunk(const Model::Part& part) {
    constexpr float CENTIMETRES = 0.1f;
    QByteArray points = bytes(quint16(part.mesh.points.size())), texels = points;
    for (const auto& [position, texel] : part.mesh.points) {
        for (int axis = 0; axis < 3; ++axis)
            points += bytes(position[axis] * CENTIMETRES);
        texels += bytes(texel.x()) + bytes(texel.y());
    }

    QByteArray faces = bytes(quint16(part.mesh.triangles.size())), wearers = faces, groups;
    quint16 face = 0;
    for (const auto& [a, b, c] : part.mesh.triangles) {
        faces += bytes(quint16(a)) + bytes(quint16(b)) + bytes(quint16(c)) + bytes(quint16(0));
        wearers += bytes(face++);
        groups += bytes(quint32(1));
    }
    faces += chunk(FACE_MATERIAL, terminated(part.look->name) + wearers) + chunk(SMOOTHING, groups);
    return chunk(OBJECT,
                 terminated(part.look->name) +
                     chunk(MESH, chunk(POINTS, points) + chunk(TEXELS, texels) + chunk(FACES, faces)));
}

} // namespace

Look::Look(const Line& line)
    : name(line.word(0)), colour(line.colour("colour")), gloss(line.number("gloss", 0)),
      opacity(line.number("opacity", 1)), mirror(line.has("mirror")), size(line.number("size", 1000)) {
    if (!line.has("pattern")) return;
    texture = Pattern(line).colours();
    colour = {1, 1, 1};
}

Model::Model(const std::vector<Line>& shapes, const Looks& looks) {
    constexpr float FAR = std::numeric_limits<float>::max();
    m_min = {FAR, FAR, FAR};
    m_max = -m_min;
    int number = 0;
    for (const Line& line : shapes) {
        const auto named = looks.find(line.word(1));
        if (named == looks.end()) line.fail("unknown look");
        const Look* const look = &named->second;

        Mesh mesh = buildShape(line);
        ++number;
        const QVector2D shift(chance(number, 0), chance(number, 1));
        for (auto& [position, texel] : mesh.points) {
            if (!line.has("whole")) texel = texel / look->size + shift;
            for (int axis = 0; axis < 3; ++axis) {
                m_min[axis] = std::min(m_min[axis], position[axis]);
                m_max[axis] = std::max(m_max[axis], position[axis]);
            }
        }
        if (line.has("whole")) fitTexture(mesh);

        auto part = std::find_if(m_parts.begin(), m_parts.end(),
                                 [look](const Part& known) { return known.look == look; });
        if (part == m_parts.end()) part = m_parts.insert(part, {look, {}});
        part->mesh.add(mesh);
        if (std::max(part->mesh.points.size(), part->mesh.triangles.size()) >
            std::numeric_limits<quint16>::max())
            line.fail("too much of one look for a 3DS file");
    }
}

size_t Model::triangleCount() const {
    size_t count = 0;
    for (const Part& part : m_parts)
        count += part.mesh.triangles.size();
    return count;
}

QByteArray Model::to3ds() const {
    QByteArray materials, objects;
    for (const Part& part : m_parts) {
        materials += materialChunk(*part.look);
        objects += objectChunk(part);
    }
    return chunk(FILE_3DS, chunk(VERSION, bytes(quint32(3))) + chunk(SCENE, materials + objects));
}

} // namespace Brenlix::CATALOG
