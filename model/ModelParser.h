#pragma once

#include "globals/SmartPtr.h"

#include <set>
#include <vector>

namespace Brenlix::MODEL {

class Floorplan;
class Object;
class Plane;

/// Collects every surface and every placed object that can be reached from given floor plans, planes and
/// objects.
///
/// A wall that no room lists is left out, and so are extrusions, texture areas and action points. The walker
/// keeps alive what it has seen.
class ModelParser {
public:
    template<typename T>
    using Set = std::set<SmartPtr<T>, Compare<T>>;

    ModelParser();
    explicit ModelParser(const SmartPtr<Floorplan>& floorplan);
    explicit ModelParser(const SmartPtr<Object>& object);
    explicit ModelParser(const SmartPtr<Plane>& plane);
    explicit ModelParser(const std::vector<SmartPtr<Floorplan>>& floorplans);
    explicit ModelParser(const std::vector<SmartPtr<Object>>& objects);
    explicit ModelParser(const std::vector<SmartPtr<Plane>>& planes);
    ModelParser(const ModelParser& other);
    ModelParser& operator=(const ModelParser& other);
    ~ModelParser();

    void addToParse(const SmartPtr<Floorplan>& floorplan);
    void addToParse(const SmartPtr<Object>& object);
    void addToParse(const SmartPtr<Plane>& plane);

    const ModelParser& parse(); ///< walks anew and answers itself

    const Set<Object>& getFoundObjects() const { return m_foundObjects; }
    const Set<Plane>& getFoundPlanes() const { return m_foundPlanes; }

protected:
    void clearResults();
    void parseFloorplans();
    void parsePlanes();
    void parseObjects();
    void parseFloorplan(const SmartPtr<Floorplan>& floorplan);
    void parsePlane(const SmartPtr<Plane>& plane);
    void parseObject(const SmartPtr<Object>& object);

private:
    Set<Floorplan> m_floorplans; ///< where the walk starts; it adds planes and objects on its way
    Set<Object> m_objects;
    Set<Plane> m_planes;
    Set<Object> m_foundObjects;
    Set<Plane> m_foundPlanes;
};

} // namespace Brenlix::MODEL
