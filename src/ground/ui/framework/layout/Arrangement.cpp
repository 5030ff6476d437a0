#include "ground/ui/framework/layout/Arrangement.h"

#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "ground/ui/widgets/toolkit/Kit2dUITweenItem.h"

COMPONENT(Cell);
COMPONENT(Row);
COMPONENT(Column);
COMPONENT(Grid);

/// Like Get, but faster, as it is called for each row in every frame. The type check is cached, since its result never
/// changes.
template <class T>
static const T* QuickGet(const SceneObject& object) {
    static std::unordered_map<const ComponentType*, bool> fits;
    for (const Component* each : object.Components()) {
        const auto [known, isNew] = fits.try_emplace(&each->Type());
        if (isNew) known->second = dynamic_cast<const T*>(each);
        if (known->second) return static_cast<const T*>(each);
    }
    return nullptr;
}

bool IsUpright() {
    const auto camera = Kit2dCamera::OfUI();
    return camera && camera->ShowsPortrait();
}

static Rect RoomOf(const Cell& cell) { return RectAround(AnchorOffset(cell.anchor, cell.size) * -1, cell.size); }
static Rect RoomWithoutCell(const SceneObject& object);

Rect RoomOf(const SceneObject& object) {
    const Cell* cell = QuickGet<Cell>(object);
    return cell ? RoomOf(*cell) : RoomWithoutCell(object);
}

/// Returns nothing for an object that is hidden or `apart`.
static std::optional<Rect> RoomInParent(const SceneObject& object, Vector3 at) {
    if (!object.ActiveSelf()) return {};
    const Cell* cell = QuickGet<Cell>(object);
    if (cell && cell->apart) return {};
    const auto tween = QuickGet<Kit2dUITweenItem>(object); // a shrinking button mustn't move its neighbours
    const Vector3 scale = tween ? tween->RestScale() : object.LocalScale();
    return Placed(cell ? RoomOf(*cell) : RoomWithoutCell(object), Matrix4::Placement(at, {}, scale));
}

static Rect RoomWithoutCell(const SceneObject& object) {
    if (const auto sprite = object.Get<Kit2dSprite>()) return Placed(RectOf(sprite->GetBounds()), {});
    if (const auto text = object.Get<CustomTextMesh>()) {
        const Vector2 size{text->GetTextMeshWidth(), text->GetTextMeshHeight()};
        return RectAround(AnchorOffset(static_cast<RectPos>(text->Textanchor()), size) * -1, size);
    }
    if (const auto box = object.Get<BoxCollider>()) {
        const auto tween = object.Get<Kit2dUITweenItem>();
        return tween ? tween->RestArea() : RectAround(box->center.XY(), box->size.XY());
    }
    if (const auto arrangement = object.Get<Arrangement>()) return arrangement->Arrange();
    std::optional<Rect> all;
    for (int i = 0; i < object.ChildCount(); i++) {
        const SceneObject& child = *object.Child(i);
        const auto room = RoomInParent(child, child.LocalPosition());
        if (room && SizeOf(*room) != Vector2{}) all = all ? Union(*all, *room) : *room;
    }
    return all.value_or(Rect{});
}

void Cell::NameFields(Fields& f) {
    InPixels(f, "size", size);
    f("anchor", anchor);
    f("apart", apart);
}

void Arrangement::NameFields(Fields& f) {
    f("anchor", anchor);
    InPixels(f, "padding", padding);
}

void Arrangement::OnLateFrame() { Arrange(); }

Rect Arrangement::Arrange() {
    pieces.clear();
    for (int i = 0; i < Object().ChildCount(); i++)
        if (const auto room = RoomInParent(*Object().Child(i), {}))
            pieces.push_back({Object().Child(i).Get(), *room, {}});
    const Vector2 size = Place(pieces) + padding * 2;
    Rect whole = RectAround(AnchorOffset(anchor, size) * -1, size);

    Ref<Kit2dUIScrollableArea> area = Object().GetInParents<Kit2dUIScrollableArea>();
    if (area && area->contentContainer != &Object()) area = nullptr;
    const bool scrollsDown = area && area->scrollAxes == Axes::YAxis;
    if (scrollsDown) whole.y = -size.y;
    else if (area) whole.x = 0;

    for (const Piece& each : pieces) {
        const Vector2 center{whole.x + padding.x + each.center.x, whole.Top() - padding.y - each.center.y};
        const Vector2 origin = center - CenterOf(each.room);
        const Vector3 now = each.object->LocalPosition();
        if (now.XY() != origin) each.object->SetLocalPosition({origin.x, origin.y, now.z});
    }
    if (const float length = scrollsDown ? size.y : size.x; area && area->ContentLength() != length)
        area->SetContentLength(length);
    return whole;
}

void Row::NameFields(Fields& f) {
    Arrangement::NameFields(f);
    InPixels(f, "space", space);
    InPixels(f, "length", length);
    InPixels(f, "uprightLength", uprightLength);
    f("align", align);
}

Vector2 Row::Place(std::vector<Piece>& pieces) const {
    if (uprightLength > 0 && IsUpright()) return PlaceInLines(pieces);
    return LineUp(pieces, &Vector2::x, &Vector2::y, length);
}

Vector2 Row::PlaceInLines(std::vector<Piece>& pieces) const {
    Vector2 whole;
    for (size_t first = 0, next = 0; first < pieces.size(); first = next) {
        float taken = 0;
        do taken += pieces[next++].room.width + space;
        while (next < pieces.size() && taken + pieces[next].room.width <= uprightLength);

        const std::span line(&pieces[first], next - first);
        const Vector2 size = LineUp(line, &Vector2::x, &Vector2::y, length > 0 && line.size() > 1 ? uprightLength : 0);
        const float top = first > 0 ? whole.y + space : 0;
        for (Piece& each : line) each.center = each.center + Vector2{size.x / -2, top};
        whole = {std::max(whole.x, size.x), top + size.y};
    }
    for (Piece& each : pieces) each.center.x += whole.x / 2;
    return whole;
}

Vector2 Row::LineUp(std::span<Piece> pieces, float Vector2::*along, float Vector2::*across, float toFill) const {
    Vector2 whole;
    for (const Piece& each : pieces) {
        whole.*along += SizeOf(each.room).*along;
        whole.*across = std::max(whole.*across, SizeOf(each.room).*across);
    }
    const auto gaps = static_cast<float>(std::max<size_t>(pieces.size(), 1) - 1);
    const float gap = gaps > 0 && toFill > 0 ? std::max(space, (toFill - whole.*along) / gaps) : space;
    whole.*along = std::max(toFill, whole.*along + gap * gaps);

    float next = 0;
    for (Piece& each : pieces) {
        const Vector2 size = SizeOf(each.room);
        each.center.*along = next + size.*along / 2;
        each.center.*across = (size.*across + (whole.*across - size.*across) * static_cast<float>(align)) / 2;
        next += size.*along + gap;
    }
    return whole;
}

Vector2 Column::Place(std::vector<Piece>& pieces) const {
    if (uprightLength > 0 && IsUpright()) return Row::Place(pieces);
    return LineUp(pieces, &Vector2::y, &Vector2::x, length);
}

void Grid::NameFields(Fields& f) {
    Arrangement::NameFields(f);
    f("columns", columns);
    f("uprightColumns", uprightColumns);
    InPixels(f, "cell", cell);
    InPixels(f, "space", space);
}

Vector2 Grid::Place(std::vector<Piece>& pieces) const {
    if (pieces.empty()) return {};
    Vector2 size = cell;
    if (size == Vector2{})
        for (const Piece& each : pieces) size = {std::max(size.x, each.room.width), std::max(size.y, each.room.height)};
    const Vector2 pitch = size + space;
    const auto perLine = static_cast<size_t>(std::max(1, uprightColumns > 0 && IsUpright() ? uprightColumns : columns));
    for (size_t i = 0; i < pieces.size(); i++) {
        const auto column = static_cast<float>(i % perLine), line = static_cast<float>(i / perLine);
        pieces[i].center = Vector2{pitch.x * column, pitch.y * line} + size / 2;
    }
    return {pitch.x * static_cast<float>(perLine) - space.x, pieces.back().center.y + size.y / 2};
}
