#include "engine/draw/DrawList.h"

#include "engine/PerRun.h"
#include "engine/SceneObject.h"
#include "engine/draw/DrawStats.h"

#include <GLES3/gl3.h>

static PerRun<std::vector<MeshRenderer*>> renderers;

void DrawList::Add(MeshRenderer* renderer) {
    renderer->place = renderers->size();
    renderers->push_back(renderer);
}

void DrawList::Remove(MeshRenderer* renderer) {
    MeshRenderer* last = renderers->back();
    (*renderers)[renderer->place] = last;
    last->place = renderer->place;
    renderers->pop_back();
}

DrawList::~DrawList() {
    if (!vertexArray) return;
    glDeleteVertexArrays(1, &vertexArray);
    glDeleteBuffers(1, &vertices.glName);
    glDeleteBuffers(1, &colors.glName);
    glDeleteBuffers(1, &corners.glName);
}

void DrawList::Draw(int layerMask, const Matrix4& view, const Matrix4& projection) {
    Collect(layerMask, view);
    Fill();
    if (!vertexArray) {
        glGenVertexArrays(1, &vertexArray);
        glBindVertexArray(vertexArray);
        for (GLuint* name : {&vertices.glName, &colors.glName, &corners.glName}) glGenBuffers(1, name);
        glBindBuffer(GL_ARRAY_BUFFER, vertices.glName);
        glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Vertex), nullptr);
        glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(Vertex), reinterpret_cast<void*>(offsetof(Vertex, uv)));
        glBindBuffer(GL_ARRAY_BUFFER, colors.glName);
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Color32), nullptr);
        for (GLuint i = 0; i < 3; i++) glEnableVertexAttribArray(i);
    }
    glBindVertexArray(vertexArray);
    vertices.Upload(GL_ARRAY_BUFFER);
    colors.Upload(GL_ARRAY_BUFFER);
    corners.Upload(GL_ELEMENT_ARRAY_BUFFER);

    const Matrix4 viewProjection = projection * view;
    for (size_t i = 0; i < entries.size();) {
        const size_t first = i;
        while (++i < entries.size() && entries[i].material == entries[first].material) {}
        if (!entries[first].what->material->Use(viewProjection)) continue;
        const size_t from = parts[first].firstCorner;
        const size_t to = i < parts.size() ? parts[i].firstCorner : corners.items.size();
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(to - from), GL_UNSIGNED_INT,
                       reinterpret_cast<void*>(from * sizeof(unsigned)));
        drawStats.drawCalls++;
    }
}

void DrawList::Collect(int layerMask, const Matrix4& view) {
    entries.clear();
    for (const MeshRenderer* each : *renderers) {
        const SceneObject& object = each->Object();
        const Mesh* mesh = each->mesh.get();
        if (!(layerMask >> object.layer & 1) || !mesh || mesh->triangles.empty() || mesh->vertices.empty()) continue;
        const Material* material = each->material.get();
        if (!material || !material->shader) continue;
        const Matrix4& place = object.Matrix();
        // Steps of 0.00001, so that rounding doesn't part what lies at one depth.
        const float depth = view.Point({place[0][3], place[1][3], place[2][3]}).z * 100000;
        entries.push_back({static_cast<int64_t>(each->sortingOrder) * (int64_t{1} << 32) + material->RenderQueue(),
                           static_cast<int>(std::lround(std::clamp(depth, -2e9f, 2e9f))), material->InstanceId(),
                           each->InstanceId(), each});
    }
    std::sort(entries.begin(), entries.end());
}

void DrawList::Fill() {
    size_t vertex = 0, corner = 0;
    parts.resize(entries.size());
    for (size_t i = 0; i < entries.size(); i++) {
        const Mesh& mesh = *entries[i].what->mesh;
        const Matrix4& matrix = entries[i].what->Object().Matrix();
        const size_t count = mesh.vertices.size();
        Part& part = parts[i];
        const bool moved = part.firstVertex != vertex, cornersMoved = moved || part.firstCorner != corner;

        if (moved || part.shape != mesh.shapeVersion || std::memcmp(&part.matrix, &matrix, sizeof matrix) != 0) {
            Vertex* to = vertices.Write(vertex, count);
            for (size_t v = 0; v < count; v++)
                to[v] = {matrix.Point(mesh.vertices[v]), v < mesh.coordinates.size() ? mesh.coordinates[v] : Vector2{}};
        }
        if (moved || part.colors != mesh.colorVersion || part.shape != mesh.shapeVersion) {
            Color32* to = colors.Write(vertex, count);
            const size_t given = std::min(count, mesh.colors.size());
            std::copy_n(mesh.colors.begin(), given, to);
            std::fill(to + given, to + count, Color32{});
        }
        if (cornersMoved || part.triangles != mesh.triangleVersion || part.shape != mesh.shapeVersion) {
            unsigned* to = corners.Write(corner, mesh.triangles.size());
            for (const int each : mesh.triangles) {
                const auto inside = static_cast<size_t>(each);
                *to++ = static_cast<unsigned>(vertex + (inside < count ? inside : 0)); // never into another mesh
            }
        }
        part = {mesh.shapeVersion, mesh.colorVersion, mesh.triangleVersion, vertex, corner, matrix};
        vertex += count;
        corner += mesh.triangles.size();
    }
    vertices.items.resize(vertex);
    colors.items.resize(vertex);
    corners.items.resize(corner);
}

template <class T>
T* DrawList::Stream<T>::Write(size_t first, size_t count) {
    if (items.size() < first + count) items.resize(first + count);
    changedFrom = changedFrom == changedTo ? first : std::min(changedFrom, first);
    changedTo = std::max(changedTo, first + count);
    return items.data() + first;
}

template <class T>
void DrawList::Stream<T>::Upload(unsigned target) {
    glBindBuffer(target, glName);
    if (items.size() > uploadedSize) {
        uploadedSize = items.capacity();
        glBufferData(target, static_cast<GLsizeiptr>(uploadedSize * sizeof(T)), nullptr, GL_DYNAMIC_DRAW);
        changedFrom = 0;
        changedTo = items.size();
    }
    changedTo = std::min(changedTo, items.size());
    if (changedFrom < changedTo) {
        const size_t bytes = (changedTo - changedFrom) * sizeof(T);
        glBufferSubData(target, static_cast<GLintptr>(changedFrom * sizeof(T)), static_cast<GLsizeiptr>(bytes),
                        items.data() + changedFrom);
        drawStats.uploadedBytes += bytes;
    }
    changedFrom = changedTo = 0;
}
