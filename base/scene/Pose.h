#pragma once

#include "base/math/Rotation.h"
#include "base/math/Translation.h"

namespace Brenlix::BASE {

class Node;

/// A place that a node has, or could take: on what, where there, and how it is turned. Its size is its own.
struct Pose {
    Node* parent = nullptr;
    Translation translation;
    Rotation rotation;
};

} // namespace Brenlix::BASE
