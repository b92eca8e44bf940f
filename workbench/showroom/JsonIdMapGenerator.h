#pragma once

#include "base/views/CameraCubeMap.h"
#include "base/views/VrItem.h"
#include "globals/SmartPtr.h"
#include "workbench/showroom/CentroidIdRegionCenterRunner.h"

#include <QImage>
#include <QString>
#include <QVector>
#include <map>

namespace Brenlix::WORKBENCH {

struct CubeCamera;
class WorkSpace;

/// Makes the map by which the web page of a 360-degree view knows which article of the catalog a visitor
/// points at: for each index colour in sight, the object or material, its direction and its distance.
///
/// Made for one view, while the scene and the camera are still as they were for its images.
class JsonIdMapGenerator {
public:
    /// Both lists show the faces of one cube map, in the order of `E_CubeSide`. Without index images all
    /// articles count as seen; with other than six of one size, the map has no centroids.
    JsonIdMapGenerator(SmartPtr<WorkSpace> workspace, const QVector<QImage>& colorImages,
                       const QVector<QImage>& indexImages, const CubeCamera& camera);
    /// Taken at the navigation's camera, or else in the middle of the room.
    JsonIdMapGenerator(SmartPtr<WorkSpace> workspace, const QVector<QImage>& colorImages,
                       const QVector<QImage>& indexImages, bool useNavigation);
    ~JsonIdMapGenerator();

    QString getBaseObjectIDMap(); ///< one statement of JavaScript

    /// After the map has been made, with the marks on the objects that the presets ask for.
    QVector<QImage> getColorImages() const { return m_colorImages; }

private:
    bool showsWholeCube() const; ///< six index images of one size

    /// What colours are in sight, other than the background. Their directions tell something only when the
    /// whole cube is shown.
    CentroidIdRegionCenterRunner::Centroids scanIndexImages() const;
    void generateColorIndexItemMap();
    BASE::VrItem fillVrItem(const std::string& objectId, BASE::E_CatalogType type,
                            unsigned int catalogId) const;
    QString convertObjectIDMapToJSONObjectString() const;

    void paintMarks();
    void paintPoint(const BASE::Vector2& angles, Qt::GlobalColor color);
    void paintBox(const std::vector<BASE::Vector2>& cornerAngles);
    BASE::Vector2 calculateUV(const BASE::Vector2& angles, E_CubeSide* side) const;
    QImage* colorImageOf(E_CubeSide side); ///< null when there is none

    SmartPtr<WorkSpace> m_workspace;
    QVector<QImage> m_colorImages;
    QVector<QImage> m_indexImages; ///< without the null ones
    BASE::CameraCubeMap m_cube;
    std::map<unsigned int, BASE::VrItem> m_items; ///< by packed colour: so by red, then green, then blue
};

} // namespace Brenlix::WORKBENCH
