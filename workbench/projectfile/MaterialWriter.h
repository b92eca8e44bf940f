#pragma once

#include "base/materials/Material.h"
#include "workbench/projectfile/BaseXMLWriter.h"

namespace Brenlix::WORKBENCH {

/// Writes materials as `MaterialReader` reads them: as documents and files of their own, and for the writer
/// of projects.
class MaterialWriter : public BaseXMLWriter {
public:
    /// Whether one can take the place of the other without a change to the project.
    static bool writesAlike(const BASE::Material& first, const BASE::Material& second);

    /// With all its properties, wherever the material came from.
    static QByteArray toDocument(const BASE::Material& material);

    /// The content of a material file (".vyc"), for `PassPhrase::MATERIAL_FILES`; empty on failure.
    static QByteArray toFileContent(const BASE::Material& material, const QString& passPhrase);

protected:
    /// A material that came from a material file is only referred to.
    void writeMaterial(const BASE::Material& material);
    /// File name and purpose are given as the texture's reader will make them.
    void writeTexture(const QString& tag, const BASE::Texture& texture, const QString& fileName,
                      BASE::E_TexturePurpose purpose);
    void writeEnumeration(const QString& tag, const EnumNames& names, int value); ///< if it has a name

private:
    void writeSizes(const BASE::Material& material);
    void writeProperties(const BASE::Material& material);
};

} // namespace Brenlix::WORKBENCH
