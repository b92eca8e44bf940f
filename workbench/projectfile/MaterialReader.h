#pragma once

#include "base/materials/Material.h"
#include "workbench/projectfile/BaseXMLReader.h"
#include "workbench/projectfile/MaterialFiles.h"

#include <QByteArray>
#include <QDomDocument>
#include <functional>
#include <memory>

namespace Brenlix::WORKBENCH {

/// Reads one material: from a material file, from its XML text, or from an element of a project.
///
/// Construct it, call `readMaterial`, and take the result from `getMaterial`. With `generateName` the
/// material doesn't take the name that is stored with it.
class MaterialReader : public BaseXMLReader {
public:
    /// Writes to a log of its own; the other two write to the one that is active.
    MaterialReader(const QString& fileName, bool generateName);
    MaterialReader(const QByteArray& data, bool generateName);
    MaterialReader(const QDomElement& element, bool); ///< never generates the name
    ~MaterialReader() override;

    /// Fills `target`, or a new material for null. The flag makes no difference.
    bool readMaterial(const SmartPtr<BASE::Material>& target, bool);

    /// For an element that refers to a file, the file's material and not the target. Null after some
    /// failures.
    SmartPtr<BASE::Material> getMaterial() const { return m_material; }

    // For the project readers, which meet the same vocabulary.

    using TextureReader = std::function<SmartPtr<BASE::Texture>(const QDomElement&)>;

    /// An attribute that is true as "true" or "1", in exactly these letters.
    static bool readSwitch(const QDomElement& element, const QString& attribute);

    /// All of an inline material.
    static void readProperties(const QDomElement& element, BASE::Material& material, bool generateName,
                               const TextureReader& textureReader);
    /// The children of a texture element; the file name in upper case. `log` may be null.
    static void readProperties(const QDomElement& element, BASE::Texture& texture, Log* log);

protected:
    bool readMaterial(const QDomElement& element);
    SmartPtr<BASE::Texture> readTexture(const QDomElement& element); ///< null only for a null element
    bool isFileValid();                                              ///< by its schema; reading never asks

private:
    bool parseData();
    void openLog(const QString& name);
    void placeTextures();

    std::unique_ptr<Log> m_ownLog;
    Log* m_log = nullptr; ///< may stay null
    bool m_generateName = false;
    QString m_fileName;
    QByteArray m_data;
    QDomDocument m_document;
    QDomElement m_element;
    SmartPtr<BASE::Material> m_material;
    MaterialFiles m_files;
};

} // namespace Brenlix::WORKBENCH
