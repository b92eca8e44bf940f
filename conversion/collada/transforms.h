#pragma once

#include "base/math/Matrix4x4.h"

namespace Brenlix::CONVERSION {

struct DAE_Asset;
struct DAE_Node;

/// From the node's frame to its parent's: the product of its transforms in the order of the document.
BASE::Matrix4x4 localMatrixOf(const DAE_Node& node);

/// From the unit and the up axis of a document to centimetres with y up.
BASE::Matrix4x4 documentToScene(const DAE_Asset& asset);

} // namespace Brenlix::CONVERSION
