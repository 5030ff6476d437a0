#pragma once
#include "devtools/maps/TileMap.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"

/// Shows a picture over the screen. Its position is a fraction of the screen. Its size is that of the texture, that of
/// the tile map, or also a fraction of the screen. It is only placed once, in OnStart.
class RelativeGUIPosition : public Component {
public:
    Ref<Camera> targetCamera; // the camera whose area is used as the screen
    float relativeX = 0, relativeY = 0, relativeSizeX = 0, relativeSizeY = 0;
    bool useTextureSize = false, useTileMapSettings = true;
    std::shared_ptr<Texture> rawMiniMap; // contains the tile map's picture below row 255
    Ref<TileMap> mapData;
    std::shared_ptr<Texture> overlay;
    Rect pixelInset; // final position, from the screen's lower left corner

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    void ShowMapPart(int width, int height);
};
