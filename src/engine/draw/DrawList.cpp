#include "engine/draw/DrawList.h"

#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "engine/draw/ClipRect.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>
#include <ranges>

static bool IsInPerspective(const Matrix4& viewProjection) {
    const float* last = viewProjection[3];
    return last[0] != 0 || last[1] != 0 || last[2] != 0;
}

static const Shader* SpriteShader() {
    static const Shader* const sprite = Shader::Find("Sprite");
    return sprite;
}

/// Whether nothing shows of it: it only takes touches, perhaps.
static bool IsClear(const Mesh& mesh) {
    return mesh.Colors().size() >= mesh.Vertices().size() && std::ranges::all_of(mesh.Colors(), [](Color32 each) { return each.a == 0; });
}

/// The upright rectangle of the world around all that a camera sees.
static Rect SeenBy(const Matrix4& viewProjection) {
    if (IsInPerspective(viewProjection)) return {-1e30f, -1e30f, 2e30f, 2e30f};
    const Matrix4 back = viewProjection.Inverse();
    const auto reach = [&](int row) {
        return std::fabs(back[row][0]) + std::fabs(back[row][1]) + std::fabs(back[row][2]);
    };
    return {back[0][3] - reach(0), back[1][3] - reach(1), 2 * reach(0), 2 * reach(1)};
}

/// The corners of two triangles that may be the halves of an upright rectangle.
struct Halves {
    std::array<Vector2, 6> places;
    Vector2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};

    void Set(size_t corner, Vector2 place) {
        places[corner] = place;
        low = {std::min(low.x, place.x), std::min(low.y, place.y)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    bool AreOne() const {
        Vector2 sides; // each half has one corner to itself, opposite the other's
        for (const Vector2 each : places) {
            if ((each.x != low.x && each.x != high.x) || (each.y != low.y && each.y != high.y)) return false;
            sides = sides + Vector2{each.x == low.x ? -1.f : 1.f, each.y == low.y ? -1.f : 1.f};
        }
        return sides == Vector2{};
    }
    /// Whether the same corners are the lower ones.
    bool IsUprightLike(const Halves& other) const {
        return std::ranges::equal(places, other.places, [&](Vector2 a, Vector2 b) { return (a.y == low.y) == (b.y == other.low.y); });
    }
};

/// From now on only these pixels are drawn.
static void ClipTo(const Rect& pixels) {
    glEnable(GL_SCISSOR_TEST);
    glScissor(static_cast<GLint>(pixels.x), static_cast<GLint>(pixels.y), static_cast<GLsizei>(pixels.width),
              static_cast<GLsizei>(pixels.height));
}

DrawList::~DrawList() {
    if (!vertexArray) return;
    glDeleteVertexArrays(1, &vertexArray);
    glDeleteBuffers(1, &vertices.glName);
    glDeleteBuffers(1, &colors.glName);
    glDeleteBuffers(1, &corners.glName);
}

void DrawList::Collect(int layerMask, const Matrix4& view, const Matrix4& projection, const Rect& pixels, Uncovered& screen) {
    viewProjection = projection * view;
    viewport = pixels;
    FindEntries(layerMask, view, SeenBy(viewProjection));
    Fill();
    uncovered.assign(1, screen.Rest());
    for (const Part& part : parts | std::views::reverse) {
        Cover(part, screen);
        uncovered.push_back(screen.Rest());
    }
    std::ranges::reverse(uncovered);
    models.Collect(layerMask, view, projection, uncovered.back());
    for (const Entry& each : entries) models.PartAt({each.rank, each.depth});
    models.PartAt(ModelQueue::Last);
}

void DrawList::Draw() {
    Bind();
    vertices.Upload(GL_ARRAY_BUFFER);
    colors.Upload(GL_ARRAY_BUFFER);
    corners.Upload(GL_ELEMENT_ARRAY_BUFFER);
    const auto afterModel = [&](const Entry& entry) { return models.HasBefore({entry.rank, entry.depth}); };
    size_t i = 0;
    while (i < entries.size() && !HasArea(uncovered[i + 1])) i++;
    while (i < entries.size()) {
        const Entry& first = entries[i];
        if (afterModel(first)) {
            glDisable(GL_SCISSOR_TEST);
            models.DrawBefore({first.rank, first.depth});
            Bind();
        }
        const size_t from = parts[i].firstCorner;
        call.Begin(*first.what->material, parts[i].picture);
        while (++i < entries.size() && entries[i].clip == first.clip && !afterModel(entries[i]) &&
               (entries[i].material == first.material || call.Add(*entries[i].what->material, parts[i].picture))) {}
        if (!call.Use(viewProjection)) continue;
        ClipTo(first.clip ? Overlap(uncovered[i], SeenIn(*first.clip)) : uncovered[i]);
        const size_t to = parts[i - 1].firstCorner + parts[i - 1].cornerCount;
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(to - from), GL_UNSIGNED_INT,
                       reinterpret_cast<void*>(from * sizeof(unsigned)));
        drawStats.drawCalls++;
    }
    glDisable(GL_SCISSOR_TEST);
    models.DrawBefore(ModelQueue::Last);
}

Vector2 DrawList::PixelOf(Vector3 place) const {
    const Vector3 seen = viewProjection.Point(place);
    return {viewport.x + (seen.x + 1) / 2 * viewport.width, viewport.y + (seen.y + 1) / 2 * viewport.height};
}

Rect DrawList::SeenIn(const ClipRect& clip) const {
    const Rect area = clip.VisibleRect();
    const float z = clip.Object().Position().z;
    const Vector2 low = PixelOf({area.x, area.y, z}), high = PixelOf({area.Right(), area.Top(), z});
    return Overlap(viewport, RectBetween({std::round(low.x), std::round(low.y)}, {std::round(high.x), std::round(high.y)}));
}

void DrawList::Cover(const Part& part, Uncovered& screen) const {
    const Material& material = *part.entry.what->material;
    const bool isSolid = material.shader->IsOpaque();
    if ((!isSolid && material.shader != SpriteShader()) || IsInPerspective(viewProjection)) return;
    const std::shared_ptr<Texture> texture = material.MainTexture();
    for (size_t first = part.firstCorner; first + 6 <= part.firstCorner + part.cornerCount; first += 6) {
        Halves place, inTexture;
        bool isDense = true, isInReach = true;
        for (size_t i = 0; i < 6; i++) {
            const unsigned corner = corners.items[first + i];
            const Vector3 at = vertices.items[corner].position;
            place.Set(i, PixelOf(at));
            inTexture.Set(i, vertices.items[corner].uv);
            isDense &= colors.items[corner].a == 255;
            isInReach &= std::fabs(viewProjection.Point(at).z) < 1; // neither too near nor too far to be drawn
        }
        const Vector2 size = place.high - place.low;
        constexpr float worthIt = 1.f / 128; // of the screen
        if (size.x * size.y < worthIt * viewport.width * viewport.height || !isInReach || !place.AreOne()) continue;
        float height = isSolid ? 1 : isDense && texture ? texture->OpaqueHeight(RectBetween(inTexture.low, inTexture.high)) : 0;
        if (height < 1 && !place.IsUprightLike(inTexture)) height = 0;
        const auto pixel = [](float edge) { return std::ceil(edge - 0.5f); }; // the first whose middle lies beyond it
        constexpr float rounding = 0.01f;
        const Vector2 low{pixel(place.low.x + rounding), pixel(place.low.y + rounding)};
        const Vector2 high{pixel(place.high.x - rounding), pixel(place.low.y + size.y * height - rounding)};
        screen.Cover(Overlap(RectBetween(low, high), part.entry.clip ? SeenIn(*part.entry.clip) : viewport));
    }
}

void DrawList::Bind() {
    if (vertexArray) return glBindVertexArray(vertexArray);
    glGenVertexArrays(1, &vertexArray);
    glBindVertexArray(vertexArray);
    for (GLuint* name : {&vertices.glName, &colors.glName, &corners.glName}) glGenBuffers(1, name);
    glBindBuffer(GL_ARRAY_BUFFER, vertices.glName);
    glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Vertex), nullptr);
    glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(Vertex), reinterpret_cast<void*>(offsetof(Vertex, uv)));
    glVertexAttribPointer(3, 1, GL_FLOAT, false, sizeof(Vertex), reinterpret_cast<void*>(offsetof(Vertex, picture)));
    glBindBuffer(GL_ARRAY_BUFFER, colors.glName);
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Color32), nullptr);
    for (GLuint i = 0; i < 4; i++) glEnableVertexAttribArray(i);
}

void DrawList::FindEntries(int layerMask, const Matrix4& view, const Rect& seen) {
    collected.swap(collectedBefore);
    collected.clear();
    for (const MeshRenderer* each : visible.Near(seen)) {
        drawStats.renderersLookedAt++;
        const SceneObject& object = each->Object();
        const Mesh* mesh = each->mesh.get();
        if (!(layerMask >> object.layer & 1) || !mesh || mesh->triangles.size() < 3 || mesh->vertices.empty()) continue;
        const Material* material = each->material.get();
        if (!material || !material->shader || (material->shader == SpriteShader() && IsClear(*mesh))) continue;
        const Rect area = VisibleRenderers::AreaOf(*each);
        if (!VisibleRenderers::Touch(area, seen)) continue;
        const ClipRect* clip = ClipRect::Of(object);
        if (clip && !VisibleRenderers::Touch(area, clip->WorldRect())) continue;

        const Vector3 place = object.Matrix().Point(mesh->boundsSet ? mesh->bounds.center : Vector3{});
        // Steps of 0.00001, so that rounding doesn't part what lies at one depth.
        const float depth = view.Point(place).z * 100000;
        collected.push_back({static_cast<int64_t>(each->sortingOrder) * (int64_t{1} << 32) + material->RenderQueue(),
                             static_cast<int>(std::lround(std::clamp(depth, -2e9f, 2e9f))), material->InstanceId(),
                             each->InstanceId(), each, clip});
    }
    if (collected == collectedBefore) return;
    entries = collected;
    std::sort(entries.begin(), entries.end());
}

size_t DrawList::PictureOf(const Material& material) {
    if (std::exchange(lastNumbered, &material) == &material) return parts.back().picture;
    const auto found = std::ranges::find(pictures, material.MainTexture().get());
    const size_t number = static_cast<size_t>(found - pictures.begin());
    if (found == pictures.end()) pictures.push_back(material.MainTexture().get());
    return number;
}

void DrawList::Fill() {
    constexpr size_t mostKnown = 64;
    if (pictures.size() > mostKnown) pictures.clear(); // many have gone
    lastNumbered = nullptr;
    parts.swap(partsBefore);
    parts.clear();
    size_t vertex = 0, corner = 0, usedVertices = 0, usedCorners = 0;
    auto next = partsBefore.begin();
    for (const Entry& entry : entries) {
        while (next != partsBefore.end() && next->entry < entry) ++next;
        const Part* before = next != partsBefore.end() && next->entry == entry ? &*next : nullptr;
        if (before && !tooManyHoles) { // it stays, unless those in front of it need the room
            vertex = std::max(vertex, before->firstVertex);
            for (; corner < before->firstCorner; corner++)
                if (corners.items[corner] != 0) *corners.Write(corner, 1) = 0; // triangles without an area
        }
        const Mesh& mesh = *entry.what->mesh;
        const size_t cornerCount = mesh.triangles.size() / 3 * 3;
        parts.push_back({entry, mesh.shapeVersion, mesh.colorVersion, mesh.triangleVersion, vertex, corner, cornerCount,
                         PictureOf(*entry.what->material), entry.what->Object().Matrix()});
        WritePart(parts.back(), before);
        vertex += mesh.vertices.size();
        usedVertices += mesh.vertices.size();
        corner += cornerCount;
        usedCorners += cornerCount;
    }
    tooManyHoles = vertex > 2 * usedVertices + 1024 || corner > 2 * usedCorners + 1024;
    vertices.items.resize(vertex);
    colors.items.resize(vertex);
    corners.items.resize(corner);
}

void DrawList::WritePart(const Part& part, const Part* before) {
    const Mesh& mesh = *part.entry.what->mesh;
    const size_t count = mesh.vertices.size();
    const bool fresh = !before || before->firstVertex != part.firstVertex || before->shape != part.shape;
    if (fresh || before->picture != part.picture ||
        std::memcmp(&before->matrix, &part.matrix, sizeof(Matrix4)) != 0) {
        Vertex* to = vertices.Write(part.firstVertex, count);
        for (size_t v = 0; v < count; v++)
            to[v] = {part.matrix.Point(mesh.vertices[v]),
                     v < mesh.coordinates.size() ? mesh.coordinates[v] : Vector2{}, static_cast<float>(part.picture)};
    }
    if (fresh || before->colors != part.colors) {
        Color32* to = colors.Write(part.firstVertex, count);
        const size_t given = std::min(count, mesh.colors.size());
        std::copy_n(mesh.colors.begin(), given, to);
        std::fill(to + given, to + count, Color32{});
    }
    if (fresh || before->firstCorner != part.firstCorner || before->triangles != part.triangles) {
        unsigned* to = corners.Write(part.firstCorner, part.cornerCount);
        for (size_t c = 0; c < part.cornerCount; c++) {
            const auto inside = static_cast<size_t>(mesh.triangles[c]);
            to[c] = static_cast<unsigned>(part.firstVertex + (inside < count ? inside : 0)); // never into another mesh
        }
    }
}

template <class T>
T* DrawList::Stream<T>::Write(size_t first, size_t count) {
    constexpr size_t worthOneUpload = 256; // unchanged items between two changes
    if (items.size() < first + count) items.resize(first + count);
    if (!changed.empty() && first <= changed.back().second + worthOneUpload) changed.back().second = first + count;
    else changed.emplace_back(first, first + count);
    return items.data() + first;
}

template <class T>
void DrawList::Stream<T>::Upload(unsigned target) {
    glBindBuffer(target, glName);
    if (items.size() > uploadedSize) {
        uploadedSize = items.capacity();
        glBufferData(target, static_cast<GLsizeiptr>(uploadedSize * sizeof(T)), nullptr, GL_DYNAMIC_DRAW);
        changed.assign(1, {0, items.size()});
    }
    for (const auto& [from, to] : changed) {
        const size_t bytes = (to - from) * sizeof(T);
        glBufferSubData(target, static_cast<GLintptr>(from * sizeof(T)), static_cast<GLsizeiptr>(bytes),
                        items.data() + from);
        drawStats.uploadedBytes += bytes;
    }
    changed.clear();
}
