#pragma once

#include "model/ActionPoint.h"

namespace Brenlix::MODEL {

/// An action point that is given by itself.
class FreeActionPoint : public ActionPoint {
    BRENLIX_OBJECT
public:
    FreeActionPoint();

    BASE::Vector3 getPoint() const { return m_point; }
    void setPoint(BASE::Vector3 point) { m_point = point; }

    BASE::Vector3 getPosition() const override { return m_point; }
    void clear() override;

private:
    BASE::Vector3 m_point;
};

} // namespace Brenlix::MODEL
