#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// Keeps the names over heads that stand close together apart: they move a little aside, or up by a line or two, so
/// that one still sees whose each is. In a crowd, or where there is no room so near, they do without what else they
/// tell. One that still has none doesn't show until it has.
class PlateRoom : public Component {
public:
    bool stays = false;                 // others make way for it
    std::vector<Ref<SceneObject>> more; // what it can do without; the first one goes first

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    using Row = std::vector<PlateRoom*>; // those that have room, from left to right by their owners
    struct Edge {                        // the left one of a name
        float pushed, least;             // where those before it push it, and how far at least if they give way
    };
    static void Arrange();
    static bool FindRoomForAll(); // false if one is left out
    Rect RoomAtHead(size_t without) const;
    bool IsInCrowd() const;
    void FindRoom(Row& row);
    bool FitsWithout(size_t count, Row& row);
    std::vector<float> HeightsToTry(const Row& row) const;
    static bool Spread(const Row& row); // aside; false if that isn't enough
    static std::vector<Edge> PushedOn(const Row& row, int way);
    void Approach();

    Rect whole, drawn;   // in the field, as if it hadn't made way: with all its lines, and with those that show
    Rect wanted, taken;  // centered over the head, and where there is room; empty for one without
    size_t without = 0; // so much of `more`
    bool isLeftOut = false;
};
