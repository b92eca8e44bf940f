#include "conversion/Reader3D.h"

#include "conversion/Converter3ds.h"
#include "conversion/ConverterKml.h"
#include "globals/files/DataFileReader.h"
#include "globals/files/PassPhrase.h"
#include "globals/logging/Log.h"
#include "globals/logging/logging.h"
#include "model/Object.h"

#include <QScopeGuard>

namespace Brenlix::CONVERSION {

Reader3D::Reader3D(SmartPtr<MODEL::Object>) {}

Reader3D::Reader3D(const std::string& fileName, SmartPtr<MODEL::Object> target) {
    load3DFile(fileName, target);
}

Reader3D::Reader3D(const char* fileName, SmartPtr<MODEL::Object> target) {
    load3DFile(fileName, target);
}

Reader3D::~Reader3D() = default;

SmartPtr<MODEL::Object> Reader3D::load3DFile(const std::string& fileName, SmartPtr<MODEL::Object> target) {
    return load3DFile(fileName.c_str(), target);
}

SmartPtr<MODEL::Object> Reader3D::load3DFile(const char* fileName, SmartPtr<MODEL::Object> target) {
    return load3DFile(QFileInfo(QFile::decodeName(fileName)), target);
}

SmartPtr<MODEL::Object> Reader3D::load3DFile(const QFileInfo& file, SmartPtr<MODEL::Object> target) {
    setFileInfo(file);
    if (!m_object) m_object = target ? target : new MODEL::Object;
    return convert() ? m_object : nullptr;
}

bool Reader3D::getExtents(SmartPtr<BASE::BoundingBox3>& box, const std::string& fileName) {
    setFileInfo(QFileInfo(QFile::decodeName(fileName.c_str())));
    if (!m_file.exists() || !prepareConverter()) return false;
    BASE::Vector3 min, max;
    if (m_converter->GetExtents(min[0], max[0], min[1], max[1], min[2], max[2]) != Converter::SUCCESS)
        return false;
    if (box)
        box->setAABoundings(min, max);
    else
        box = new BASE::BoundingBox3(min, max);
    return true;
}

SmartPtr<MODEL::Object> Reader3D::getObject() const {
    return m_object;
}

bool Reader3D::wasGeometryRestored() const {
    return m_converter && m_converter->wasGeometryRestored();
}

void Reader3D::setFileInfo(const QFileInfo& file) {
    m_file = QFileInfo(file.absoluteFilePath());
    m_directory.setPath(m_file.absolutePath());
}

bool Reader3D::convert() {
    if (!m_file.exists()) {
        logError("Could not convert object because geometry file does not exist.");
        return false;
    }

    // Never the active log: that is one for all threads.
    Log log(Log::MODEL_FILE_PREFIX + m_file.baseName().toStdString(), false);
    const auto close = qScopeGuard([this] {
        if (m_converter) m_converter->setConversionLog(nullptr);
        closeHandle();
    });
    const auto fail = [&log](const char* message) {
        log.logErrorMessage(message, __FILE__, __LINE__);
        return false;
    };

    if (!prepareConverter())
        return fail("Could not convert object because geometry file has unsupported format.");
    m_converter->setConversionLog(&log);
    return m_converter->Convert(m_object) == Converter::SUCCESS ||
           fail("An error occured while the conversion of an object.");
}

bool Reader3D::prepareConverter() {
    const QString suffix = m_file.suffix().toLower();
    if (suffix == "3ds" || suffix == "vbx") {
        if (!m_converter || m_converter->GetType() != E_CT_3DS)
            m_converter = std::make_unique<Converter3ds>();
    } else if (suffix == "kmz") {
        if (!m_converter || m_converter->GetType() != E_CT_KML)
            m_converter = std::make_unique<ConverterKml>();
    } else {
        return false;
    }

    m_converter->SetScale(m_scale.x(), m_scale.y(), m_scale.z());
    const QDir& textures = m_textureDirectory.path().isEmpty() ? m_directory : m_textureDirectory;
    m_converter->SetTextureDirectories(textures.absolutePath());
    m_converter->SetShadowMesh(m_shadowMesh);
    const QString phrase = suffix == "vbx" ? passPhrase(PassPhrase::MODEL_FILES) : QString();
    m_converter->SetInputFileHandle(new DataFileReader(m_file.filePath(), phrase));
    return true;
}

} // namespace Brenlix::CONVERSION
