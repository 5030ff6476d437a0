/*
 * Looks up tiles by cell in rows of text that are stored from the top but counted from the bottom.
 */
#include "devtools/maps/TileMap.h"

#include "engine/Fields.h"

COMPONENT(TileMap);

void TileMap::Layer::NameFields(Fields& f) { f("rows", rows); }

void TileMap::NameFields(Fields& f) {
    f("width", width);
    f("height", height);
    f("layers", layers);
}

int TileMap::GetTile(int x, int y, int layer) const {
    if (layer < 0 || layer >= std::ssize(layers) || x < 0 || y < 0) return -1;
    const auto& rows = layers[static_cast<size_t>(layer)].rows;
    // With 5 rows, y = 1 is row 3, and y = 5 gives -1, which is rejected below.
    const auto row = std::ssize(rows) - 1 - y;
    if (row < 0 || x >= std::ssize(rows[static_cast<size_t>(row)])) return -1;
    const char tile = rows[static_cast<size_t>(row)][static_cast<size_t>(x)];
    return tile == ' ' ? -1 : tile;
}
