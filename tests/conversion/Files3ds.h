#pragma once

#include "base/math/Vector2.h"
#include "base/math/Vector3.h"

#include <QByteArray>
#include <array>
#include <lib3ds/chunk.h>
#include <vector>

/// Writes 3DS files chunk by chunk, sound or not.
namespace Brenlix::TESTS::FILES_3DS {

template<typename Number>
QByteArray numbers(std::initializer_list<Number> values) {
    return {reinterpret_cast<const char*>(values.begin()), int(values.size() * sizeof(Number))};
}

inline QByteArray words(std::initializer_list<quint16> values) {
    return numbers(values);
}

inline QByteArray floats(std::initializer_list<float> values) {
    return numbers(values);
}

inline QByteArray text(const QByteArray& name) {
    return name + '\0';
}

inline QByteArray chunk(quint16 id, const QByteArray& body = {}) {
    return words({id}) + numbers<quint32>({quint32(6 + body.size())}) + body;
}

inline QByteArray file(const QByteArray& data, const QByteArray& nodes = {}) {
    return chunk(LIB3DS_M3DMAGIC, chunk(LIB3DS_MDATA, data) + chunk(LIB3DS_KFDATA, nodes));
}

struct Mesh {
    struct Face {
        std::array<quint16, 3> points;
        quint32 smoothing = 0;
    };

    QByteArray name;
    std::vector<BASE::Vector3> points;
    std::vector<Face> faces;
    std::vector<BASE::Vector2> texels = {};
    QByteArray matrix = floats({1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0}); ///< the three axes and the origin
    QByteArray groups = {};

    Mesh& wear(const QByteArray& material, std::initializer_list<quint16> list) {
        groups += chunk(LIB3DS_MSH_MAT_GROUP, text(material) + words({quint16(list.size())}) + words(list));
        return *this;
    }

    QByteArray bytes() const {
        QByteArray pointList = words({quint16(points.size())}), texelList = words({quint16(texels.size())}),
                   faceList = words({quint16(faces.size())}), smoothing;
        for (const BASE::Vector3& point : points)
            pointList += floats({point.x(), point.y(), point.z()});
        for (const BASE::Vector2& texel : texels)
            texelList += floats({texel.x(), texel.y()});
        for (const Face& face : faces) {
            faceList += words({face.points[0], face.points[1], face.points[2], 0});
            smoothing += numbers({face.smoothing});
        }
        const QByteArray parts =
            chunk(LIB3DS_POINT_ARRAY, pointList) + chunk(LIB3DS_TEX_VERTS, texelList) +
            chunk(LIB3DS_MESH_MATRIX, matrix) +
            chunk(LIB3DS_FACE_ARRAY, faceList + groups + chunk(LIB3DS_SMOOTH_GROUP, smoothing));
        return chunk(LIB3DS_NAMED_OBJECT, text(name) + chunk(LIB3DS_N_TRI_OBJECT, parts));
    }
};

/// Twelve flat faces that look outwards.
inline Mesh box(const QByteArray& name, const BASE::Vector3& min, const BASE::Vector3& max) {
    Mesh mesh{name, {}, {}};
    for (int i = 0; i < 8; ++i)
        mesh.points.emplace_back((i & 1 ? max : min).x(), (i & 2 ? max : min).y(), (i & 4 ? max : min).z());
    const quint16 sides[][4] = {{0, 2, 3, 1}, {4, 5, 7, 6}, {0, 1, 5, 4},
                                {2, 6, 7, 3}, {0, 4, 6, 2}, {1, 3, 7, 5}};
    for (const auto& side : sides) {
        mesh.faces.push_back({{side[0], side[1], side[2]}});
        mesh.faces.push_back({{side[0], side[2], side[3]}});
    }
    return mesh;
}

struct Node {
    static constexpr quint16 NONE = 0xFFFF;

    QByteArray name;
    quint16 id = 0;
    quint16 parent = NONE;
    BASE::Vector3 position = {};
    float turn = 0; ///< about z, counter-clockwise, in degrees
    BASE::Vector3 scale = {1, 1, 1};
    BASE::Vector3 pivot = {};
    quint16 kind = LIB3DS_OBJECT_NODE_TAG;

    QByteArray bytes() const {
        const auto track = [](quint16 kind, const QByteArray& value) {
            const QByteArray withTension = words({1}) + floats({0.5f});
            return chunk(kind, words({0}) + numbers<quint32>({0, 0, 1, 0}) + withTension + value);
        };
        const auto vector = [](const BASE::Vector3& v) { return floats({v.x(), v.y(), v.z()}); };
        return chunk(kind, chunk(LIB3DS_NODE_ID, words({id})) +
                               chunk(LIB3DS_NODE_HDR, text(name) + words({0, 0, parent})) +
                               chunk(LIB3DS_PIVOT, vector(pivot)) +
                               track(LIB3DS_POS_TRACK_TAG, vector(position)) +
                               track(LIB3DS_ROT_TRACK_TAG, floats({-turn * float(M_PI) / 180, 0, 0, 1})) +
                               track(LIB3DS_SCL_TRACK_TAG, vector(scale)));
    }
};

inline QByteArray material(const QByteArray& name, std::initializer_list<quint8> diffuse,
                           const QByteArray& more = {}) {
    const QByteArray black = chunk(LIB3DS_COLOR_24, numbers<quint8>({0, 0, 0}));
    return chunk(LIB3DS_MAT_ENTRY, chunk(LIB3DS_MAT_NAME, text(name)) + chunk(LIB3DS_MAT_AMBIENT, black) +
                                       chunk(LIB3DS_MAT_DIFFUSE, chunk(LIB3DS_COLOR_24, numbers(diffuse))) +
                                       more);
}

inline QByteArray diffuseMap(const QByteArray& image, const QByteArray& more = {}) {
    return chunk(LIB3DS_MAT_TEXMAP, chunk(LIB3DS_MAT_MAPNAME, text(image)) + more);
}

} // namespace Brenlix::TESTS::FILES_3DS
