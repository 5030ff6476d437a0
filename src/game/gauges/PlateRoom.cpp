#include "game/gauges/PlateRoom.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/PerRun.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "ground/ui/framework/layout/Arrangement.h"

COMPONENT(PlateRoom);

static constexpr float Highest = 0.62f, Furthest = 0.45f; // the furthest a name may move up, and to the side
static constexpr float Speed = 4;                         // units per second
static constexpr float Slack = 0.04f, Gap = 0.13f;        // allowed vertical overlap, and minimum horizontal distance
static PerRun<std::vector<Ref<PlateRoom>>> all;           // the names are placed in this order

void PlateRoom::NameFields(Fields& f) {
    f("stays", stays);
    f("more", more);
}
void PlateRoom::OnEnable() { all->insert(stays ? all->begin() : all->end(), this); }
void PlateRoom::OnDisable() { std::erase(*all, this); }

static bool AreAtOneHeight(const Rect& a, const Rect& b) {
    return std::min(a.Top(), b.Top()) - std::max(a.y, b.y) > Slack;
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
        each->isLeftOut = false;
    }
    if (!FindRoomForAll()) FindRoomForAll(); // try again: around a name without room, plates now show fewer lines
}

bool PlateRoom::FindRoomForAll() {
    Row row;
    bool have = true;
    for (const auto& each : *all) {
        each->FindRoom(row);
        each->isLeftOut = HasArea(each->whole) && each->taken.width <= 0;
        have &= !each->isLeftOut;
    }
    return have;
}

bool PlateRoom::IsInCrowd() const {
    constexpr int crowd = 3; // number of names that make a crowd, including this one
    int covering = 0;
    for (const auto& each : *all) {
        const Rect& other = each->whole;
        if (!each->more.empty() && HasArea(other) && AreAtOneHeight(whole, other) &&
            std::min(whole.Right(), other.Right()) + Gap > std::max(whole.x, other.x))
            covering += each->isLeftOut ? crowd - 1 : 1;
    }
    return HasArea(whole) && covering >= crowd;
}

void PlateRoom::FindRoom(Row& row) {
    for (size_t count = IsInCrowd() ? more.size() : 0; count <= more.size(); count++)
        if (FitsWithout(count, row)) return;
    taken = {};
}

bool PlateRoom::FitsWithout(size_t count, Row& row) {
    without = count;
    drawn = wanted = count > 0 ? RoomAtHead(count) : whole;
    if (wanted.width <= 0) return false;
    if (count > 0) wanted.x = Object().Parent()->Position().x - wanted.width / 2;
    taken = wanted;
    const auto middle = [](const PlateRoom* each) { return CenterOf(each->wanted).x; };
    const auto place = row.insert(std::ranges::upper_bound(row, middle(this), {}, middle), this);
    for (const float height : HeightsToTry(row)) {
        taken.y = height;
        if (stays || Spread(row)) return true;
    }
    row.erase(place);
    return false;
}

/// Returns the heights at which the name may be placed, from lowest to highest.
std::vector<float> PlateRoom::HeightsToTry(const Row& row) const {
    std::vector<float> heights{wanted.y};
    for (const PlateRoom* other : row) {
        const float above = other->taken.Top();
        const bool isOver = other->taken.x < wanted.Right() + Gap && wanted.x < other->taken.Right() + Gap;
        if (other != this && isOver && above > wanted.y && above <= wanted.y + Highest) heights.push_back(above);
    }
    std::ranges::sort(heights);
    heights.erase(std::ranges::unique(heights).begin(), heights.end());
    return heights;
}

/// Pushes the names to the right (1) or left (-1). For the left, x is negated, so that values increase in both cases.
std::vector<PlateRoom::Edge> PlateRoom::PushedOn(const Row& row, int way) {
    float widest = 0;
    for (const PlateRoom* each : row) widest = std::max(widest, each->taken.width);
    const float far = widest + Gap + 2 * Furthest; // names further away can't be in the way
    const auto middle = [&](size_t i) { return CenterOf(row[i]->wanted).x; };
    std::vector<Edge> edges(row.size());
    for (size_t n = 0; n < row.size(); n++) {
        const size_t i = way > 0 ? n : row.size() - 1 - n;
        const PlateRoom& own = *row[i];
        Edge& edge = edges[i];
        edge.pushed = own.wanted.x * static_cast<float>(way);
        edge.least = edge.pushed - (own.stays ? 0 : Furthest);
        for (size_t j = i - way; j < row.size() && std::fabs(middle(i) - middle(j)) < far; j -= way) {
            const PlateRoom& last = *row[j];
            if ((own.stays && last.stays) || !AreAtOneHeight(own.taken, last.taken)) continue;
            const float width = (way > 0 ? last : own).taken.width + Gap;
            edge.pushed = std::max(edge.pushed, edges[j].pushed + width);
            edge.least = std::max(edge.least, edges[j].least + width);
        }
    }
    return edges;
}

bool PlateRoom::Spread(const Row& row) {
    const auto right = PushedOn(row, 1), left = PushedOn(row, -1);
    for (size_t i = 0; i < row.size(); i++)
        if (right[i].least > -left[i].least) return false;
    for (size_t i = 0; i < row.size(); i++) { // both neighbours move half the distance
        const float furthestRight = std::min(right[i].pushed, -left[i].least);
        const float furthestLeft = std::max(-left[i].pushed, right[i].least);
        row[i]->taken.x = (furthestLeft + furthestRight) / 2;
    }
    return true;
}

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
