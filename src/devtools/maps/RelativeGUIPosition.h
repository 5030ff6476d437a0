#pragma once
#include "devtools/maps/TileMap.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"

/// Puts a picture over the screen, once, at its start: at a place in fractions of the screen, and as large as its
/// texture, as a tile map, or in fractions too.
class RelativeGUIPosition : public Component {
public:
    Ref<Camera> targetCamera; // whose screen it is
    float relativeX = 0, relativeY = 0, relativeSizeX = 0, relativeSizeY = 0;
    bool useTextureSize = false, useTileMapSettings = true;
    std::shared_ptr<Texture> rawMiniMap; // holds the tile map's picture under its 256th row
    Ref<TileMap> mapData;
    std::shared_ptr<Texture> overlay;
    Rect pixelInset; // where it went, from the screen's lower left corner

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    void ShowMapPart(int width, int height);
};
