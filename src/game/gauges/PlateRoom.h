#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

/// Keeps the names of characters who stand close together from overlapping: names move a little to the side, or up by a
/// line or two, so that it stays clear whose name is whose. In a crowd, or if there isn't enough space, the other lines
/// of the name plates are hidden. A name that still doesn't fit is hidden until it does.
class PlateRoom : public Component {
public:
    bool stays = false;                 // if true, this name never moves: the others make room
    std::vector<Ref<SceneObject>> more; // lines that may be hidden, starting with the first

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    using Row = std::vector<PlateRoom*>; // placed names, sorted by their owners' positions from left to right
    struct Edge {                        // the left edge of a name
        // pushed: where the previous names push this one; least: its smallest possible position
        float pushed, least;
    };
    static void Arrange();
    static bool FindRoomForAll(); // false if a name had to be hidden
    Rect RoomAtHead(size_t without) const;
    bool IsInCrowd() const;
    void FindRoom(Row& row);
    bool FitsWithout(size_t count, Row& row);
    std::vector<float> HeightsToTry(const Row& row) const;
    static bool Spread(const Row& row); // moves names sideways; false if that isn't enough
    static std::vector<Edge> PushedOn(const Row& row, int way);
    void Approach();

    Rect whole, drawn;  // the name's area if it isn't moved: with all lines, and with only the visible ones
    Rect wanted, taken; // the area centred over the head, and the final area; empty if there is none
    size_t without = 0; // how many lines of `more` are hidden
    bool isLeftOut = false;
};
