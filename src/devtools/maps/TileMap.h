#pragma once
#include "engine/Component.h"

#include <string>
#include <vector>

/// A small map of tiles on layers, as a test scene says it: a text a row, from the top; a blank has no tile.
class TileMap : public Component {
public:
    struct Layer {
        std::vector<std::string> rows;
        void NameFields(Fields& f);
    };
    int width = 0, height = 0; // in cells
    std::vector<Layer> layers;

    /// The tile of a cell, counted from the lower left; -1 where there is none.
    int GetTile(int x, int y, int layer) const;
    void NameFields(Fields& f) override;
};
