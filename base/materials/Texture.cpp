#include "base/materials/Texture.h"

#include <QObject>

namespace Brenlix::BASE {

const ClassRecord Texture::ms_kRTTI("Texture", &BaseObject::ms_kRTTI);

Texture::Texture() {
    registerAs(QObject::tr("Textur"));
}

Texture::Texture(const std::string& fileName, const E_TexturePurpose& purpose, E_TextureType type,
                 E_TextureRepeatMode repeatMode, E_TextureFilterMode filterMode, int mipMapLevel)
    : Texture() {
    m_fileName = fileName;
    m_purpose = purpose;
    m_type = type;
    m_uRepeatMode = m_vRepeatMode = repeatMode;
    m_filterMode = filterMode;
    m_mipMapLevel = mipMapLevel;
}

} // namespace Brenlix::BASE
