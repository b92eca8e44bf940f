#pragma once

#include "conversion/Converter.h"

namespace Brenlix::CONVERSION {

/// Reads 3DS files, plain or in a data file. Their numbers are centimetres and their z axis points up.
///
/// Textures are named by their bare file names.
class Converter3ds : public Converter {
public:
    E_CONVERTERTYPE GetType() const override { return E_CT_3DS; }

protected:
    bool read(DataFileReader& file, ModelBuilder& builder, bool withImages) override;
};

} // namespace Brenlix::CONVERSION
