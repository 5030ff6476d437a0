#pragma once
#include "engine/Component.h"
#include "ground/ui/framework/layout/RectPos.h"

#include <span>
#include <vector>

/*
Rows, columns and grids place the active children of their object, and do so again whenever one comes, goes or changes
its size. In a template, in pixels:

    "Buttons": {"Row": {"space": 12}, "children": {"cancel": {...}, "ok": {...}}}
    "Lines":   {"Column": {"space": 4, "anchor": "TopLeft", "align": "Start"}, "children": {...}}
    "Slots":   {"Grid": {"columns": 7, "space": [4, 4]}}
    "Shops":   {"Grid": {"columns": 4, "uprightColumns": 2}}
    "Tabs":    {"Row": {"uprightLength": 500}}

As the content of a scroll area they start at its leading edge and tell it their length.
*/

/// Whether windows show upright now; a folded screen shows them lying.
bool IsUpright();

/// The room that an object takes, in its own space: that of its Cell, else of its sprite, its text, its touch area or
/// its arrangement; with none of these, that of its active children.
Rect RoomOf(const SceneObject& object);

/// Says what room its object takes, where that isn't what shows; with no children it is a gap.
class Cell : public Component {
public:
    Vector2 size;
    RectPos anchor = RectPos::Center; // the point of the room at the object's origin
    bool apart = false;               // it stays where it is and takes no room: a background, a badge
    void NameFields(Fields& f) override;
};

class Arrangement : public Component {
public:
    RectPos anchor = RectPos::Center; // the point of the whole at the object's origin
    Vector2 padding;                  // around the whole

    /// Places them now, which else happens before the frame is drawn, and gives the room of the whole.
    Rect Arrange();

    void NameFields(Fields& f) override;
    void OnLateFrame() override;

protected:
    struct Piece {
        SceneObject* object;
        Rect room;      // about its origin, in this object's space
        Vector2 center; // to be: right of and below the whole's upper left corner
    };
    /// Sets the centres and gives the size of the whole.
    virtual Vector2 Place(std::vector<Piece>& pieces) const = 0;

private:
    std::vector<Piece> pieces; // kept only for its memory
};

/// Across a row, Start is the top; across a column, the left.
NAMED_ENUM(LineAlign, int, Start, Middle, End)

class Row : public Arrangement {
public:
    float space = 0;
    float length = 0;        // if they leave some of this, the gaps share it: two go to the two ends
    float uprightLength = 0; // on an upright screen what is beyond this goes on in another line
    LineAlign align = LineAlign::Middle;
    void NameFields(Fields& f) override;

protected:
    Vector2 Place(std::vector<Piece>& pieces) const override;
    Vector2 LineUp(std::span<Piece> pieces, float Vector2::*along, float Vector2::*across, float toFill) const;

private:
    Vector2 PlaceInLines(std::vector<Piece>& pieces) const;
};

class Column : public Row { // with an "uprightLength" its children stand in lines on an upright screen
protected:
    Vector2 Place(std::vector<Piece>& pieces) const override;
};

class Grid : public Arrangement {
public:
    int columns = 1;
    int uprightColumns = 0; // while the screen is upright, if other than lying
    Vector2 cell;           // if not said, that of the largest child
    Vector2 space;
    void NameFields(Fields& f) override;

protected:
    Vector2 Place(std::vector<Piece>& pieces) const override;
};
