#pragma once
#include "engine/Component.h"
#include "ground/ui/framework/layout/RectPos.h"

#include <span>
#include <vector>

/*
Rows, columns and grids arrange the active children of their object. They update automatically when a child is added,
removed or resized. In templates, lengths are in pixels:

    "Buttons": {"Row": {"space": 12}, "children": {"cancel": {...}, "ok": {...}}}
    "Lines":   {"Column": {"space": 4, "anchor": "TopLeft", "align": "Start"}, "children": {...}}
    "Slots":   {"Grid": {"columns": 7, "space": [4, 4]}}
    "Shops":   {"Grid": {"columns": 4, "uprightColumns": 2}}
    "Tabs":    {"Row": {"uprightLength": 500}}

If they are the content of a scroll area, they start at its first edge and set its content length.
*/

/// Whether windows use the portrait layout. With a folded screen they use landscape.
bool IsUpright();

/// The space that an object takes up, in its local space: that of its Cell, or else of its sprite, text, touch area or
/// arrangement. If it has none of these, that of its active children.
Rect RoomOf(const SceneObject& object);

/// Sets how much space its object takes up, if that differs from what is visible. Without children it is a gap.
class Cell : public Component {
public:
    Vector2 size;
    RectPos anchor = RectPos::Center; // the point of this space that is at the object's origin
    bool apart = false;               // stays where it is and takes up no space, such as a background or a badge
    void NameFields(Fields& f) override;
};

class Arrangement : public Component {
public:
    RectPos anchor = RectPos::Center; // the point of the whole arrangement that is at the object's origin
    Vector2 padding;                  // around the whole arrangement

    /// Places the children now instead of before the frame is drawn, and returns the space of the whole arrangement.
    Rect Arrange();

    void NameFields(Fields& f) override;
    void OnLateFrame() override;

protected:
    struct Piece {
        SceneObject* object;
        Rect room;      // relative to its origin, in this object's space
        Vector2 center; // the result: distance to the right and down from the upper left corner
    };
    /// Sets the centres and returns the size of the whole arrangement.
    virtual Vector2 Place(std::vector<Piece>& pieces) const = 0;

private:
    std::vector<Piece> pieces; // a member only to reuse its memory
};

/// In a row, Start is the top; in a column, the left.
NAMED_ENUM(LineAlign, int, Start, Middle, End)

class Row : public Arrangement {
public:
    float space = 0;
    float length = 0;        // if there is space left, it is divided among the gaps; two children go to the two ends
    float uprightLength = 0; // in portrait, children beyond this length continue on a new line
    LineAlign align = LineAlign::Middle;
    void NameFields(Fields& f) override;

protected:
    Vector2 Place(std::vector<Piece>& pieces) const override;
    Vector2 LineUp(std::span<Piece> pieces, float Vector2::*along, float Vector2::*across, float toFill) const;

private:
    Vector2 PlaceInLines(std::vector<Piece>& pieces) const;
};

class Column : public Row { // in portrait, `uprightLength` arranges its children in rows of that length
protected:
    Vector2 Place(std::vector<Piece>& pieces) const override;
};

class Grid : public Arrangement {
public:
    int columns = 1;
    int uprightColumns = 0; // number of columns in portrait, if different
    Vector2 cell;           // by default the size of the largest child
    Vector2 space;
    void NameFields(Fields& f) override;

protected:
    Vector2 Place(std::vector<Piece>& pieces) const override;
};
