/*
 * Describes one tile of a layer and converts it to and from rows of text. The names in ReadByCsv,
 * the indices in ApplyReadableCommand and the order of the fields must match, since values are
 * assigned by position.
 */
#pragma once
#include "engine/Format.h"
#include "ground/data/db/Record.h"
#include "ground/data/tables/IReadable.h"

/// A ground tile that belongs to a separate layer.
struct LayerTileData {
    int x, y; // column and row
    int layer;
    int mapIndex;
    ALL_COLUMNS(x, y, layer, mapIndex)

    // For reading from a comma-separated row.
    std::vector<ReadableCommand> ReadByCsv() const {
        return {{.name = "x"}, {.name = "y"}, {.name = "layer"}, {.name = "mapIndex"}};
    }
    void ApplyReadableCommand(const std::vector<ReadableCommand>& list) {
        *this = {list.at(0).valueInt, list.at(1).valueInt, list.at(2).valueInt, list.at(3).valueInt};
    }
    std::vector<std::string> GetFieldNames() const { return {"x", "y", "layer", "mapIndex"}; }
    std::vector<std::string> GetColumns() const { return {TextOf(x), TextOf(y), TextOf(layer), TextOf(mapIndex)}; }
    // Leaves out the layer, so a tile moved to another layer keeps its key and isUpdated reports
    // the change.
    std::string GetUniqueKey() const { return Format("x{0}y{1}m{2}", x, y, mapIndex); }
    bool isUpdated(const LayerTileData& other) const { return layer != other.layer; }
};
static_assert(IReadable<LayerTileData>);
