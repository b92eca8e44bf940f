#pragma once

#include "model/ActionPoint.h"
#include "model/Children.h"

namespace Brenlix::MODEL {

/// An action point at an offset from another one.
class ReferenceActionPoint : public ActionPoint {
    BRENLIX_OBJECT
    BRENLIX_REFERENCE(ActionPoint, ActionPoint)

public:
    ReferenceActionPoint();

    BASE::Vector3 getOffset() const { return m_offset; }
    void setOffset(BASE::Vector3 offset) { m_offset = offset; }

    BASE::Vector3 getPosition() const override; ///< the offset alone when there is no other point
    void clear() override;

private:
    BASE::Vector3 m_offset;
};

} // namespace Brenlix::MODEL
