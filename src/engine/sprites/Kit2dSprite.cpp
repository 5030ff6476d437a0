/*
 * Builds and colours the mesh of a sprite from a collection. Setters store their value and call
 * Build, directly or through Change or Show; Build asks the virtual MakeShape for quads in pixels,
 * then converts them to world units and to the sprite's place in the texture. The derived kinds
 * differ mainly in their MakeShape. Before OnWake there is no mesh, so values are only stored, and
 * the first Build applies them together. The sprite that was looked up is cached in `found`, which
 * has to be reset whenever the collection, name or id changes.
 */
#include "engine/sprites/Kit2dSprite.h"

#include "engine/BoxCollider.h"
#include "engine/EventWires.h"
#include "engine/Lerp.h"
#include "engine/Log.h"
#include "engine/Pixels.h"
#include "engine/draw/VisibleRenderers.h"

COMPONENT(Kit2dSprite);
COMPONENT(Kit2dSlicedSprite);
COMPONENT(Kit2dTiledSprite);
COMPONENT(Kit2dClippedSprite);

void Kit2dSprite::NameFields(Fields& f) {
    f("collection", collection);
    f("sprite", spriteName);
    f("spriteId", spriteId);
    f("size", dimensions);
    f("color", color);
    f("anchor", anchor);
    f("scale", scale);
    f("shader", shaderName);
    f("sortingOrder", sortingOrder);
    f("createBoxCollider", createBoxCollider);
    ValueAction<::Color>(f, "SetColor", this, &Kit2dSprite::SetColor);
    ValueAction<float>(f, "SetAlpha", this, &Kit2dSprite::SetAlpha);
    if (!mesh) found.reset(); // a template may have set another sprite
}

void Kit2dSprite::OnWake() {
    mesh = std::make_shared<Mesh>();
    tellsOfChanges = true;
    Build();
}

// Choosing the sprite.

void Kit2dSprite::SetSprite(std::string_view name) { Show(collection, name, -1); }
// A name is stored with id -1, and an id with an empty name, so only one of them is in effect.
void Kit2dSprite::SetSprite(int id) { Show(collection, "", id); }
void Kit2dSprite::SetSprite(std::shared_ptr<SpriteCollection> from, std::string_view name) {
    // Without a collection the name is dropped as well; otherwise CurrentSprite would look for it
    // in the common collection.
    Show(from, from ? name : "", -1);
}
void Kit2dSprite::SetSprite(std::shared_ptr<SpriteCollection> from, int id) { Show(from, "", from ? id : -1); }

void Kit2dSprite::Show(std::shared_ptr<SpriteCollection> from, std::string_view name, int id) {
    if (from == collection && name == spriteName && id == spriteId) return;
    spriteName = name;
    spriteId = id;
    // Forgetting the material makes Build apply one for the new collection, or none if there is no
    // sprite. Within the same collection it is kept, so a material set by other code survives a
    // change of sprite.
    if (from != collection) collectionMaterial = nullptr;
    collection = std::move(from);
    // Must come before Build, which would otherwise get the old sprite from the cache.
    found.reset();
    Build();
}

const std::shared_ptr<SpriteCollection>& Kit2dSprite::Collection() const {
    if (!collection) collection = SpriteCollection::Common();
    return collection;
}

// `found` has three states: empty (not looked up yet), null (looked up, nothing to show) and a
// sprite. Because null is remembered too, a missing sprite is logged once and not at each call.
const SpriteDefinition* Kit2dSprite::CurrentSprite() const {
    if (found) return *found;
    found = nullptr;
    if ((spriteName.empty() && spriteId < 0) || !Collection()) return nullptr;
    found = spriteName.empty() ? collection->Find(spriteId) : collection->Find(spriteName);
    if (!*found)
        PlatformLog::Error(Object().name + ": " + collection->name + " has no sprite " +
                           (spriteName.empty() ? std::to_string(spriteId) : spriteName));
    return *found;
}

// A name that was set is returned even if the collection doesn't have it, while SpriteId gives -1
// then.
const std::string& Kit2dSprite::SpriteName() const {
    return spriteName.empty() && CurrentSprite() ? CurrentSprite()->name : spriteName;
}

int Kit2dSprite::SpriteId() const { return CurrentSprite() ? CurrentSprite()->id : -1; }

// Appearance.

void Kit2dSprite::SetColor(::Color tint) {
    // A new colour leaves the geometry alone, so only the vertex colours are written again.
    if (std::exchange(color, tint) != tint && mesh) Paint();
}

Vector2 Kit2dSprite::Dimensions() const {
    // Each axis falls back on its own: a size of [24, -1] for a sprite of 32 x 48 gives 24 x 48.
    if (dimensions.x >= 0 && dimensions.y >= 0) return dimensions;
    const Vector2 own = CurrentSprite() ? CurrentSprite()->size : Vector2{};
    return {dimensions.x >= 0 ? dimensions.x : own.x, dimensions.y >= 0 ? dimensions.y : own.y};
}

void Kit2dSprite::SetDimensions(Vector2 pixels) {
    // Negative sizes become 0, so this can't bring back the sprite's own size.
    Change(dimensions, {std::max(0.f, pixels.x), std::max(0.f, pixels.y)});
}
void Kit2dSprite::SetScale(Vector3 factors) { Change(scale, factors); }
void Kit2dSprite::SetAnchor(SpriteAnchor point) { Change(anchor, point); }
void Kit2dSprite::SetCreateBoxCollider(bool on) { Change(createBoxCollider, on); }

Vector2 Kit2dSprite::Pivot() const {
    return anchor == SpriteAnchor::MiddleCenter && CurrentSprite() ? CurrentSprite()->pivot : PivotOf(anchor);
}

// The pivot is a fraction of the size, and lies at the object's origin. For 50 pixels at 100 per
// unit, a scale of -2 and a pivot of 0, the width is -1 and the centre -0.5, so the sprite extends
// from 0 to the left.
Bounds Kit2dSprite::GetBounds() const {
    const Vector2 pivot = Pivot(), size = Dimensions() / (collection ? collection->pixelsPerUnit : PixelsPerUnit);
    const float width = size.x * scale.x, height = size.y * scale.y;
    return {{(0.5f - pivot.x) * width, (0.5f - pivot.y) * height, 0}, {width / 2, height / 2, 0}};
}

// The mesh.

void Kit2dSprite::Build() {
    if (!mesh) return; // OnWake builds the mesh later
    const ::Bounds box = GetBounds();
    // Shared by all sprites to reuse its memory. It must be cleared each time, and MakeShape must
    // not start another Build.
    static Shape shape;
    shape.vertices.clear();
    shape.coordinates.clear();
    shape.triangles.clear();
    if (const SpriteDefinition* sprite = CurrentSprite()) {
        MakeShape(shape, *sprite, Dimensions());
        const Vector3 corner = box.Min(), unitsPerPixel = scale / collection->pixelsPerUnit;
        const Rect& uv = sprite->uv;
        for (Vector3& each : shape.vertices) each = corner + ::Scale(each, unitsPerPixel);
        // From a fraction of the sprite to its place in the texture: with uv.x 0.25 and a width of
        // 0.5, 0.5 becomes 0.5 and 1 becomes 0.75.
        for (Vector2& each : shape.coordinates) each = {uv.x + each.x * uv.width, uv.y + each.y * uv.height};
        const std::shared_ptr<Material>& wanted = collection->MaterialWith(shaderName);
        // Compares with the material applied last, not with the current one, so a rebuild doesn't
        // replace a material set by other code.
        if (std::exchange(collectionMaterial, wanted.get()) != wanted.get()) SetSharedMaterial(wanted);
    } else if (!collectionMaterial) {
        SetSharedMaterial(nullptr); // releases the texture of the last collection
    }
    mesh->SetVertices(shape.vertices);
    mesh->SetTextureCoordinates(shape.coordinates);
    mesh->SetTriangles(shape.triangles);
    // Needs the new vertices, because it writes one colour for each.
    Paint();
    VisibleRenderers::Changed(this);

    // Only an existing collider is adjusted. Its depth is kept, and its size is made positive for
    // mirrored sprites.
    if (const auto collider = createBoxCollider ? Object().Get<BoxCollider>() : nullptr) {
        collider->center = {box.center.x, box.center.y, collider->center.z};
        collider->size = {std::fabs(box.Size().x), std::fabs(box.Size().y), collider->size.z};
    }
}

void Kit2dSprite::Paint() {
    static std::vector<Color32> colors;
    colors.assign(mesh->Vertices().size(), Color32::Of(color));
    mesh->SetColors(colors);
}

void Kit2dSprite::Shape::AddQuad(const Vector2 (&pixels)[4], const Vector2 (&part)[4]) {
    const int first = static_cast<int>(vertices.size());
    for (const Vector2& each : pixels) vertices.push_back({each.x, each.y, 0});
    coordinates.insert(coordinates.end(), part, part + 4);
    for (const int corner : {0, 1, 2, 2, 3, 0}) triangles.push_back(first + corner);
}

void Kit2dSprite::Shape::AddQuad(Rect at, Rect part) {
    // The negated test also skips negative and NaN sizes, such as those of crossed clip corners.
    if (!(at.width > 0 && at.height > 0)) return;
    AddQuad({{at.x, at.y}, {at.x, at.Top()}, {at.Right(), at.Top()}, {at.Right(), at.y}},
            {{part.x, part.y}, {part.x, part.Top()}, {part.Right(), part.Top()}, {part.Right(), part.y}});
}

void Kit2dSprite::MakeShape(Shape& shape, const SpriteDefinition&, Vector2 size) const {
    shape.AddQuad(Rect{0, 0, size.x, size.y}, Rect{0, 0, 1, 1});
}

// The other kinds.

SpriteBorder Kit2dSlicedSprite::Border() const {
    return border.value_or(CurrentSprite() ? CurrentSprite()->border : SpriteBorder{});
}

void Kit2dSlicedSprite::SetBorder(SpriteBorder pixels) {
    border = pixels;
    Build();
}

void Kit2dSlicedSprite::MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const {
    // The sprite's size is a divisor below, so it must be above 0.
    if (!(size.x > 0 && size.y > 0 && sprite.size.x > 0 && sprite.size.y > 0)) return;
    const SpriteBorder b = Border();
    // If the borders don't fit, they shrink by the same factor in both directions, so round corners stay round.
    const float fit =
        std::min(size.x / std::max(size.x, b.left + b.right), size.y / std::max(size.y, b.bottom + b.top));
    // For a width of 30 and borders of 20 and 20, fit is 0.75 and x is 0, 15, 15, 30: the middle
    // column is empty. `u` uses the full borders, so a shrunken corner still shows its whole
    // picture.
    const float x[] = {0, b.left * fit, size.x - b.right * fit, size.x};
    const float y[] = {0, b.bottom * fit, size.y - b.top * fit, size.y};
    const float u[] = {0, b.left / sprite.size.x, 1 - b.right / sprite.size.x, 1};
    const float v[] = {0, b.bottom / sprite.size.y, 1 - b.top / sprite.size.y, 1};
    // Neighbouring quads share vertices, so there is no gap between them.
    for (int row = 0; row < 4; row++)
        for (int column = 0; column < 4; column++) {
            shape.vertices.push_back({x[column], y[row], 0});
            shape.coordinates.push_back({u[column], v[row]});
            // The last row and column have no neighbour to form a quad with, and empty cells are
            // skipped. Their vertices are added all the same, because the indices count on 4 per
            // row.
            if (row == 3 || column == 3 || x[column + 1] <= x[column] || y[row + 1] <= y[row]) continue;
            for (const int corner : {0, 4, 5, 5, 1, 0}) shape.triangles.push_back(row * 4 + column + corner);
        }
}

void Kit2dTiledSprite::MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const {
    constexpr float mostTiles = 65536;
    const Vector2 tile = sprite.size;
    if (!(tile.x > 0 && tile.y > 0 && size.x > 0 && size.y > 0)) return;
    // The + 1 accounts for the cut tile at the end of each axis. Above the limit, the shape stays
    // empty.
    if (!((size.x / tile.x + 1) * (size.y / tile.y + 1) <= mostTiles))
        return PlatformLog::Error(Object().name + ": too many tiles of " + sprite.name);
    for (float y = 0; y < size.y; y += tile.y)
        for (float x = 0; x < size.x; x += tile.x) {
            // The last tile is cut, not squeezed: a width of 50 with tiles of 20 ends with a quad
            // of 10 that shows the left half of the sprite.
            const float width = std::min(tile.x, size.x - x), height = std::min(tile.y, size.y - y);
            shape.AddQuad(Rect{x, y, width, height}, Rect{0, 0, width / tile.x, height / tile.y});
        }
}

void Kit2dClippedSprite::NameFields(Fields& f) {
    Kit2dSprite::NameFields(f);
    f("clipBottomLeft", clipBottomLeft);
    f("clipTopRight", clipTopRight);
}

// Cuts quad and texture by the same fractions, so the visible part stays where it was: with
// clipTopRight (0.5, 1), a sprite of 40 pixels shows its left half on the first 20. GetBounds
// still gives the whole size.
void Kit2dClippedSprite::MakeShape(Shape& shape, const SpriteDefinition&, Vector2 size) const {
    const float left = Clamp01(clipBottomLeft.x), bottom = Clamp01(clipBottomLeft.y);
    const Rect part{left, bottom, Clamp01(clipTopRight.x) - left, Clamp01(clipTopRight.y) - bottom};
    shape.AddQuad(Rect{part.x * size.x, part.y * size.y, part.width * size.x, part.height * size.y}, part);
}
