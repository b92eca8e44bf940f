#pragma once

#include "workbench/projectfile/legacy/ModelReaderTo1_4_2.h"

namespace Brenlix::WORKBENCH {

/// Reads the projects of the versions 1.3.x. Their ceiling is one plane, and their cameras have neither a
/// field of view nor a size.
class ModelReaderTo1_3_1 : public ModelReaderTo1_4_2 {
public:
    explicit ModelReaderTo1_3_1(const ModelReaderBase& headerReader);

protected:
    void readCameraOptions(const QDomElement& element, NAVIGATION::AdjustmentSettings& settings) override;

    void forgetPlaneTypes(MODEL::E_PlaneType first, MODEL::E_PlaneType last);
};

} // namespace Brenlix::WORKBENCH
