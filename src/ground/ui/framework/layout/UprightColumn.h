#pragma once
#include "ground/ui/framework/layout/Arrangement.h"

/// A row whose children stand one below another while the screen is upright: there each can be larger.
class UprightColumn : public Row {
protected:
    Vector2 Place(std::vector<Piece>& pieces) const override;
};
