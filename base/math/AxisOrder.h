#pragma once

namespace Brenlix {

/// The axes about which the three angles of a rotation turn, first to third. All of them are fixed axes of
/// the frame: they do not turn along.
enum E_AXISORDER : int {
    E_AO_XYX = 1,
    E_AO_XYZ = 2,
    E_AO_XZX = 3,
    E_AO_XZY = 4,
    E_AO_YXY = 5,
    E_AO_YXZ = 6,
    E_AO_YZX = 7,
    E_AO_YZY = 8,
    E_AO_ZXY = 9,
    E_AO_ZXZ = 10,
    E_AO_ZYX = 11,
    E_AO_ZYZ = 12
};

namespace BASE {

/// The axes of an order as indices: 0 is X, 1 is Y, 2 is Z.
struct AxisSequence {
    unsigned int first, second, third;
};

constexpr bool isAxisOrder(E_AXISORDER order) {
    return order >= E_AO_XYX && order <= E_AO_ZYZ;
}

/// For valid orders only.
constexpr AxisSequence getAxisSequence(E_AXISORDER order) {
    constexpr AxisSequence SEQUENCES[] = {
        {0, 1, 0}, {0, 1, 2}, {0, 2, 0}, {0, 2, 1}, {1, 0, 1}, {1, 0, 2},
        {1, 2, 0}, {1, 2, 1}, {2, 0, 1}, {2, 0, 2}, {2, 1, 0}, {2, 1, 2},
    };
    return SEQUENCES[order - E_AO_XYX];
}

} // namespace BASE
} // namespace Brenlix
