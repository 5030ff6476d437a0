#include "ground/ui/framework/layout/UprightColumn.h"

COMPONENT(UprightColumn);

Vector2 UprightColumn::Place(std::vector<Piece>& pieces) const {
    return IsUpright() ? LineUp(pieces, &Vector2::y, &Vector2::x, 0) : Row::Place(pieces);
}
