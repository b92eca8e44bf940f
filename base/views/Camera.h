#pragma once

#include "base/math/Vector2.h"
#include "base/math/Vector3.h"
#include "globals/options/FilterEvent.h"

#include <QByteArray>
#include <QImage>
#include <QString>
#include <QVector>

namespace Brenlix::BASE {

class Filter;

/// A stored view of the scene: where the camera stands and how it projects, the last image taken from
/// it, and the chain of image filters for the next one.
///
/// Copies share their filters. A camera deletes a filter only when told to remove it by its type, or all
/// of them; whoever ends a camera decides what becomes of the rest.
class Camera {
public:
    Camera() = default;
    explicit Camera(const QByteArray& id) : m_id(id) {}

    const QByteArray& getId() const { return m_id; }
    void setId(const QByteArray& id) { m_id = id; }
    bool isValid() const { return !m_id.isEmpty(); }

    const QString& getName() const { return m_name; }
    void setName(const QString& name) { m_name = name; }
    const QString& getDescription() const { return m_description; }
    void setDescription(const QString& description) { m_description = description; }

    const Vector3& getPositon() const { return m_position; }
    void setPositon(const Vector3& position) { m_position = position; }
    const Vector3& getDirection() const { return m_direction; }
    void setDirection(const Vector3& direction) { m_direction = direction; }
    const Vector3& getUp() const { return m_up; }
    void setUp(const Vector3& up) { m_up = up; }

    bool isOrthographic() const { return m_isOrthographic; }
    void setOrthographic(const bool& isOrthographic) { m_isOrthographic = isOrthographic; }
    const Vector2& getOrthographicSize() const { return m_orthographicSize; } ///< width and height
    void setOrthographicSize(const Vector2& size) { m_orthographicSize = size; }
    const double& getFieldOfView() const { return m_fieldOfView; } ///< vertical, in degrees
    void setFieldOfView(const double& degrees) { m_fieldOfView = degrees; }
    const double& getAspectRatio() const { return m_aspectRatio; } ///< width divided by height
    void setAspectRatio(const double& ratio) { m_aspectRatio = ratio; }

    const QImage& getLastImage() const { return m_lastImage; }
    void setLastImage(const QImage& image) { m_lastImage = image; }
    bool hasImage() const { return !m_lastImage.isNull(); }

    /// In the order in which they are applied to the image. The operations below answer false when they
    /// can't do what is asked: a null filter, or a position or filter that the chain doesn't have.
    const QVector<Filter*>& getAllFilter() const { return m_filters; }

    bool addFilterBack(Filter* filter);
    bool addFilterFront(Filter* filter);
    bool addFilterBefore(Filter* filter, const int& position);
    bool addFilterAfter(Filter* filter, const int& position);

    bool moveFilterToFront(Filter* filter);
    bool moveFilterToBack(Filter* filter);
    bool moveBefore(Filter* filter, Filter* target);
    bool moveAfter(Filter* filter, Filter* target);

    bool removeFilter(const int& position); ///< the filter then belongs to the caller
    bool removeFirstFilter(const E_FilterType& type);
    bool removeLastFilter(const E_FilterType& type);
    bool removeAllFilter(const E_FilterType& type);
    void removeAllFilter();

private:
    bool hasPosition(int position) const { return position >= 0 && position < m_filters.size(); }
    bool insert(Filter* filter, int position);
    bool moveNextTo(Filter* filter, Filter* target, int offset);
    bool destroy(Filter* filter);

    QByteArray m_id;
    QString m_name;
    QString m_description;
    Vector3 m_position;
    Vector3 m_direction{1, 0, 0};
    Vector3 m_up{0, 1, 0};
    Vector2 m_orthographicSize{500, 500};
    double m_aspectRatio = 0.75;
    bool m_isOrthographic = false;
    double m_fieldOfView = 45.0;
    QImage m_lastImage;
    QVector<Filter*> m_filters;
};

} // namespace Brenlix::BASE
