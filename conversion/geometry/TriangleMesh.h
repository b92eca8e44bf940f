#pragma once

#include "conversion/geometry/SmallSet.h"

#include <array>
#include <map>
#include <set>

namespace Brenlix::CONVERSION {

/// Which vertices, edges and triangles of a mesh meet. It knows indices only, no coordinates.
///
/// Vertices and edges come and go with their triangles. A triangle has three different indices, and is never
/// inserted together with its reverse. Through the hooks, a subclass can attach a pointer to each of them.
/// Components are joined by edges: a common vertex is not enough.
class TriangleMesh {
public:
    /// Without a direction: the smaller index comes first.
    struct Edge {
        Edge(int a, int b) : v{std::min(a, b), std::max(a, b)} {}
        int operator[](int end) const { return v[end]; }
        bool operator<(const Edge& other) const;
        bool operator==(const Edge& other) const { return v == other.v; }
        bool operator!=(const Edge& other) const { return v != other.v; }

        std::array<int, 2> v;
    };

    /// Rotated so that the smallest index comes first. Its reverse is equal to it, but another key.
    struct Triangle {
        Triangle(int a, int b, int c);
        int operator[](int corner) const { return v[corner]; }
        bool operator<(const Triangle& other) const;
        bool operator==(const Triangle& other) const;
        bool operator!=(const Triangle& other) const { return !(*this == other); }

        std::array<int, 3> v;
    };

    struct VertexAttribute {
        void* data = nullptr;
        SmallSet<Edge> edges;
        SmallSet<Triangle> triangles;
    };
    struct EdgeAttribute {
        void* data = nullptr;
        SmallSet<Triangle> triangles;
    };
    struct TriangleAttribute {
        void* data = nullptr;
    };

    virtual ~TriangleMesh() = default; ///< calls no hook

    /// An empty mesh, for components. Like all meshes that are handed out, it belongs to the caller.
    virtual TriangleMesh* Create() const { return new TriangleMesh; }

    // Called for the vertices, then the edges, then the triangle, whenever one is inserted or removed. The
    // flag tells whether the element has been created, or is about to be destroyed.
    virtual void OnVertexInsert(int, bool, void*&) {}
    virtual void OnVertexRemove(int, bool, void*) {}
    virtual void OnEdgeInsert(const Edge&, bool, void*&) {}
    virtual void OnEdgeRemove(const Edge&, bool, void*) {}
    virtual void OnTriangleInsert(const Triangle&, bool, void*&) {}
    virtual void OnTriangleRemove(const Triangle&, bool, void*) {}

    virtual void InsertTriangle(const Triangle& t) { InsertTriangle(t[0], t[1], t[2]); }
    virtual void InsertTriangle(int i0, int i1, int i2);
    virtual void RemoveTriangle(const Triangle& t) { RemoveTriangle(t[0], t[1], t[2]); }
    virtual void RemoveTriangle(int i0, int i1, int i2); ///< only in the orientation that it is stored in
    virtual void RemoveAllTriangles();

    const std::map<int, VertexAttribute>& GetVertexMap() const { return m_vertices; }
    const std::map<Edge, EdgeAttribute>& GetEdgeMap() const { return m_edges; }
    const std::map<Triangle, TriangleAttribute>& GetTriangleMap() const { return m_triangles; }
    int GetVertexQuantity() const { return static_cast<int>(m_vertices.size()); }
    int GetEdgeQuantity() const { return static_cast<int>(m_edges.size()); }
    int GetTriangleQuantity() const { return static_cast<int>(m_triangles.size()); }

    // Null for what is not there. Sets are good until the mesh changes.
    void* GetData(int vertex) const;
    void* GetData(const Edge& edge) const;
    void* GetData(const Triangle& triangle) const;
    void* GetData(int a, int b) const { return GetData(Edge(a, b)); }
    void* GetData(int a, int b, int c) const { return GetData(Triangle(a, b, c)); }
    const SmallSet<Edge>* GetEdges(int vertex) const;
    const SmallSet<Triangle>* GetTriangles(int vertex) const;
    const SmallSet<Triangle>* GetTriangles(int a, int b) const;

    void GetVertices(std::set<int>& vertices) const;
    void GetEdges(std::set<Edge>& edges) const;
    void GetTriangles(std::set<Triangle>& triangles) const;

    /// `indices` becomes a new array, which the caller deletes, of the triangles component by component.
    /// `starts` tells where each begins in it, and where the last one ends. Null and none for an empty mesh.
    void GetComponents(std::vector<int>& starts, int*& indices) const;
    void GetComponents(std::vector<TriangleMesh*>& meshes) const; ///< appends them

    /// Also turns the triangles of this mesh like the first one of their component, as far as that can be
    /// done. False, and no change, when it is not manifold.
    bool GetConsistentComponents(std::vector<TriangleMesh*>& meshes);

    /// Moves the first component into `indices`, which has room for all triangles; `count` is in indices.
    void RemoveComponent(int& count, int* indices);

    TriangleMesh* GetReversedOrderMesh() const; ///< without the attached pointers

    bool IsManifold() const; ///< no edge has more than two triangles
    bool IsClosed() const;   ///< every edge has two
    bool IsConnected() const;

    /// The averages of an empty mesh are not numbers.
    void GetStatistics(int& vertexCount, int& edgeCount, int& triangleCount, float& averageEdgesPerVertex,
                       float& averageTrianglesPerVertex, float& averageTrianglesPerEdge,
                       int& maxEdgesPerVertex, int& maxTrianglesPerVertex, int& maxTrianglesPerEdge) const;

    void Print(const char* fileName) const;

private:
    using Component = std::vector<Triangle>; ///< in the order of a walk through it

    /// `reach(neighbour, a, b)` is told of each triangle when it is first met, across the edge a to b of
    /// another one, and answers the triangle to go on with.
    template<typename Reach>
    std::vector<Component> walk(Reach reach) const;
    std::vector<Component> components() const;
    void appendMeshes(const std::vector<Component>& components, std::vector<TriangleMesh*>& meshes) const;

    std::map<int, VertexAttribute> m_vertices;
    std::map<Edge, EdgeAttribute> m_edges;
    std::map<Triangle, TriangleAttribute> m_triangles;
};

} // namespace Brenlix::CONVERSION
