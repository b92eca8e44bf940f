#pragma once

#include "workbench/projectfile/converters/ModelConverterBase.h"

namespace Brenlix::WORKBENCH {

/// Gives the faces below and on top of walls types of their own, and raises the upper level a little.
class ModelConverter_0_To_1_1 : public ModelConverterBase {
public:
    ModelConverter_0_To_1_1() : ModelConverterBase("0", "1.1") {}

    static constexpr double LEVEL_MARGIN = 0.01; ///< that the upper level has in version 1.1, in centimetres

protected:
    bool convert() override;
};

} // namespace Brenlix::WORKBENCH
