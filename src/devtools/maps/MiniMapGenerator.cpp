/*
 * Turns the layers of a TileMap into a small texture and hands it to a sprite. OnStart finds the
 * map and starts MakeTexture, which has ReadMap fill a grid of flags for each target layer and
 * then lets Paint colour the picture from these grids. Paint doesn't ask the map for tiles itself,
 * so the grids must be filled first and must match the map's current size.
 */
#include "devtools/maps/MiniMapGenerator.h"

#include "engine/Fields.h"
#include "engine/draw/Screen.h"
#include "ground/core/Debugs.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"

COMPONENT(MiniMapGenerator);

void MiniMapGenerator::MiniMapTile::NameFields(Fields& f) {
    f("color", color);
    f("layer", layer);
    f("additionalPixels", additionalPixels);
}

void MiniMapGenerator::NameFields(Fields& f) {
    f("targetLayers", targetLayers);
    f("target", target);
}

void MiniMapGenerator::OnStart() {
    map = Object().Get<TileMap>();
    Debugs::LogFormat("{0},{1}", Screen::Width(), Screen::Height());
    StartRoutine(MakeTexture());
}

Routine MiniMapGenerator::MakeTexture() {
    co_yield ReadMap();
    co_yield Yield{Yield::Until::EndOfFrame};
    const auto texture = std::make_shared<Texture>(Paint());
    texture->smooth = false; // keeps the cells square and sharp
    target->Create(target->spriteCollectionSize, texture, target->anchor);
}

Routine MiniMapGenerator::ReadMap() {
    for (MiniMapTile& tiles : targetLayers) {
        // Replaces the old grid with zeros in the map's size, so reading again leaves nothing
        // behind.
        tiles.map.assign(static_cast<size_t>(map->width), std::vector<int>(static_cast<size_t>(map->height)));
        // GetTile returns -1 for a blank cell, which becomes 0 here; a tile becomes 1.
        for (int x = 0; x < map->width; x++)
            for (int y = 0; y < map->height; y++)
                tiles.map[static_cast<size_t>(x)][static_cast<size_t>(y)] = map->GetTile(x, y, tiles.layer) >= 0;
    }
    // The loops above don't yield, so this line is what makes the function a coroutine.
    co_yield nullptr;
}

// Each cell is cleared first. This also erases what larger blocks of earlier cells have painted there.
Picture MiniMapGenerator::Paint() const {
    const int width = map->width, height = map->height;
    Picture picture(width, height);
    // The end coordinates are exclusive: (x, y, x + 1, y + 1) is a single pixel.
    const auto fill = [&](int x0, int y0, int x1, int y1, Color color) {
        for (int x = x0; x < x1; x++)
            for (int y = y0; y < y1; y++) picture.At(x, y) = Color32::Of(color);
    };
    for (int x = 0; x < width; x++)
        for (int y = 0; y < height; y++) {
            fill(x, y, x + 1, y + 1, {0, 0, 0, 0});
            for (const MiniMapTile& tiles : targetLayers) {
                if (!tiles.map[static_cast<size_t>(x)][static_cast<size_t>(y)]) continue;
                const int p = tiles.additionalPixels;
                // With p = 0 the block below would be empty, because its end is exclusive, so a
                // single pixel needs its own case.
                if (p == 0) fill(x, y, x + 1, y + 1, tiles.color);
                else
                    fill(std::max(x - p, 0), std::max(y - p, 0), std::min(x + p, width - 1),
                         std::min(y + p, height - 1), tiles.color);
            }
        }
    constexpr Color black{0, 0, 0};
    // The frame is painted last, over the outermost cells: with a height of 16, these are rows 0
    // and 15.
    for (const int y : {0, height - 1}) fill(0, y, width, y + 1, black);
    for (const int x : {0, width - 1}) fill(x, 0, x + 1, height, black);
    return picture;
}
