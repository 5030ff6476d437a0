#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"

#include <optional>

class Kit2dCamera;
class OrvaneOnline_StageBatcher;
struct MAPDATA;
struct UserHouseData;

/// How far above the own hero's feet the camera looks; nothing without his figure.
std::optional<float> CameraHeightOverHero(); // game/character

/// Moves the main camera after the own character, or for a while after something else, inside the map's bounds.
class StageMapCamera : public Component {
public:
    /// That of the main camera, which shows all but the windows. It is made on first use and stays for the run.
    static Ref<StageMapCamera> Main();
    /// The size of what a camera may show of that map, in world units.
    static Vector2 RangeOf(const MAPDATA& mapData);

    Ref<Kit2dCamera> tkCamera;
    Signal<> onReachedToDest; // once for each StartCameraWork or SetOnArrivalEvent
    float smoothMoveSpeed = 5;
    bool enableSmoothMove = true;

    // While camera work runs these are only kept for later.
    Vector3 FollowOffset() const { return followOffset; }
    void SetFollowOffset(Vector3 value) { followOffset = value; }
    Ref<SceneObject> FollowCharacter() const { return followCharacter; }
    void SetFollowCharacter(Ref<SceneObject> value) { followCharacter = value; }

    void StartCameraWork(Ref<SceneObject> target, Vector3 offset);
    void StopCameraWork(); // also drops the handlers of onReachedToDest
    void SetOnArrivalEvent() { needArrivalEvent = true; }

    void SetStageMapBatcher(Ref<OrvaneOnline_StageBatcher> batcher, const MAPDATA& mapData, Vector3 cameraBasePos);
    void SetHouseMapBatcher(Ref<OrvaneOnline_StageBatcher> batcher, const UserHouseData& userHouse,
                            Vector3 cameraBasePos);
    void ApplyUserHouseBound(const UserHouseData& userHouse);
    /// One move towards the target: a part of the way, or all of it.
    void SetCameraPosition(bool smooth);
    Vector2 GetMapSizeVec2() const { return MapSizeVec2; }

    void OnWake() override;
    void OnFixedStep() override;

private:
    void TakeStage(Ref<OrvaneOnline_StageBatcher> batcher);
    void CalcStageMapCameraVec(const MAPDATA& mapData, Vector3 cameraBasePos);
    void SetBounds(Vector2 topLeft, Vector2 across, float zoom);
    void Recalc();

    Ref<OrvaneOnline_StageBatcher> curBatcher;
    Vector2 MinSizeVec2, MapSizeVec2; // its place at the top left and at the bottom right; 0 until they are known
    Ref<SceneObject> followCharacter, workTarget;
    Vector3 followOffset, workOffset;
    bool needArrivalEvent = false, isCameraWorkEnabled = false;
    float curZoomFactor = 1;
};
