/*
 * Records a camera's zoom, scale, position and rotation when the data object is constructed, and
 * writes them back on Reset. Construct it before an effect changes the camera, or the changed
 * state becomes the default. The shared Reset leaves the position to the derived versions: the UI
 * camera gets its whole position back, the main camera only its depth and its follow offset.
 */
#include "game/director/CameraData.h"

#include "engine/draw/BlurEffect.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

OrvaneCameraData::OrvaneCameraData(Ref<Kit2dCamera> camera)
    : camera(camera), default_ZoomFactor(camera->ZoomFactor()),
      default_PixelsPerMeter(camera->CameraSettings().orthographicPixelsPerMeter),
      default_Position(camera->Object().Position()), default_Rotation(camera->Object().Rotation().EulerAngles()) {}

void OrvaneCameraData::Reset() const {
    camera->Object().SetRotation(Quaternion::Euler(default_Rotation.x, default_Rotation.y, default_Rotation.z));
    camera->SetZoomFactor(default_ZoomFactor);
    camera->CameraSettings().orthographicPixelsPerMeter = default_PixelsPerMeter;
}

MainCameraData::MainCameraData(Ref<StageMapCamera> stageMapCamera)
    : OrvaneCameraData(stageMapCamera->tkCamera), stageMapCamera(stageMapCamera),
      blurFX(stageMapCamera->Object().Get<BlurEffect>()), default_Offset(stageMapCamera->FollowOffset()) {}

void MainCameraData::Reset() const {
    OrvaneCameraData::Reset();
    Set_ZAxis(default_Position.z);
    stageMapCamera->SetFollowOffset(Get_DefaultOffset());
    stageMapCamera->StopCameraWork();
}

void MainCameraData::ActivateBlurFX(bool activate) const {
    if (blurFX) blurFX->SetEnabled(activate);
}

Vector3 MainCameraData::Get_DefaultOffset() const {
    // A height replaces the whole recorded offset, so x and z become 0. It is asked for on each
    // call, so a Reset uses the height of that moment.
    const auto overHero = CameraHeightOverHero();
    return overHero ? Vector3{0, *overHero, 0} : default_Offset;
}

void MainCameraData::Set_ZAxis(float value) const {
    const Vector3 at = camera->Object().Position();
    camera->Object().SetPosition({at.x, at.y, value});
}

void UICameraData::Reset() const {
    OrvaneCameraData::Reset();
    camera->Object().SetPosition(default_Position);
}
