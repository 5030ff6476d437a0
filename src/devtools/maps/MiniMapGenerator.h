#pragma once
#include "devtools/bench/ScreenButtons.h"
#include "devtools/maps/TileMap.h"
#include "engine/SceneObject.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Material.h"

class Kit2dSpriteFromTexture;

/// Paints a small picture of the TileMap on the same object, with one pixel per cell and a black frame.
class MiniMapGenerator : public Component {
public:
    struct MiniMapTile {
        Color color;
        int layer = 0;
        std::vector<std::vector<int>> map; // [x][y]: 1 if there is a tile
        int additionalPixels = 0;          // extra pixels around each cell
        void NameFields(Fields& f);
    };
    Ref<TileMap> map;
    std::vector<MiniMapTile> targetLayers; // later ones are painted over earlier ones
    Ref<Kit2dSpriteFromTexture> target;

    Picture Paint() const;

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    Routine MakeTexture();
    Routine ReadMap();
};

/// Shows a second camera's view in the upper right corner of the screen.
class GUIMiniMap : public Component {
public:
    std::shared_ptr<Material> renderMaterial;
    std::shared_ptr<RenderTexture> renderTexture;
    float scale = 1;
    // creates the material and the texture in OnStart, with a size that depends on the screen
    bool adaptToScreenSize = false;
    float screenToMapRatio = 5;
    Ref<Camera> GUICamera;
    Rect GUIRect;         // in screen pixels, from the upper left corner
    bool drawBox = false; // adds an invisible button over the picture

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    void ShowPicture();
    ScreenButtons buttons{this};
};
