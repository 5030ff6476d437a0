#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"

#include <optional>

class Kit2dCamera;
class OrvaneOnline_StageBatcher;
struct MAPDATA;
struct UserHouseData;

/// The height above the hero's feet at which the camera looks. No value if the hero's character doesn't exist.
std::optional<float> CameraHeightOverHero(); // game/character

/// Makes the main camera follow the hero, or temporarily something else, without leaving the map.
class StageMapCamera : public Component {
public:
    /// The main camera's component. That camera shows everything except windows. Created on first use, and never
    /// destroyed.
    static Ref<StageMapCamera> Main();
    /// The size of the area that a camera can show on this map, in world units.
    static Vector2 RangeOf(const MAPDATA& mapData);

    Ref<Kit2dCamera> tkCamera;
    Signal<> onReachedToDest; // raised once for each StartCameraWork or SetOnArrivalEvent
    float smoothMoveSpeed = 5;
    bool enableSmoothMove = true;

    // The camera's offset from the hero. During camera work, changes are only stored for later.
    Vector3 FollowOffset() const { return followOffset; }
    void SetFollowOffset(Vector3 value) { followOffset = value; }
    Ref<SceneObject> FollowCharacter() const { return followCharacter; }
    void SetFollowCharacter(Ref<SceneObject> value) { followCharacter = value; }

    void StartCameraWork(Ref<SceneObject> target, Vector3 offset);
    void StopCameraWork(); // also removes the handlers of onReachedToDest
    void SetOnArrivalEvent() { needArrivalEvent = true; }

    void SetStageMapBatcher(Ref<OrvaneOnline_StageBatcher> batcher, const MAPDATA& mapData, Vector3 cameraBasePos);
    void SetHouseMapBatcher(Ref<OrvaneOnline_StageBatcher> batcher, const UserHouseData& userHouse,
                            Vector3 cameraBasePos);
    void ApplyUserHouseBound(const UserHouseData& userHouse);
    /// Moves the camera towards its target: part of the way if `smooth`, otherwise directly.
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
    Vector2 MinSizeVec2, MapSizeVec2; // camera positions at the map's top left and bottom right; 0 if unknown
    Ref<SceneObject> followCharacter, workTarget;
    Vector3 followOffset, workOffset;
    bool needArrivalEvent = false, isCameraWorkEnabled = false;
    float curZoomFactor = 1;
};
