#pragma once

#include "workbench/projectfile/converters/ModelConverterBase.h"

namespace Brenlix::WORKBENCH {

/// Gives materials to the caps, the outer faces and the reveals. Also repairs what version 1.3.0 got wrong:
/// outer faces without their holes, and caps that lie on their sides.
class ModelConverter_1_3_To_1_3_1 : public ModelConverterBase {
public:
    ModelConverter_1_3_To_1_3_1() : ModelConverterBase("1.3.0", "1.3.1") {}

protected:
    bool convert() override;

private:
    // Where one of these fails, the wall only looks plainer.
    static bool applyCapMaterials(const MODEL::Wall& wall);
    static bool applyOuterPlaneMaterial(const MODEL::Wall& wall);
    static bool applyFillPlaneMaterials(const MODEL::Wall& wall);

    static bool rebuildOuterPlaneHoles(const MODEL::Wall& wall);
    static bool repairCapRotations(const MODEL::Wall& wall);
};

} // namespace Brenlix::WORKBENCH
