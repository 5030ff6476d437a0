#pragma once
#include "engine/SceneObject.h"

class Kit2dTiledSprite;
class StageMapCamera;

/// Moves a picture when the camera moves, for a parallax effect: positive factors move it in the opposite direction,
/// negative ones in the same.
class BGAnimationPerspective : public Component {
public:
    Vector3 moveDX;
    /// `basePosition` is the camera position for which the picture was placed.
    void Init(Ref<StageMapCamera> camera, Vector3 basePosition);
    void OnFixedStep() override;

private:
    Ref<StageMapCamera> gameCamera;
    Vector3 preCameraPosition;
};

/// Scrolls its picture by one tile, repeatedly.
class BGMoveAnimation : public Component {
public:
    /// Seconds per tile. Positive: left and up, 0: no movement.
    void SetConfig(float flowDX, float flowDY, Bounds tile);
};

/// Scales pictures, relative to the camera, to fill screens that show more of the map than the pictures were designed
/// for.
class BGSync : public Component {
public:
    void Init(float screenExtentY, Ref<StageMapCamera> camera);
    void OnLateFrame() override;

private:
    float baseScreenExtentY = 1;
    Ref<StageMapCamera> stageMapCam;
};

/// Rotates its object endlessly: two turns in 100 times `speedRotate` seconds.
class RotateAnimation : public Component {
public:
    float speedRotate = 100, speedScale = 0.5f;
    void SetConfig(float aniTemp1, float aniTemp2) {
        speedRotate = aniTemp1;
        speedScale = aniTemp2;
    }
    void NameFields(Fields& f) override;
    void OnStart() override;
};

/// Moves its object sideways by the sprite's width, then starts again.
class TiledSpriteMovingAnimation : public Component {
public:
    Ref<Kit2dTiledSprite> tiledSprite;
    float xVel = 0; // world units per second
    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;

private:
    void SetX(float x);
    float spriteWidth = 0, originX = 0;
};
