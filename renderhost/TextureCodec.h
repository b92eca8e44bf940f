#pragma once

#include <OgreImageCodec.h>

namespace Brenlix::RENDERHOST {

/// Decodes textures for OGRE. Its own decoders crash or hang on damaged files, and believe the suffix.
class TextureCodec : public Ogre::ImageCodec {
public:
    /// Of all textures that a model may have.
    static constexpr const char* SUFFIXES[] = {"bmp", "gif", "jfif", "jpe", "jpeg",
                                               "jpg", "png", "tga",  "tif", "tiff"};

    explicit TextureCodec(const char* suffix);
    ~TextureCodec() override;

    Ogre::String getType() const override { return m_suffix; }
    Ogre::String magicNumberToFileExt(const char*, size_t) const override { return {}; }
    using ImageCodec::decode;
    void decode(const Ogre::DataStreamPtr& input, const Ogre::Any& output) const override;

private:
    const Ogre::String m_suffix;
};

} // namespace Brenlix::RENDERHOST
