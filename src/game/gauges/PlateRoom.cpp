#include "game/gauges/PlateRoom.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/PerRun.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/layout/Arrangement.h"

COMPONENT(PlateRoom);

static constexpr float Highest = 2, Speed = 4; // above its place, and so much a second
static constexpr float Slack = 0.04f;             // they may overlap so far
static PerRun<std::vector<Ref<PlateRoom>>> all;   // each makes way for those before it

void PlateRoom::NameFields(Fields& f) { f("stays", stays); }
void PlateRoom::OnEnable() { all->insert(stays ? all->begin() : all->end(), this); }
void PlateRoom::OnDisable() { std::erase(*all, this); }

static bool Collide(const Rect& a, const Rect& b) {
    return a.x + Slack < b.Right() && b.x + Slack < a.Right() && a.y + Slack < b.Top() && b.y + Slack < a.Top();
}

/// The room of the lines that show, in the field, as if it hadn't made way.
Rect PlateRoom::AtRest() const {
    std::optional<Rect> lines;
    for (int i = 0; i < Object().ChildCount(); i++) {
        const SceneObject& line = *Object().Child(i);
        const Rect room = line.ActiveSelf() ? RoomOf(line) : Rect{};
        if (room.width <= 0) continue;
        const Rect placed = Placed(room, Matrix4::Placement(line.LocalPosition(), {}, line.LocalScale()));
        lines = lines ? Union(*lines, placed) : placed;
    }
    const SceneObject& head = *Object().Parent();
    return Placed(lines.value_or(Rect{}), Matrix4::Placement(head.Position(), {}, head.WorldScale()));
}

void PlateRoom::OnLateFrame() {
    const Rect rest = taken = AtRest();
    if (stays) return;
    for (bool moved = true; std::exchange(moved, false);)
        for (const auto& other : *all) {
            if (other == this) break;
            if (Collide(taken, other->taken)) {
                taken.y = other->taken.Top();
                moved = true;
            }
        }
    float rise = taken.y - rest.y;
    const bool fits = rise <= Highest;
    if (!fits) {
        taken = {};
        rise = 0;
    }
    const Vector3 now = Object().LocalPosition();
    const float step = Speed * Clock::DeltaTime();
    Object().SetLocalPosition(
        {0, now.y + std::clamp(rise / Object().Parent()->WorldScale().y - now.y, -step, step), now.z});
    Object().SetLocalScale(fits ? Vector3{1, 1, 1} : Vector3{});
}
