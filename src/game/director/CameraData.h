#pragma once
#include "engine/Ref.h"
#include "engine/Vector.h"

class BlurEffect;
class Kit2dCamera;
class StageMapCamera;

/// A camera, and its state before any effect changed it.
struct OrvaneCameraData {
    OrvaneCameraData() = default;
    explicit OrvaneCameraData(Ref<Kit2dCamera> camera);

    Ref<Kit2dCamera> camera;
    float default_ZoomFactor = 1, default_PixelsPerMeter = 1;
    Vector3 default_Position, default_Rotation;

protected:
    void Reset() const;
};

struct MainCameraData : OrvaneCameraData {
    MainCameraData() = default;
    explicit MainCameraData(Ref<StageMapCamera> stageMapCamera);

    Ref<StageMapCamera> stageMapCamera;
    Ref<BlurEffect> blurFX;
    Vector3 default_Offset;

    void Reset() const; // also makes the camera follow the player's hero again
    void ActivateBlurFX(bool activate) const;
    Vector3 Get_DefaultOffset() const;
    void Set_ZAxis(float value) const;
};

struct UICameraData : OrvaneCameraData {
    using OrvaneCameraData::OrvaneCameraData;
    void Reset() const;
};
