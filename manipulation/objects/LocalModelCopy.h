#pragma once

#include <QFileInfo>
#include <QString>

namespace Brenlix::BASE {
class Geometry;
class Texture;
} // namespace Brenlix::BASE

namespace Brenlix::MANIPULATION {

/// A 3DS or KMZ file of the user, copied to where saved projects look for their models. It takes a free name
/// there, or that of its twin. A new copy is removed again unless it is kept.
class LocalModelCopy {
public:
    static bool isModelFile(const QString& path); ///< by its suffix

    explicit LocalModelCopy(const QString& source);
    ~LocalModelCopy();
    LocalModelCopy(const LocalModelCopy&) = delete;
    LocalModelCopy& operator=(const LocalModelCopy&) = delete;

    const QString& path() const { return m_path; } ///< empty when it could not be copied

    /// Once the copy has been read into that geometry: fetches the images that lie beside the source.
    void keep(const BASE::Geometry& geometry);

private:
    void copyImages(const BASE::Geometry& geometry) const;
    void copyImage(const BASE::Texture& texture) const;

    const QFileInfo m_source;
    const bool m_isKmz;
    QString m_path;
    bool m_isOnTrial = false;
};

} // namespace Brenlix::MANIPULATION
