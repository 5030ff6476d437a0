#include "engine/draw/DrawList.h"

#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ClipRect.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/SoftwareRendering.h"
#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>
#include <ranges>

static const Shader* SpriteShader() {
    static const Shader* const sprite = Shader::Find("Sprite");
    return sprite;
}

/// Whether the mesh is fully transparent, such as an invisible area for touches.
static bool IsClear(const Mesh& mesh) {
    return mesh.Colors().size() >= mesh.Vertices().size() &&
           std::ranges::all_of(mesh.Colors(), [](Color32 each) { return each.a == 0; });
}

/// The upright rectangle of the world that encloses all that a camera sees.
static Rect SeenBy(const Matrix4& viewProjection) {
    if (Camera::IsInPerspective(viewProjection)) return {-1e30f, -1e30f, 2e30f, 2e30f};
    const Matrix4 back = viewProjection.Inverse();
    const auto reach = [&](int row) {
        return std::fabs(back[row][0]) + std::fabs(back[row][1]) + std::fabs(back[row][2]);
    };
    return {back[0][3] - reach(0), back[1][3] - reach(1), 2 * reach(0), 2 * reach(1)};
}

/// Two triangles that form one upright rectangle, in pixels. Its corners may be inside pixels.
struct DrawList::Quad {
    Vector2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
    // texture coordinates at `low` and `high`; a mirrored texture has them the other way round
    Vector2 textureAtLow, textureAtHigh;
    bool isDense = true, isInReach = true;

    float Area() const { return (high.x - low.x) * (high.y - low.y); }
    /// All pixels that the quad touches, even partly.
    Rect Around() const {
        return RectBetween({std::floor(low.x), std::floor(low.y)}, {std::ceil(high.x), std::ceil(high.y)});
    }
    /// The pixels whose centres are inside the quad, in spite of rounding errors.
    Rect Inside() const {
        constexpr float rounding = 0.01f;
        // the first pixel whose centre is beyond the edge
        const auto pixel = [](float edge) { return std::ceil(edge - 0.5f); };
        return RectBetween({pixel(low.x + rounding), pixel(low.y + rounding)},
                           {pixel(high.x - rounding), pixel(high.y - rounding)});
    }
    /// The part of the texture that these pixels show.
    Rect InTexture(const Rect& pixels) const {
        const auto place = [](float at, float low, float high, float atLow, float atHigh) {
            return std::lerp(atLow, atHigh, std::clamp((at - low) / (high - low), 0.f, 1.f));
        };
        const auto point = [&](float x, float y) {
            return Vector2{place(x, low.x, high.x, textureAtLow.x, textureAtHigh.x),
                           place(y, low.y, high.y, textureAtLow.y, textureAtHigh.y)};
        };
        const Vector2 a = point(pixels.x, pixels.y), b = point(pixels.Right(), pixels.Top());
        return RectBetween({std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)});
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

void DrawList::Collect(int layerMask, const Matrix4& view, const Matrix4& projection, const Rect& pixels,
                       Uncovered& screen) {
    viewProjection = projection * view;
    viewport = pixels;
    FindEntries(layerMask, view, SeenBy(viewProjection));
    Fill();
    uncovered.assign(1, screen.Rest());
    places.clear();
    for (Part& part : parts | std::views::reverse) {
        Cover(part, screen);
        uncovered.push_back(screen.Rest());
    }
    std::ranges::reverse(uncovered);
    models.Collect(layerMask, view, projection, pixels, uncovered.back());
    for (const Entry& each : entries) models.PartAt({each.rank, each.depth});
    models.PartAt(ModelQueue::Last);
}

bool DrawList::NeedsStencil() const {
    const auto hasStencil = [](const Entry& each) { return each.what->material->shader->HasStencil(); };
    return models.NeedsStencil() || std::ranges::any_of(entries, hasStencil);
}

void DrawList::Draw(bool isFast) {
    const Matrix4 projected = isFast ? SoftwareRendering::WidenViewport(viewport, viewProjection) : viewProjection;
    Bind();
    vertices.Upload(GL_ARRAY_BUFFER);
    colors.Upload(GL_ARRAY_BUFFER);
    corners.Upload(GL_ELEMENT_ARRAY_BUFFER);
    const bool isMixing = MixedCall::IsMixing();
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
        const Part& part = parts[i];
        const size_t from = part.firstCorner;
        call.Begin(*first.what->material, parts[i].picture);
        // With software rendering, white parts have calls of their own, which are faster.
        while (++i < entries.size() && !part.isInPlaces && !parts[i].isInPlaces && entries[i].clip == first.clip &&
               (isMixing || parts[i].isWhite == part.isWhite) && !afterModel(entries[i]) &&
               (entries[i].material == first.material || call.Add(*entries[i].what->material, parts[i].picture))) {
        }
        if (!call.Use(projected, part.isWhite && !isMixing)) continue;
        const Rect seen = Overlap(uncovered[i], first.clip ? SeenIn(*first.clip) : viewport);
        ClipTo(seen);
        const size_t to = parts[i - 1].firstCorner + parts[i - 1].cornerCount;
        const auto draw = [&](size_t corner, size_t count, const Rect& pixels) {
            if (!HasArea(pixels)) return;
            ClipTo(pixels);
            const size_t most = isFast ? SoftwareRendering::MostCorners : count;
            for (const size_t end = corner + count; corner < end; corner += most) {
                glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(std::min(most, end - corner)), GL_UNSIGNED_INT,
                               reinterpret_cast<void*>(corner * sizeof(unsigned)));
                drawStats.drawCalls++;
            }
        };
        if (!part.isInPlaces) draw(from, to - from, seen);
        for (size_t place = part.endOfPlaces; place-- > part.firstPlace;)
            draw(places[place].firstCorner, 6, Overlap(places[place].pixels, seen));
    }
    glDisable(GL_SCISSOR_TEST);
    models.DrawBefore(ModelQueue::Last);
}

Vector2 DrawList::PixelOf(Vector3 place) const { return PixelIn(viewport, viewProjection.Point(place).XY()); }

Rect DrawList::SeenIn(const ClipRect& clip) const {
    const Rect area = clip.VisibleRect();
    const float z = clip.Object().Position().z;
    const Vector2 low = PixelOf({area.x, area.y, z}), high = PixelOf({area.Right(), area.Top(), z});
    return Overlap(viewport,
                   RectBetween({std::round(low.x), std::round(low.y)}, {std::round(high.x), std::round(high.y)}));
}

unsigned DrawList::VertexAt(const Part& part, size_t corner) const {
    const Mesh& mesh = *part.entry.what->mesh;
    const auto inside = static_cast<size_t>(mesh.triangles[corner]);
    return static_cast<unsigned>(part.firstVertex +
                                 // an invalid index in the mesh must not refer to another mesh's vertices
                                 (inside < mesh.vertices.size() ? inside : 0));
}

std::optional<DrawList::Quad> DrawList::QuadAt(const Part& part, size_t firstCorner) const {
    Quad quad;
    std::array<Vector2, 6> places;
    const auto vertex = [&](size_t i) { return VertexAt(part, firstCorner - part.firstCorner + i); };
    for (size_t i = 0; i < 6; i++) {
        const Vector3 at = vertices.items[vertex(i)].position;
        const Vector2 place = places[i] = PixelOf(at);
        quad.low = {std::min(quad.low.x, place.x), std::min(quad.low.y, place.y)};
        quad.high = {std::max(quad.high.x, place.x), std::max(quad.high.y, place.y)};
        quad.isDense &= colors.items[vertex(i)].a == 255;
        quad.isInReach &= std::fabs(viewProjection.Point(at).z) < 1; // within the camera's depth range: not cut off
    }
    // Each corner counts -1 or 1 on each axis, depending on its side. In a rectangle the sum is 0: the two triangles
    // share two opposite corners, and the other two are opposite, too.
    Vector2 sides;
    for (size_t i = 0; i < 6; i++) {
        const bool isLeft = places[i].x == quad.low.x, isLower = places[i].y == quad.low.y;
        if ((!isLeft && places[i].x != quad.high.x) || (!isLower && places[i].y != quad.high.y)) return {};
        sides = sides + Vector2{isLeft ? -1.f : 1.f, isLower ? -1.f : 1.f};
        (isLeft ? quad.textureAtLow : quad.textureAtHigh).x = vertices.items[vertex(i)].uv.x;
        (isLower ? quad.textureAtLow : quad.textureAtHigh).y = vertices.items[vertex(i)].uv.y;
    }
    for (size_t i = 0; i < 6; i++) { // a texture that is turned by 90 degrees isn't supported here
        const Vector2 expected{(places[i].x == quad.low.x ? quad.textureAtLow : quad.textureAtHigh).x,
                               (places[i].y == quad.low.y ? quad.textureAtLow : quad.textureAtHigh).y};
        if (vertices.items[vertex(i)].uv != expected) return {};
    }
    if (sides != Vector2{} || quad.Area() <= 0) return {};
    return quad;
}

/// One quad of a part, to find out where it is visible.
struct DrawList::Look {
    const Quad& quad;
    // indices: of the quad's first corner in `corners`, and of the part's first place in `places`
    size_t corner, firstPlace;
    const Rect& seen;          // the viewport or, if the part has a ClipRect, what that shows of it
    const Texture* texture;    // null: the quad hides nothing behind it, unless it `isSolid`
    bool isSolid;
};

/// Finds out which quads of a part are visible and, if it is large, where. Then marks the pixels that the part hides.
/// Call this for the parts in front of it first.
void DrawList::Cover(Part& part, Uncovered& screen) {
    constexpr size_t mostCorners = 54; // parts with more corners are never drawn in places
    const Material& material = *part.entry.what->material;
    const bool isSolid = material.shader->IsOpaque();
    if ((!isSolid && material.shader != SpriteShader()) || Camera::IsInPerspective(viewProjection))
        return LeaveOut(part, 0);
    const std::shared_ptr<Texture> texture = material.MainTexture();
    const Rect seen = part.entry.clip ? SeenIn(*part.entry.clip) : viewport;
    const float whole = viewport.width * viewport.height;
    bool areQuads = part.cornerCount % 6 == 0, isLarge = false;
    part.firstPlace = places.size();
    uint64_t unseen = 0;
    for (size_t corner = part.firstCorner + part.cornerCount / 6 * 6;
         corner > part.firstCorner;) { // begins with the last quad, as it is in front
        corner -= 6;
        const auto quad = QuadAt(part, corner);
        areQuads &= quad.has_value();
        if (!quad) continue;
        const Look look{*quad, corner, part.firstPlace, seen, texture.get(), isSolid};
        const Rect around = Overlap(quad->Around(), viewport);
        const float size = quad->Area() / whole;
        const size_t placesBefore = places.size(), number = (corner - part.firstCorner) / 6;
        isLarge |= size > 1.f / 40;
        if (size < 1.f / 1024) places.push_back({around, corner});
        else if (size < 1.f / 128) LookAt(look, around, screen);
        else LookInPieces(look, around, screen);
        if (places.size() == placesBefore && number < 64) unseen |= uint64_t{1} << number;
    }
    LeaveOut(part, MixedCall::IsMixing() ? 0 : unseen);
    part.isInPlaces = areQuads && isLarge && part.cornerCount <= mostCorners && !MixedCall::IsMixing();
    if (!part.isInPlaces) places.resize(part.firstPlace);
    part.endOfPlaces = places.size();
}

/// Adds these pixels of the quad to `places` if any of them is visible. If the quad is opaque there, marks them as
/// hidden for everything behind it.
void DrawList::LookAt(const Look& look, const Rect& pixels, Uncovered& screen) {
    using enum Texture::Cover;
    const Quad& quad = look.quad;
    const auto cover = look.isSolid ? All : look.texture ? look.texture->CoverOf(quad.InTexture(pixels)) : Some;
    if (cover != Nothing && !screen.IsHidden(Overlap(pixels, look.seen))) {
        Place* last = places.size() > look.firstPlace ? &places.back() : nullptr;
        const bool goesOn =
            last && last->firstCorner == look.corner && last->pixels.y == pixels.y && last->pixels.Right() == pixels.x;
        if (goesOn) last->pixels.width += pixels.width;
        else places.push_back({pixels, look.corner});
    }
    if (cover == All && quad.isDense && quad.isInReach)
        screen.Cover(Overlap(Overlap(pixels, quad.Inside()), look.seen));
}

/// Calls LookAt for each piece of a large quad, as some pieces may be visible and others hidden.
void DrawList::LookInPieces(const Look& look, const Rect& pixels, Uncovered& screen) {
    constexpr float width = 32, height = 16;
    const auto next = [](float from, float size, float end) {
        return std::min((std::floor(from / size) + 1) * size, end);
    };
    size_t rowBelow = places.size();
    for (float y = pixels.y, top; y < pixels.Top(); y = top) {
        const size_t row = places.size();
        top = next(y, height, pixels.Top());
        for (float x = pixels.x, right; x < pixels.Right(); x = right) {
            right = next(x, width, pixels.Right());
            LookAt(look, {x, y, right - x, top - y}, screen);
        }
        JoinRows(rowBelow, row);
    }
}

void DrawList::LeaveOut(Part& part, uint64_t quads) {
    for (uint64_t changed = std::exchange(part.leftOut, quads) ^ quads; changed; changed &= changed - 1) {
        const auto number = static_cast<size_t>(std::countr_zero(changed));
        unsigned* to = corners.Write(part.firstCorner + 6 * number, 6);
        for (size_t i = 0; i < 6; i++) to[i] = quads >> number & 1 ? 0 : VertexAt(part, 6 * number + i);
    }
}

/// `places` from `rowBelow` on are one row of pieces, and those from `row` on the row above it. Joins both rows if they
/// have the same columns.
void DrawList::JoinRows(size_t& rowBelow, size_t row) {
    const auto isAbove = [](const Place& above, const Place& below) {
        return above.pixels.x == below.pixels.x && above.pixels.width == below.pixels.width &&
               below.pixels.Top() == above.pixels.y;
    };
    const std::span all(places);
    if (!std::ranges::equal(all.subspan(row), all.subspan(rowBelow, row - rowBelow), isAbove)) {
        rowBelow = row;
        return;
    }
    for (size_t i = rowBelow; i < row; i++) places[i].pixels.height += places[row].pixels.height;
    places.resize(row);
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
        // Depth is counted in steps of 0.00001, so that rounding doesn't separate sprites at the same depth.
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
    if (pictures.size() > mostKnown) pictures.clear(); // many of these textures may no longer exist
    lastNumbered = nullptr;
    parts.swap(partsBefore);
    parts.clear();
    size_t vertex = 0, corner = 0, usedVertices = 0, usedCorners = 0;
    auto next = partsBefore.begin();
    for (const Entry& entry : entries) {
        while (next != partsBefore.end() && next->entry < entry) ++next;
        const Part* before = next != partsBefore.end() && next->entry == entry ? &*next : nullptr;
        if (before && !tooManyHoles) { // the mesh keeps its place in the buffers, unless earlier meshes need the space
            vertex = std::max(vertex, before->firstVertex);
            for (; corner < before->firstCorner; corner++)
                if (corners.items[corner] != 0) *corners.Write(corner, 1) = 0; // fills the hole with empty triangles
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

void DrawList::WritePart(Part& part, const Part* before) {
    const Mesh& mesh = *part.entry.what->mesh;
    const size_t count = mesh.vertices.size();
    const bool fresh = !before || before->firstVertex != part.firstVertex || before->shape != part.shape;
    if (fresh || before->picture != part.picture || std::memcmp(&before->matrix, &part.matrix, sizeof(Matrix4)) != 0) {
        Vertex* to = vertices.Write(part.firstVertex, count);
        for (size_t v = 0; v < count; v++)
            to[v] = {part.matrix.Point(mesh.vertices[v]), v < mesh.coordinates.size() ? mesh.coordinates[v] : Vector2{},
                     static_cast<float>(part.picture)};
    }
    if (fresh || before->colors != part.colors) {
        Color32* to = colors.Write(part.firstVertex, count);
        const size_t given = std::min(count, mesh.colors.size());
        std::copy_n(mesh.colors.begin(), given, to);
        std::fill(to + given, to + count, Color32{});
        const auto isWhite = [](Color32 each) { return each == Color32{}; };
        part.isWhite = SoftwareRendering::HasFastPath() && std::all_of(to, to + count, isWhite);
    } else {
        part.isWhite = before->isWhite;
    }
    if (fresh || before->firstCorner != part.firstCorner || before->triangles != part.triangles) {
        unsigned* to = corners.Write(part.firstCorner, part.cornerCount);
        for (size_t c = 0; c < part.cornerCount; c++) to[c] = VertexAt(part, c);
    } else {
        part.leftOut = before->leftOut;
    }
}

template <class T>
T* DrawList::Stream<T>::Write(size_t first, size_t count) {
    // ranges with at most this many unchanged items between them are uploaded together
    constexpr size_t worthOneUpload = 256;
    if (items.size() < first + count) items.resize(first + count);
    const size_t end = first + count;
    if (changed.empty() || first > changed.back().second + worthOneUpload ||
        end + worthOneUpload < changed.back().first)
        changed.emplace_back(first, end);
    else changed.back() = {std::min(changed.back().first, first), std::max(changed.back().second, end)};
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
