#pragma once

#include "globals/SmartPtr.h"

#include <QMap>
#include <QSet>
#include <QString>
#include <map>
#include <memory>
#include <string>
#include <vector>

class QMessageBox;

namespace Brenlix::BASE {
class Geometry;
class Material;
class Matrix4x4;
class Node;
} // namespace Brenlix::BASE
namespace Brenlix::MODEL {
class Floorplan;
}

namespace Brenlix::CONVERSION {

class ObjText;
class StagedFiles;

/// Exports a floor plan as OBJ and MTL files with copies of its textures. One writer serves one export, on
/// the thread of the user interface.
///
/// Each floor, inner wall face and object is a part, in world coordinates; ceilings and outer faces are left
/// out. Presets tell whether each part has files of its own, and whether textures keep their folders. An
/// earlier export in the target folder is replaced as a whole if the user agrees. An export that fails leaves
/// the folder as it was.
class ObjWriter {
public:
    /// Without `askForDirectory` the files go to the program's own folder. `reverseFaces` keeps the winding
    /// of the triangles: without it they are turned. The flips negate texture coordinates.
    ObjWriter(SmartPtr<MODEL::Floorplan> floorplan, bool askForDirectory, bool reverseFaces, bool flipU,
              bool flipV);
    ~ObjWriter();
    ObjWriter(const ObjWriter&) = delete;
    ObjWriter& operator=(const ObjWriter&) = delete;

    /// Shows its progress, and the result in a message box. Without a floor plan or a folder it shows
    /// nothing.
    bool write();

private:
    using Parts = std::map<std::string, BASE::Node*>; ///< by object id
    using Geometries = std::vector<SmartPtr<BASE::Geometry>>;
    using GeometryMaterials = std::vector<std::pair<SmartPtr<BASE::Geometry>, SmartPtr<BASE::Material>>>;

    /// The numbers of the next "v", "vt" and "vn" lines.
    struct Bases {
        size_t position = 1, texCoord = 1, normal = 1;
    };

    bool writeFiles();
    bool writeParts(const Parts& parts);
    bool beginFiles(const std::string& objName, const std::string& mtlName);
    static Geometries getGeometries(const BASE::Node& part);
    /// The material of the lowest layer, or plain white.
    static GeometryMaterials generateGeometryMaterialMap(const Geometries& geometries);

    bool writeMaterials(const std::string& partId, const Geometries& geometries);
    void writeMaterial(const BASE::Geometry& geometry, const BASE::Material& material, ObjText& text);

    bool writeGeometries(const Geometries& geometries, BASE::Node& part, const std::string& partId);
    void writeVertices(BASE::Geometry& geometry, const BASE::Matrix4x4& world, ObjText& text) const;
    void writeFaces(BASE::Geometry& geometry, ObjText& text);

    /// The name of the texture's copy, relative to the target folder; notes it for `copyTextures`.
    QString setUpTextureName(const QString& source);
    bool copyTextures();

    void showProgress(const QString& words, const QString& item);

    SmartPtr<MODEL::Floorplan> m_floorplan;
    QString m_directory; ///< empty while there is nothing to do
    const bool m_reverseFaces, m_flipU, m_flipV;
    const bool m_useTextureFolders, m_writeSingleFile;

    std::unique_ptr<StagedFiles> m_files; ///< during `write`
    QString m_objFile, m_mtlFile;         ///< those being written
    Bases m_bases;
    QMap<QString, QString> m_textures; ///< the copy's name for each source
    QSet<QString> m_textureNames;      ///< the names of the copies
    int m_numMissing = 0;              ///< of them, because there is no image

    std::unique_ptr<QMessageBox> m_progressWindow;
    size_t m_progressCount = 0, m_progressMaximum = 0;
};

} // namespace Brenlix::CONVERSION
