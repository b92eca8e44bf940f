#pragma once

namespace Brenlix::BASE {

/// Collects points, for instance the directions of an object's pixels in a panorama, to get their mean.
class CentroidSphereVector {
public:
    void addCoord(const double& x, const double& y, const double& z) {
        m_x += x;
        m_y += y;
        m_z += z;
        ++m_count;
    }
    const CentroidSphereVector& operator+=(const CentroidSphereVector& other) {
        m_x += other.m_x;
        m_y += other.m_y;
        m_z += other.m_z;
        m_count += other.m_count;
        return *this;
    }

    bool hasPixel() const { return m_count > 0; }

    /// 0 before the first point.
    double getCentroidX() const { return mean(m_x); }
    double getCentroidY() const { return mean(m_y); }
    double getCentroidZ() const { return mean(m_z); }

private:
    double mean(double sum) const { return hasPixel() ? sum / m_count : 0; }

    double m_x = 0, m_y = 0, m_z = 0;
    unsigned int m_count = 0;
};

} // namespace Brenlix::BASE
