#include "renderhost/TextureCodec.h"

#include "renderhost/decodeImage.h"

#include <Ogre.h>

namespace Brenlix::RENDERHOST {

TextureCodec::TextureCodec(const char* suffix) : m_suffix(suffix) {
    registerCodec(this);
}

TextureCodec::~TextureCodec() {
    unregisterCodec(this);
}

void TextureCodec::decode(const Ogre::DataStreamPtr& input, const Ogre::Any& output) const {
    const std::string file = input->getAsString();
    QImage image = decodeImage(QByteArray::fromRawData(file.data(), int(file.size())));
    if (image.isNull())
        OGRE_EXCEPT(Ogre::Exception::ERR_INVALIDPARAMS,
                    "The image is damaged, too large or of another format.", "TextureCodec::decode");
    const bool hasAlpha = image.hasAlphaChannel();
    image = image.convertToFormat(hasAlpha ? QImage::Format_ARGB32 : QImage::Format_RGB32);
    auto* const texture = Ogre::any_cast<Ogre::Image*>(output);
    texture->create(hasAlpha ? Ogre::PF_A8R8G8B8 : Ogre::PF_X8R8G8B8, Ogre::uint32(image.width()),
                    Ogre::uint32(image.height()));
    std::copy_n(image.constBits(), image.sizeInBytes(), texture->getData());
}

} // namespace Brenlix::RENDERHOST
