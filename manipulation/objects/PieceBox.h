#pragma once

#include "model/Object.h"

#include <cmath>

namespace Brenlix::MANIPULATION {

/// Of a piece that stands there: x runs along its width, y up, and z to its front, in centimetres.
inline BASE::Matrix4x4 frameOf(MODEL::Object& piece, const BASE::Pose& pose) {
    return piece.getWorldMatrix(pose) * BASE::Matrix4x4(piece.getScaling()).inverted();
}

/// The ways out of a piece, in its frame.
inline const BASE::Vector3 SIDES[] = {{1, 0, 0}, {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}};

/// The box of a piece in the frame of another one.
struct PieceBox {
    PieceBox(MODEL::Object& piece, const BASE::Pose& pose, const BASE::Matrix4x4& frame) {
        piece.getGeometry()->getTransformedMinMax(frame.inverted() * piece.getWorldMatrix(pose), min, max);
    }

    BASE::Vector3 middle() const { return (min + max) / 2; }
    BASE::Vector3 half() const { return (max - min) / 2; }

    /// Between the two in each direction; below 0 by as much as they share of it.
    BASE::Vector3 gapTo(const PieceBox& other) const {
        const BASE::Vector3 way = middle() - other.middle();
        return BASE::Vector3(std::abs(way.x()), std::abs(way.y()), std::abs(way.z())) - half() - other.half();
    }

    PieceBox moved(const BASE::Vector3& way) const {
        PieceBox box = *this;
        box.min += way;
        box.max += way;
        return box;
    }

    BASE::Vector3 min, max;
};

} // namespace Brenlix::MANIPULATION
