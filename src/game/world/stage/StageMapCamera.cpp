#include "game/world/stage/StageMapCamera.h"

#include "engine/Clock.h"
#include "engine/Layers.h"
#include "engine/Lerp.h"
#include "engine/Numbers.h"
#include "engine/audio/AudioSource.h"
#include "engine/draw/BlurEffect.h"
#include "engine/draw/Camera.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/house/UserHouseData.h"

COMPONENT(StageMapCamera);

static constexpr float Tolerance = 0.00001f, ArrivalDistance = 0.05f;

Ref<StageMapCamera> StageMapCamera::Main() {
    static PerRun<Ref<StageMapCamera>> main;
    if (*main) return *main;
    const auto object = SceneObject::Create("Main Camera");
    object->KeepAcrossScenes();
    object->SetLocalPosition({0, 0, -10});
    object->Add<AudioListener>();
    const auto camera = object->Add<Camera>();
    camera->clear = CameraClear::Stencil; // the map's sky covers the whole screen
    camera->layerMask = ~(1 << Layers::ByName("UI"));
    camera->nearClip = -100;
    camera->order = -1; // draws before a scene's own camera
    object->Add<BlurEffect>()->SetEnabled(false);
    const auto fitted = object->Add<Kit2dCamera>();
    fitted->cameraSettings.orthographicPixelsPerMeter = 80; // the screen is six characters high
    fitted->UpdateCameraMatrix();
    return *main = object->Add<StageMapCamera>();
}

void StageMapCamera::OnWake() {
    tkCamera = Object().Get<Kit2dCamera>();
    tkCamera->OnScreenExtentsChange.Add(this, [this](Rect, Rect, Rect, Rect) { Recalc(); });
    curZoomFactor = tkCamera->ZoomFactor();
}

void StageMapCamera::StartCameraWork(Ref<SceneObject> target, Vector3 offset) {
    needArrivalEvent = isCameraWorkEnabled = true;
    workTarget = target;
    workOffset = offset;
}

void StageMapCamera::StopCameraWork() {
    needArrivalEvent = isCameraWorkEnabled = false;
    onReachedToDest.Clear();
}

void StageMapCamera::TakeStage(Ref<OrvaneOnline_StageBatcher> batcher) {
    curBatcher = batcher;
    tkCamera->SetZoomFactor(1);
    followOffset = {0, 1, 0}; // resets a change made by a battle
    tkCamera->UpdateCameraMatrix();
}

void StageMapCamera::SetStageMapBatcher(Ref<OrvaneOnline_StageBatcher> batcher, const MAPDATA& mapData,
                                        Vector3 cameraBasePos) {
    TakeStage(batcher);
    CalcStageMapCameraVec(mapData, cameraBasePos);
}

void StageMapCamera::SetHouseMapBatcher(Ref<OrvaneOnline_StageBatcher> batcher, const UserHouseData& userHouse,
                                        Vector3 cameraBasePos) {
    TakeStage(batcher);
    Object().SetLocalPosition(cameraBasePos);
    ApplyUserHouseBound(userHouse);
    SetCameraPosition(false);
}

Vector2 StageMapCamera::RangeOf(const MAPDATA& mapData) {
    // Maps of the standard size can have several parts. On other maps, the camera stays in the first part.
    const auto length = [](int size, int count) { return (size == 3200 ? size * count : size) * cMap::BaseTexelSize; };
    return {length(mapData.Map_Width_Size, mapData.Map_Width_Count()),
            length(mapData.Map_Height_Size, mapData.Map_Height_Count())};
}

void StageMapCamera::CalcStageMapCameraVec(const MAPDATA& mapData, Vector3 cameraBasePos) {
    curZoomFactor = tkCamera->ZoomFactor();
    Object().SetLocalPosition(cameraBasePos);
    const Vector2 range = RangeOf(mapData);
    SetBounds({}, {range.x, -range.y}, curZoomFactor);
    SetCameraPosition(false);
}

void StageMapCamera::ApplyUserHouseBound(const UserHouseData& userHouse) {
    const float drop = cMap::GetWorldPosY((3 - userHouse.floors) * 32);
    SetBounds({0, -drop}, Vector2(userHouse.HousePixelWidth(), -userHouse.HousePixelHeight()) * cMap::BaseTexelSize, 1);
}

void StageMapCamera::SetBounds(Vector2 topLeft, Vector2 across, float zoom) {
    const Rect view = tkCamera->ScreenExtents();
    const Vector2 corner = curBatcher->Object().LocalPosition().XY() + topLeft;
    const Vector2 inwards = Vector2{view.Right(), -view.Top()} / zoom;
    MinSizeVec2 = corner + inwards;
    MapSizeVec2 = corner + across - inwards;
}

void StageMapCamera::SetCameraPosition(bool smooth) {
    // the target was destroyed with its scene, perhaps by a reconnect
    if (isCameraWorkEnabled && !workTarget) StopCameraWork();
    const auto target = isCameraWorkEnabled ? workTarget : followCharacter;
    if (MapSizeVec2.Length() < Tolerance || !target) return;
    const Vector3 now = Object().Position();
    const Vector3 wanted = target->Position() + (isCameraWorkEnabled ? workOffset : followOffset);
    // If the map is smaller than the view, the right and lower bounds take priority.
    const Vector3 next{std::min(std::max(wanted.x, MinSizeVec2.x), MapSizeVec2.x),
                       std::max(std::min(wanted.y, MinSizeVec2.y), MapSizeVec2.y), now.z};
    if ((next - now).Length() < Tolerance) return;

    Vector3 to = next;
    if (smooth) {
        to = Lerp(now, next, smoothMoveSpeed * Clock::SmoothDeltaTime());
        to = Vector3(Round(to.x, 4), Round(to.y, 4), to.z);
    }
    Object().SetPosition(to);
    const bool arrived = std::abs(to.x - next.x) < ArrivalDistance && std::abs(to.y - next.y) < ArrivalDistance;
    if (arrived && std::exchange(needArrivalEvent, false)) onReachedToDest();
}

void StageMapCamera::OnFixedStep() {
    if (tkCamera->ZoomFactor() == curZoomFactor) SetCameraPosition(enableSmoothMove);
    else Recalc();
}

void StageMapCamera::Recalc() {
    if (!curBatcher) return;
    if (const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData())
        CalcStageMapCameraVec(*map, Object().LocalPosition());
}
