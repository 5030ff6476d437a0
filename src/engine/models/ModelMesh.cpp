#include "engine/models/ModelMesh.h"

#include "engine/Resources.h"
#include "engine/draw/DrawStats.h"

#include <GLES3/gl3.h>

const ResourceKind ModelMesh::Kind{"model mesh", {}, {}};

ModelMesh::~ModelMesh() {
    for (const Drawn* each : {&whole, &small}) {
        if (!each->vertexArray) continue;
        glDeleteVertexArrays(1, &each->vertexArray);
        glDeleteBuffers(2, each->buffers);
    }
}

void ModelMesh::RecalculateBounds() {
    Vector3 min = vertices.empty() ? Vector3{} : vertices[0].position, max = min;
    for (const Vertex& each : vertices) {
        const Vector3& p = each.position;
        min = {std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)};
        max = {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)};
    }
    bounds = Bounds::Between(min, max);
}

const std::vector<Bounds>& ModelMesh::BoundsOfBones() const {
    if (!boundsOfBones.empty()) return boundsOfBones;
    std::vector<std::pair<Vector3, Vector3>> ends(std::max<size_t>(bindPoses.size(), 1),
                                                  {{INFINITY, INFINITY, INFINITY}, {-INFINITY, -INFINITY, -INFINITY}});
    for (const Vertex& each : vertices) {
        const Vector3& p = each.position;
        for (size_t i = 0; i < each.bones.size(); i++) {
            if (each.weights[i] <= 0 || each.bones[i] >= ends.size()) continue;
            auto& [min, max] = ends[each.bones[i]];
            min = {std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)};
            max = {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)};
        }
    }
    for (const auto& [min, max] : ends)
        boundsOfBones.push_back(Bounds::Between(min, max)); // NaN for a bone without vertices
    return boundsOfBones;
}

bool ModelMesh::Append(const ModelMesh& other) {
    if (bindPoses.size() + other.bindPoses.size() > MaxBones) return false;
    fewerTriangles.resize(subMeshes.size());
    for (const auto& [all, added] : {std::pair(&subMeshes, &other.subMeshes), {&fewerTriangles, &other.fewerTriangles}})
        for (const auto& triangles : *added)
            for (unsigned& corner : all->emplace_back(triangles)) corner += static_cast<unsigned>(vertices.size());
    for (const Vertex& vertex : other.vertices)
        for (unsigned char& bone : vertices.emplace_back(vertex).bones) bone += bindPoses.size();
    bindPoses.insert(bindPoses.end(), other.bindPoses.begin(), other.bindPoses.end());
    return true;
}

const std::vector<unsigned>& ModelMesh::Triangles(size_t subMesh, bool isSmall) const {
    const bool hasFewer = subMesh < fewerTriangles.size() && !fewerTriangles[subMesh].empty();
    return isSmall && hasFewer ? fewerTriangles[subMesh] : subMeshes[subMesh];
}

size_t ModelMesh::Bind(bool isSmall) const {
    Drawn& drawn = isSmall ? small : whole;
    if (drawn.vertexArray) glBindVertexArray(drawn.vertexArray);
    else drawn.Upload(*this, isSmall);
    return drawn.vertexCount;
}

void ModelMesh::Drawn::Upload(const ModelMesh& mesh, bool isSmall) {
    glGenVertexArrays(1, &vertexArray);
    glBindVertexArray(vertexArray);
    glGenBuffers(2, buffers);
    const auto upload = [](GLenum target, GLuint buffer, const auto& items) {
        const size_t bytes = items.size() * sizeof items[0];
        glBindBuffer(target, buffer);
        glBufferData(target, static_cast<GLsizeiptr>(bytes), items.data(), GL_STATIC_DRAW);
        drawStats.uploadedBytes += bytes;
    };
    // the vertices that the triangles use, followed by a copy of them for the rim (outline)
    std::vector<Vertex> vertices;
    std::vector<unsigned> corners, places(mesh.vertices.size(), ~0u);
    for (size_t i = 0; i < mesh.subMeshes.size(); i++)
        for (const unsigned corner : mesh.Triangles(i, isSmall)) {
            if (places[corner] != ~0u) continue;
            places[corner] = static_cast<unsigned>(vertices.size());
            vertices.push_back(mesh.vertices[corner]);
        }
    vertexCount = vertices.size();
    // The rim is the far side of an enlarged copy: all triangles once more, facing the other way.
    for (size_t i = 0; i < mesh.subMeshes.size(); i++) {
        const auto& triangles = mesh.Triangles(i, isSmall);
        for (const unsigned corner : triangles) corners.push_back(places[corner]);
        for (const unsigned corner : triangles)
            corners.push_back(places[corner] + static_cast<unsigned>(vertexCount));
        std::reverse(corners.end() - std::ssize(triangles), corners.end());
    }
    vertices.resize(2 * vertexCount);
    std::copy_n(vertices.begin(), vertexCount, vertices.begin() + static_cast<std::ptrdiff_t>(vertexCount));
    upload(GL_ARRAY_BUFFER, buffers[0], vertices);
    upload(GL_ELEMENT_ARRAY_BUFFER, buffers[1], corners);

    GLuint location = 0;
    const auto attribute = [&](GLint size, GLenum type, bool normalized, size_t offset) {
        glVertexAttribPointer(location, size, type, normalized, sizeof(Vertex), reinterpret_cast<void*>(offset));
        glEnableVertexAttribArray(location++);
    };
    attribute(3, GL_FLOAT, false, offsetof(Vertex, position));
    attribute(2, GL_FLOAT, false, offsetof(Vertex, uv));
    attribute(4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
    attribute(3, GL_FLOAT, false, offsetof(Vertex, normal));
    attribute(4, GL_UNSIGNED_BYTE, false, offsetof(Vertex, bones));
    attribute(4, GL_FLOAT, false, offsetof(Vertex, weights));
}

void ModelMesh::Draw(size_t from, size_t to, bool withRim, bool isSmall, size_t copies) const {
    size_t first = 0, count = 0;
    for (size_t i = 0; i < to; i++) (i < from ? first : count) += 2 * Triangles(i, isSmall).size();
    glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(withRim ? count : count / 2), GL_UNSIGNED_INT,
                            reinterpret_cast<void*>(first * sizeof(unsigned)), static_cast<GLsizei>(copies));
    drawStats.drawCalls++;
    drawStats.modelCalls++;
}

Bounds TransformBounds(const Matrix4& m, const Bounds& bounds) {
    const auto reach = [&](int row) {
        return std::fabs(m[row][0]) * bounds.extents.x + std::fabs(m[row][1]) * bounds.extents.y +
               std::fabs(m[row][2]) * bounds.extents.z;
    };
    return {m.Point(bounds.center), {reach(0), reach(1), reach(2)}};
}
