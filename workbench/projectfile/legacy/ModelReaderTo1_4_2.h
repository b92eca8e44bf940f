#pragma once

#include "workbench/projectfile/ModelReaderCur.h"

namespace Brenlix::WORKBENCH {

/// Reads the projects of the versions from 1.4 up to, but without, 1.4.3.3772: today's building in older
/// words. Each older reader derives from the next newer one and says only what differs from it.
class ModelReaderTo1_4_2 : public ModelReaderCur {
public:
    explicit ModelReaderTo1_4_2(const ModelReaderBase& headerReader);

    SplitEntry<MODEL::Plane::S_CoverStripSplit> readCoverStripSplit(const QDomElement& element) override;

protected:
    void readLevelHeight(const QDomElement& element, MODEL::Level& level) override;
    void readAmbientAttenuation(const QDomElement&) override {} ///< the last converter sets it
};

} // namespace Brenlix::WORKBENCH
