#pragma once
#include "devtools/bench/ScreenButtons.h"
#include "devtools/maps/TileMap.h"
#include "engine/SceneObject.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"

class Kit2dSpriteFromTexture;

/// Paints the tile map beside it in small, a pixel a cell, in a black frame.
class MiniMapGenerator : public Component {
public:
    struct MiniMapTile {
        Color color;
        int layer = 0;
        std::vector<std::vector<int>> map; // by x and y: 1 where there is a tile
        int additionalPixels = 0;          // around the cell; a cell without any is one pixel
        void NameFields(Fields& f);
    };
    Ref<TileMap> map;
    std::vector<MiniMapTile> targetLayers; // later ones paint over earlier ones
    Ref<Kit2dSpriteFromTexture> target;

    Picture Paint() const;

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    Routine MakeTexture();
    Routine ReadMap();
};

/// Shows what a second camera sees in the upper right corner of the screen.
class GUIMiniMap : public Component {
public:
    std::shared_ptr<Material> renderMaterial;
    std::shared_ptr<RenderTexture> renderTexture;
    float scale = 1;
    bool adaptToScreenSize = false; // makes both at the start
    float screenToMapRatio = 5;
    Ref<Camera> GUICamera;
    Rect GUIRect;         // in pixels of the screen, from its upper left corner
    bool drawBox = false; // an invisible button over it

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    void ShowPicture();
    ScreenButtons buttons{this};
};
