#pragma once
#include "ground/ui/framework/layout/Arrangement.h"

/// A row that becomes a column in portrait, so that each child can be larger.
class UprightColumn : public Row {
protected:
    Vector2 Place(std::vector<Piece>& pieces) const override;
};
