#pragma once

#include "workbench/projectfile/converters/ModelConverterBase.h"

namespace Brenlix::WORKBENCH {

/// The last step: the lamps, and the ambient light of the active workspace, get the preset attenuations.
class ModelConverter_1_4_To_1_4_3 : public ModelConverterBase {
public:
    ModelConverter_1_4_To_1_4_3();

protected:
    bool convert() override;
};

} // namespace Brenlix::WORKBENCH
