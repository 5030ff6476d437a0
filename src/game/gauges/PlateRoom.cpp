#include "game/gauges/PlateRoom.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/PerRun.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/layout/Arrangement.h"

COMPONENT(PlateRoom);

static constexpr float Highest = 0.62f, Furthest = 0.45f; // above the head, and beside it
static constexpr float Speed = 4;                         // so much a second
static constexpr float Slack = 0.04f, Gap = 0.13f;        // they may overlap so far in height, and stand so far apart
static PerRun<std::vector<Ref<PlateRoom>>> all;           // each finds its room after those before it

void PlateRoom::NameFields(Fields& f) {
    f("stays", stays);
    f("more", more);
}
void PlateRoom::OnEnable() { all->insert(stays ? all->begin() : all->end(), this); }
void PlateRoom::OnDisable() { std::erase(*all, this); }

/// How far one covers the other along the map; nothing where they are on different heights.
static float Covered(const Rect& a, const Rect& b) {
    if (a.width <= 0 || b.width <= 0 || std::min(a.Top(), b.Top()) - std::max(a.y, b.y) <= Slack) return 0;
    return std::max(0.f, std::min(a.Right(), b.Right()) - std::max(a.x, b.x) + Gap);
}

Rect PlateRoom::RoomAtHead(size_t without) const {
    std::optional<Rect> lines;
    for (int i = 0; i < Object().ChildCount(); i++) {
        const SceneObject& line = *Object().Child(i);
        const auto place = std::ranges::find_if(more, [&](const auto& each) { return each == &line; });
        const bool shows = line.ActiveSelf() && place - more.begin() >= static_cast<std::ptrdiff_t>(without);
        const Rect room = shows ? RoomOf(line) : Rect{};
        if (room.width <= 0) continue;
        const Vector3 scale = place == more.end() ? line.LocalScale() : Vector3{1, 1, 1};
        const Rect placed = Placed(room, Matrix4::Placement(line.LocalPosition(), {}, scale));
        lines = lines ? Union(*lines, placed) : placed;
    }
    const SceneObject& head = *Object().Parent();
    return Placed(lines.value_or(Rect{}), Matrix4::Placement(head.Position(), {}, head.WorldScale()));
}

void PlateRoom::OnLateFrame() {
    if (all->front() == this) Arrange();
    if (!stays) Approach();
}

void PlateRoom::Arrange() {
    for (const auto& each : *all) {
        each->whole = each->RoomAtHead(0);
        each->taken = {};
    }
    for (const auto& each : *all) each->FindRoom();
}

bool PlateRoom::IsInCrowd() const {
    constexpr int crowd = 3; // with this one
    const auto isBeside = [this](const auto& each) { return !each->more.empty() && Covered(whole, each->whole) > 0; };
    return std::ranges::count_if(*all, isBeside) >= crowd;
}

void PlateRoom::FindRoom() {
    for (size_t count = IsInCrowd() ? more.size() : 0; count <= more.size(); count++)
        if (FitsWithout(count)) return;
    taken = {};
}

bool PlateRoom::FitsWithout(size_t count) {
    without = count;
    drawn = wanted = count > 0 ? RoomAtHead(count) : whole;
    if (wanted.width <= 0) return false;
    if (count > 0) wanted.x = Object().Parent()->Position().x - wanted.width / 2;
    taken = {};
    const auto covers = [this](const auto& other) { return other != this && Covered(taken, other->taken) > 0; };
    for (const float height : HeightsToTry()) {
        taken = wanted;
        taken.y = height;
        if (stays || std::ranges::none_of(*all, covers)) return true;
        std::vector<float> before;
        for (const auto& each : *all) before.push_back(each->taken.x);
        if (Spread()) return true;
        for (size_t i = 0; i < before.size(); i++) all->at(i)->taken.x = before[i];
    }
    return false;
}

/// From the lowest on.
std::vector<float> PlateRoom::HeightsToTry() const {
    std::vector<float> heights{wanted.y};
    for (const auto& other : *all) {
        const float above = other->taken.Top();
        const bool isOver = other->taken.x < wanted.Right() && wanted.x < other->taken.Right();
        if (isOver && above > wanted.y && above <= wanted.y + Highest) heights.push_back(above);
    }
    std::ranges::sort(heights);
    return heights;
}

bool PlateRoom::Spread() {
    constexpr int rounds = 12;
    for (int round = 0; round < rounds; round++) {
        bool isFree = true;
        for (size_t i = 0; i < all->size(); i++)
            for (size_t j = 0; j < i; j++) isFree &= !all->at(i)->Push(*all->at(j));
        if (isFree) return true;
    }
    return false;
}

bool PlateRoom::Push(PlateRoom& other) {
    constexpr float leftOver = 0.02f;
    const float covered = stays && other.stays ? 0 : Covered(taken, other.taken);
    if (covered <= leftOver) return false;
    const float side = CenterOf(wanted).x < CenterOf(other.wanted).x ? -1 : 1;
    const float own = stays ? 0 : other.stays ? 1 : 0.5f;
    MoveAside(side * covered * own);
    other.MoveAside(-side * covered * (1 - own));
    return true;
}

void PlateRoom::MoveAside(float by) { taken.x = std::clamp(taken.x + by, wanted.x - Furthest, wanted.x + Furthest); }

void PlateRoom::Approach() {
    const bool fits = taken.width > 0;
    const Vector3 scale = Object().Parent()->WorldScale(), now = Object().LocalPosition();
    const float step = Speed * Clock::DeltaTime();
    const auto approached = [=](float from, float to) { return from + std::clamp(to - from, -step, step); };
    const Vector2 aim = fits ? Vector2{(taken.x - drawn.x) / scale.x, (taken.y - drawn.y) / scale.y} : Vector2{};
    Object().SetLocalPosition({approached(now.x, aim.x), approached(now.y, aim.y), now.z});
    Object().SetLocalScale(fits ? Vector3{1, 1, 1} : Vector3{});
    for (size_t i = 0; i < more.size(); i++) more[i]->SetLocalScale(i < without ? Vector3{} : Vector3{1, 1, 1});
}
