#pragma once

#include "tools/catalog/Line.h"
#include "tools/catalog/Mesh.h"

#include <QImage>
#include <map>

namespace Brenlix::CATALOG {

/// What a part of a model is made of.
struct Look {
    explicit Look(const Line& line);

    QString name;
    Colour colour; ///< white when there is a texture
    float gloss;
    float opacity;
    bool mirror;
    QImage texture; ///< may be null
    float size;     ///< of the texture, in millimetres

    QString textureFile() const { return name + ".jpg"; }
};

using Looks = std::map<QString, Look>;

/// A piece of furniture: one mesh for each look.
class Model {
public:
    struct Part {
        const Look* look;
        Mesh mesh; ///< its texels count whole textures
    };

    Model(const std::vector<Line>& shapes, const Looks& looks);

    const std::vector<Part>& parts() const { return m_parts; }
    QVector3D min() const { return m_min; }
    QVector3D max() const { return m_max; }
    size_t triangleCount() const;

    /// The content of a 3DS file, in centimetres.
    QByteArray to3ds() const;

private:
    std::vector<Part> m_parts;
    QVector3D m_min, m_max;
};

} // namespace Brenlix::CATALOG
