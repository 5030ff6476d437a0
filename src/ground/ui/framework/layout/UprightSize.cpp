#include "ground/ui/framework/layout/UprightSize.h"

#include "engine/BoxCollider.h"
#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollbar.h"

COMPONENT(UprightSize);

static Ref<Cell> RoomCell(const SceneObject& object) {
    const auto cell = object.Get<Cell>();
    return cell && !cell->apart ? cell : nullptr;
}

/// The unit of a text's wrapping area in world units.
static float UnitOf(const CustomTextMesh& text) {
    return text.OverflowOptions() == TextWrapMode::AutoScaling ? 0.1f : text.Size();
}

void UprightSize::NameFields(Fields& f) {
    InPixels(f, "size", size);
    f("grown", grown); // saved, so that copies made in portrait know it
    f("isUpright", isUpright);
}

void UprightSize::OnLateFrame() {
    const bool upright = IsUpright();
    if (std::exchange(isUpright, upright) == upright) return;
    if (upright) {
        const Vector2 lying = Now();
        grown = {size.x > 0 ? size.x - lying.x : 0, size.y > 0 ? size.y - lying.y : 0};
    }
    if (grown != Vector2{}) GrowBy(upright ? grown : grown * -1);
}

Vector2 UprightSize::Now() const {
    const SceneObject& object = Object();
    if (const auto cell = RoomCell(object)) return cell->size;
    if (const auto sprite = object.Get<Kit2dSprite>()) return sprite->Dimensions() / PixelsPerUnit;
    if (const auto area = object.Get<Kit2dUIScrollableArea>()) return area->Size();
    if (const auto text = object.Get<CustomTextMesh>()) return text->textArea * UnitOf(*text);
    const auto box = object.Get<BoxCollider>();
    return box ? box->size.XY() : Vector2{};
}

void UprightSize::GrowBy(Vector2 units) {
    const SceneObject& object = Object();
    if (const auto cell = RoomCell(object)) cell->size = cell->size + units;
    if (const auto sprite = object.Get<Kit2dSprite>())
        sprite->SetDimensions(sprite->Dimensions() + units * PixelsPerUnit);
    if (const auto text = object.Get<CustomTextMesh>()) {
        text->textArea = text->textArea + units / UnitOf(*text);
        text->Changed();
    }
    const auto area = object.Get<Kit2dUIScrollableArea>();
    if (!area) {
        if (const auto box = object.Get<BoxCollider>()) box->size = box->size + Vector3{units.x, units.y, 0};
        return;
    }
    if (const auto bar = area->scrollBar) { // at the right or lower edge
        const bool down = area->scrollAxes == Axes::YAxis;
        bar->scrollBarLength += down ? units.y : units.x;
        const Vector3 at = bar->Object().LocalPosition();
        bar->Object().SetLocalPosition(at + (down ? Vector3{units.x / 2, 0} : Vector3{0, units.y / -2}));
    }
    area->SetSize(area->Size() + units);
}
