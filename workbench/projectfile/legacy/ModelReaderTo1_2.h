#pragma once

#include "workbench/projectfile/legacy/ModelReaderTo1_3_1.h"

namespace Brenlix::WORKBENCH {

/// Reads the projects of the versions before 1.3, and leaves the building as they had it: meshes and objects
/// in world coordinates, doors and windows on the inner faces, and strips that list the openings beside them.
class ModelReaderTo1_2 : public ModelReaderTo1_3_1 {
public:
    explicit ModelReaderTo1_2(const ModelReaderBase& headerReader);

    // ModelReaderTo1_2.cpp
    SmartPtr<BASE::Light> readLight(const QDomElement& element) override;
    SmartPtr<MODEL::EndStrip> readEndStrip(const QDomElement& element); ///< it gets no parent

    // ModelReaderTo1_2_Openings.cpp
    SmartPtr<MODEL::Breakthrough> readBreakthrough(const QDomElement& element) override; ///< without a parent

    // ModelReaderTo1_2_Geometry.cpp
    static BASE::Vertex readVertex(const QDomElement& element); ///< a plain one at the origin for a bad one
    static std::vector<BASE::Triangle> readFace(const QDomElement& element, bool& ok);
    SmartPtr<BASE::Texture> readTexture(const QDomElement& element) override; ///< its file name in upper case

protected:
    bool finishWall(const QDomElement& element, const SmartPtr<MODEL::Wall>& wall) override;
    std::vector<SmartPtr<MODEL::EndStrip>> getGroundStrips(const MODEL::Room&) override;
    void readStructureObjects(const QDomElement&, const SmartPtr<MODEL::RoomStructure>&) override {}
    void readPlaneContent(const QDomElement& element, const SmartPtr<MODEL::Plane>& plane) override;
    Parent findOpeningObjectParent(const QDomElement& element, const char*) override;
    bool readMesh(const QDomElement& element, BASE::Geometry& geometry) override;
    void readInlineMaterial(const QDomElement& element, const SmartPtr<BASE::Material>& material) override;
    void readCameraOptions(const QDomElement&, NAVIGATION::AdjustmentSettings&) override {}

private:
    void readWallStrips(const QDomElement& element, MODEL::Plane* innerFace);
    void readPlaneOpenings(const QDomElement& element, const MODEL::Plane& plane);
    void listOpeningsBeside(const QDomElement& element, MODEL::EndStrip& strip) const;
    bool readReveals(const QDomElement& element, const SmartPtr<MODEL::Breakthrough>& opening);

    std::vector<SmartPtr<MODEL::EndStrip>> m_collectedEndStrips; ///< of the walls, until a room takes them
};

} // namespace Brenlix::WORKBENCH
