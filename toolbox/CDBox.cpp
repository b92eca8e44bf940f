#include "toolbox/CDBox.h"

#include "toolbox/Toolboxhelpers.h"

namespace Brenlix::TOOLBOX {

using BASE::Vector3;

namespace {

/// The corners of each face, counter-clockwise as seen from outside.
constexpr unsigned int FACES[6][4] = {{2, 6, 5, 1}, {4, 5, 6, 7}, {0, 1, 5, 4},
                                      {0, 4, 7, 3}, {0, 3, 2, 1}, {2, 3, 7, 6}};

} // namespace

std::array<CDPlane, 6> CDBox::faces() const {
    std::array<CDPlane, 6> faces;
    for (unsigned int i = 0; i < faces.size(); ++i) {
        CDPlane& face = faces[i];
        for (unsigned int k = 0; k < face.corners.size(); ++k)
            face.corners[k] = corners[FACES[i][k]];
        face.centre = (face.corners[0] + face.corners[2]) * 0.5f;
        face.normal = Toolboxhelpers::createNormal(face.corners[0], face.corners[1], face.corners[3]);
    }
    return faces;
}

Vector3 CDBox::parentPlaneNormal() const {
    return onPlane ? (parentWorldNormalMatrix() * Vector3(0, 1, 0)).normalized() : Vector3();
}

} // namespace Brenlix::TOOLBOX
