#pragma once
#include "engine/SceneObject.h"

class Kit2dTiledSprite;
class StageMapCamera;

/// Moves a picture as the camera moves: against it by positive factors, with it by negative ones.
class BGAnimationPerspective : public Component {
public:
    Vector3 moveDX;
    /// With the camera's place for which the picture is laid out.
    void Init(Ref<StageMapCamera> camera, Vector3 basePosition);
    void OnFixedStep() override;

private:
    Ref<StageMapCamera> gameCamera;
    Vector3 preCameraPosition;
};

/// Scrolls by one tile again and again.
class BGMoveAnimation : public Component {
public:
    /// Seconds a tile; positive ones go left and up, 0 stands.
    void SetConfig(float flowDX, float flowDY, Bounds tile);
};

/// Scales pictures about the camera, so that they fill a screen that shows more than they were laid out for.
class BGSync : public Component {
public:
    void Init(float screenExtentY, Ref<StageMapCamera> camera);
    void OnLateFrame() override;

private:
    float baseScreenExtentY = 1;
    Ref<StageMapCamera> stageMapCam;
};

/// Turns its object for ever: twice in 100 times `speedRotate` seconds.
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

/// Slides sideways by the sprite's width, and starts over.
class TiledSpriteMovingAnimation : public Component {
public:
    Ref<Kit2dTiledSprite> tiledSprite;
    float xVel = 0; // world units a second
    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;

private:
    void SetX(float x);
    float spriteWidth = 0, originX = 0;
};
