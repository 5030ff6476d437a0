#pragma once
#include "engine/Component.h"

#include <string>
#include <vector>

/// A small map with layers of tiles, as written in a test scene: each text is a row, from top to bottom, and a blank
/// means no tile.
class TileMap : public Component {
public:
    struct Layer {
        std::vector<std::string> rows;
        void NameFields(Fields& f);
    };
    int width = 0, height = 0; // in cells
    std::vector<Layer> layers;

    /// The tile of a cell, counted from the lower left corner; -1 if there is none.
    int GetTile(int x, int y, int layer) const;
    void NameFields(Fields& f) override;
};
