#include "ground/ui/framework/layout/UprightColumn.h"

#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(UprightColumn);

Vector2 UprightColumn::Place(std::vector<Piece>& pieces) const {
    const auto camera = Kit2dCamera::OfUI();
    if (camera && camera->ShowsPortrait()) return LineUp(pieces, &Vector2::y, &Vector2::x);
    return Row::Place(pieces);
}
