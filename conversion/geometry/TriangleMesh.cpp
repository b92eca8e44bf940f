#include "conversion/geometry/TriangleMesh.h"

#include <fstream>
#include <tuple>

namespace Brenlix::CONVERSION {

namespace {

using Edge = TriangleMesh::Edge;
using Face = TriangleMesh::Triangle;

template<typename Map>
const typename Map::mapped_type* find(const Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

template<typename Map>
void* dataOf(const Map& map, const typename Map::key_type& key) {
    const auto* const attribute = find(map, key);
    return attribute ? attribute->data : nullptr;
}

template<typename Map>
std::set<typename Map::key_type> keysOf(const Map& map) {
    std::set<typename Map::key_type> keys;
    for (const auto& [key, attribute] : map)
        keys.insert(keys.end(), key);
    return keys;
}

std::array<Edge, 3> edgesOf(int i0, int i1, int i2) {
    return {Edge(i0, i1), Edge(i1, i2), Edge(i2, i0)};
}

bool runsFromTo(const Face& triangle, int a, int b) {
    for (int corner = 0; corner < 3; ++corner)
        if (triangle[corner] == a && triangle[(corner + 1) % 3] == b) return true;
    return false;
}

/// The average and the greatest size of one set of all attributes.
template<typename Map, typename Set>
void measure(const Map& map, Set set, float& average, int& maximum) {
    int sum = maximum = 0;
    for (const auto& [key, attribute] : map) {
        sum += (attribute.*set).GetSize();
        maximum = std::max(maximum, (attribute.*set).GetSize());
    }
    average = static_cast<float>(sum) / static_cast<float>(map.size());
}

std::ostream& operator<<(std::ostream& stream, const Edge& edge) {
    return stream << '<' << edge[0] << ',' << edge[1] << '>';
}

std::ostream& operator<<(std::ostream& stream, const Face& triangle) {
    return stream << '<' << triangle[0] << ',' << triangle[1] << ',' << triangle[2] << '>';
}

template<typename T>
std::ostream& operator<<(std::ostream& stream, const SmallSet<T>& set) {
    for (const T& element : set)
        stream << element << ' ';
    return stream;
}

} // namespace

bool TriangleMesh::Edge::operator<(const Edge& other) const {
    return std::tie(v[1], v[0]) < std::tie(other.v[1], other.v[0]);
}

TriangleMesh::Triangle::Triangle(int a, int b, int c) : v{c, a, b} {
    if (a < b && a < c) v = {a, b, c};
    if (a >= b && b < c) v = {b, c, a};
}

bool TriangleMesh::Triangle::operator<(const Triangle& other) const {
    return std::tie(v[2], v[1], v[0]) < std::tie(other.v[2], other.v[1], other.v[0]);
}

bool TriangleMesh::Triangle::operator==(const Triangle& other) const {
    return v[0] == other.v[0] && Edge(v[1], v[2]) == Edge(other.v[1], other.v[2]);
}

// Changes

void TriangleMesh::InsertTriangle(int i0, int i1, int i2) {
    const Triangle triangle(i0, i1, i2);
    const std::array corners = {i0, i1, i2};
    const std::array edges = edgesOf(i0, i1, i2);
    const bool isNew = m_triangles.try_emplace(triangle).second;
    std::array<bool, 3> isNewVertex{}, isNewEdge{};
    for (int i = 0; i < 3; ++i) {
        isNewVertex[i] = m_vertices.try_emplace(corners[i]).second;
        isNewEdge[i] = m_edges.try_emplace(edges[i]).second;
        m_vertices[corners[i]].triangles.Insert(triangle);
        m_edges[edges[i]].triangles.Insert(triangle);
    }
    for (const Edge& edge : edges)
        for (const int end : edge.v)
            m_vertices[end].edges.Insert(edge);

    for (int i = 0; i < 3; ++i)
        OnVertexInsert(corners[i], isNewVertex[i], m_vertices[corners[i]].data);
    for (int i = 0; i < 3; ++i)
        OnEdgeInsert(edges[i], isNewEdge[i], m_edges[edges[i]].data);
    OnTriangleInsert(triangle, isNew, m_triangles[triangle].data);
}

void TriangleMesh::RemoveTriangle(int i0, int i1, int i2) {
    const Triangle triangle(i0, i1, i2);
    if (m_triangles.count(triangle) == 0) return;
    const std::array edges = edgesOf(i0, i1, i2);
    for (const Edge& edge : edges) {
        SmallSet<Triangle>& users = m_edges[edge].triangles;
        users.Remove(triangle);
        for (const int end : edge.v) {
            m_vertices[end].triangles.Remove(triangle);
            if (users.GetSize() == 0) m_vertices[end].edges.Remove(edge);
        }
    }

    for (const int corner : {i0, i1, i2}) {
        const VertexAttribute& vertex = m_vertices[corner];
        const bool isUnused = vertex.edges.GetSize() == 0 && vertex.triangles.GetSize() == 0;
        OnVertexRemove(corner, isUnused, vertex.data);
        if (isUnused) m_vertices.erase(corner);
    }
    for (const Edge& edge : edges) {
        const bool isUnused = m_edges[edge].triangles.GetSize() == 0;
        OnEdgeRemove(edge, isUnused, m_edges[edge].data);
        if (isUnused) m_edges.erase(edge);
    }
    OnTriangleRemove(triangle, true, m_triangles[triangle].data);
    m_triangles.erase(triangle);
}

void TriangleMesh::RemoveAllTriangles() {
    for (const Triangle& triangle : keysOf(m_triangles))
        RemoveTriangle(triangle[0], triangle[1], triangle[2]);
}

// Look-ups

void* TriangleMesh::GetData(int vertex) const {
    return dataOf(m_vertices, vertex);
}

void* TriangleMesh::GetData(const Edge& edge) const {
    return dataOf(m_edges, edge);
}

void* TriangleMesh::GetData(const Triangle& triangle) const {
    return dataOf(m_triangles, triangle);
}

const SmallSet<Edge>* TriangleMesh::GetEdges(int vertex) const {
    const VertexAttribute* const attribute = find(m_vertices, vertex);
    return attribute ? &attribute->edges : nullptr;
}

const SmallSet<Face>* TriangleMesh::GetTriangles(int vertex) const {
    const VertexAttribute* const attribute = find(m_vertices, vertex);
    return attribute ? &attribute->triangles : nullptr;
}

const SmallSet<Face>* TriangleMesh::GetTriangles(int a, int b) const {
    const EdgeAttribute* const attribute = find(m_edges, Edge(a, b));
    return attribute ? &attribute->triangles : nullptr;
}

void TriangleMesh::GetVertices(std::set<int>& vertices) const {
    vertices = keysOf(m_vertices);
}

void TriangleMesh::GetEdges(std::set<Edge>& edges) const {
    edges = keysOf(m_edges);
}

void TriangleMesh::GetTriangles(std::set<Triangle>& triangles) const {
    triangles = keysOf(m_triangles);
}

// Components

template<typename Reach>
std::vector<TriangleMesh::Component> TriangleMesh::walk(Reach reach) const {
    std::vector<Component> found;
    std::set<Triangle> unvisited = keysOf(m_triangles);
    while (!unvisited.empty()) {
        Component& component = found.emplace_back();
        std::vector<Triangle> stack = {unvisited.extract(unvisited.begin()).value()};
        while (!stack.empty()) {
            const Triangle triangle = component.emplace_back(stack.back());
            stack.pop_back();
            for (int corner = 0; corner < 3; ++corner) {
                const int a = triangle[corner], b = triangle[(corner + 1) % 3];
                const SmallSet<Triangle>* const users = GetTriangles(a, b);
                for (const Triangle& neighbour :
                     users ? *users : SmallSet<Triangle>()) // a copy: `reach` may change it
                    if (unvisited.erase(neighbour) > 0) stack.push_back(reach(neighbour, a, b));
            }
        }
    }
    return found;
}

std::vector<TriangleMesh::Component> TriangleMesh::components() const {
    return walk([](const Triangle& neighbour, int, int) { return neighbour; });
}

void TriangleMesh::appendMeshes(const std::vector<Component>& components,
                                std::vector<TriangleMesh*>& meshes) const {
    for (const Component& component : components) {
        TriangleMesh* const mesh = meshes.emplace_back(Create());
        for (const Triangle& triangle : component)
            mesh->InsertTriangle(triangle);
    }
}

void TriangleMesh::GetComponents(std::vector<int>& starts, int*& indices) const {
    starts.clear();
    indices = m_triangles.empty() ? nullptr : new int[3 * m_triangles.size()];
    if (!indices) return;
    int* end = indices;
    starts.push_back(0);
    for (Component& component : components()) {
        std::sort(component.begin(), component.end());
        for (const Triangle& triangle : component)
            end = std::copy(triangle.v.begin(), triangle.v.end(), end);
        starts.push_back(static_cast<int>(end - indices));
    }
}

void TriangleMesh::GetComponents(std::vector<TriangleMesh*>& meshes) const {
    appendMeshes(components(), meshes);
}

bool TriangleMesh::GetConsistentComponents(std::vector<TriangleMesh*>& meshes) {
    if (!IsManifold()) return false;
    // Two triangles agree when they run along their common edge in opposite directions.
    const auto makeAgree = [this](const Triangle& neighbour, int a, int b) {
        if (!runsFromTo(neighbour, a, b)) return neighbour;
        RemoveTriangle(neighbour[0], neighbour[1], neighbour[2]);
        InsertTriangle(neighbour[1], neighbour[0], neighbour[2]);
        return Triangle(neighbour[1], neighbour[0], neighbour[2]);
    };
    appendMeshes(walk(makeAgree), meshes);
    return true;
}

void TriangleMesh::RemoveComponent(int& count, int* indices) {
    count = 0;
    if (m_triangles.empty()) return;
    std::set<Triangle> pending = {m_triangles.begin()->first};
    while (!pending.empty()) {
        const Triangle triangle = pending.extract(pending.begin()).value();
        for (const Edge& edge : edgesOf(triangle[0], triangle[1], triangle[2]))
            for (const Triangle& neighbour : m_edges[edge].triangles)
                if (neighbour != triangle) pending.insert(neighbour);
        for (const int index : triangle.v)
            indices[count++] = index;
        RemoveTriangle(triangle);
    }
}

TriangleMesh* TriangleMesh::GetReversedOrderMesh() const {
    TriangleMesh* const mesh = Create();
    for (const auto& [triangle, attribute] : m_triangles)
        mesh->InsertTriangle(triangle[0], triangle[2], triangle[1]);
    return mesh;
}

// The mesh as a whole

bool TriangleMesh::IsManifold() const {
    return std::all_of(m_edges.begin(), m_edges.end(),
                       [](const auto& edge) { return edge.second.triangles.GetSize() <= 2; });
}

bool TriangleMesh::IsClosed() const {
    return std::all_of(m_edges.begin(), m_edges.end(),
                       [](const auto& edge) { return edge.second.triangles.GetSize() == 2; });
}

bool TriangleMesh::IsConnected() const {
    return components().size() <= 1;
}

void TriangleMesh::GetStatistics(int& vertexCount, int& edgeCount, int& triangleCount,
                                 float& averageEdgesPerVertex, float& averageTrianglesPerVertex,
                                 float& averageTrianglesPerEdge, int& maxEdgesPerVertex,
                                 int& maxTrianglesPerVertex, int& maxTrianglesPerEdge) const {
    vertexCount = GetVertexQuantity();
    edgeCount = GetEdgeQuantity();
    triangleCount = GetTriangleQuantity();
    measure(m_vertices, &VertexAttribute::edges, averageEdgesPerVertex, maxEdgesPerVertex);
    measure(m_vertices, &VertexAttribute::triangles, averageTrianglesPerVertex, maxTrianglesPerVertex);
    measure(m_edges, &EdgeAttribute::triangles, averageTrianglesPerEdge, maxTrianglesPerEdge);
}

void TriangleMesh::Print(const char* fileName) const {
    std::ofstream file(fileName);
    file << "vertex quantity = " << m_vertices.size() << '\n';
    for (const auto& [vertex, attribute] : m_vertices)
        file << "v<" << vertex << "> : e " << attribute.edges << ": t " << attribute.triangles << '\n';
    file << "\nedge quantity = " << m_edges.size() << '\n';
    for (const auto& [edge, attribute] : m_edges)
        file << 'e' << edge << " : t " << attribute.triangles << '\n';
    file << "\ntriangle quantity = " << m_triangles.size() << '\n';
    for (const auto& [triangle, attribute] : m_triangles)
        file << 't' << triangle << '\n';
    file << '\n';
}

} // namespace Brenlix::CONVERSION
