#pragma once
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"
#include "ground/net/RequestGuard.h"

#include <optional>

class GatheringLook;
class GatheringResource;
class GSArray;
class PlayerCharacterInit;
enum class MovementStates : int;
struct CollectDatas;

/// Why gathering ended early: the player moved while fishing, was attacked, left, or used a gesture; or the server
/// refused.
enum class GatherCancelType : int { STATE, BATTLE, SCENE, MAP, SOCIALMOTION, OTHER_USER, ERROR };

/// Gathering in the field: the points on the current map, and the hero and other players gathering there.
class GatheringManager : public SingletonGameObject<GatheringManager> {
public:
    // The points (GatheringManager.cpp). The server sends them before the map is loaded, so they are stored until then.

    void SetMapGathering(const GSArray& resources);
    void DestroyCollect(int key);
    void ClearAll();        // call when leaving a map
    void CreateResources(); // call after the next map is loaded
    bool IsLoadComplete() const { return isLoadComplete; }
    Ref<GatheringResource> Point(int key) const;             // null if there is no such point
    Ref<GatheringResource> PointOfKind(int collectId) const; // the first point of that kind
    Ref<GatheringResource> FishingPoint() const;             // the last fishing point on the map
    /// Returns the first point that can be reached from that area, or -1.
    int GetCollisionCollectKey(Rect area, bool& isFishing) const;
    Rect GetFishingRect() const;

    // The hero's gathering (GatheringRun.cpp).

    void ExeGathering(int eventNo); // called when the point is tapped
    void CancelGathering(GatherCancelType type);
    void CompleteGathering();
    bool HasJustStarted() const; // whether gathering started within the last half second
    bool GatheringTryDelay();    // returns HasJustStarted(); if that is false, a new half second starts
    bool isGathering = false;
    bool blockGatheringStart = false, blockGatheringCancle = false; // set by the tutorial
    Signal<> OnGatheringStart, OnGatheringComplete;
    Signal<GatherCancelType> CancelGatheringEvent;
    Signal<int> gatherStart; // raised each time gathering starts, with the point's key

    // Other players, and fields with a time limit (OtherGatherers.cpp).

    bool CheckPlayerGathering(const Ref<PlayerCharacterInit>& player, bool check_self) const;
    void ShowOther(int cid, int key); // key -1: the point where that player is standing
    void ForgetOther(int cid);
    void OnPointTaken(int key);
    bool IsDuringBehemothEffect = false; // true while the animation for entering a field with a time limit is shown

    // Values from the reply to a join.
    PerHero<int> nCollectPoint, leftTime;
    PerHero<int16_t> collect_add;

    void OnWake() override;
    void OnFrame() override;
    GatheringManager();
    ~GatheringManager() override;

private:
    struct Record {
        int key, kind, x, row;
    };
    void Create(const Record& record);
    void Create(int key, const CollectDatas& kind, Vector3 place, bool isFishing);
    std::vector<Ref<GatheringResource>> points; // in the order in which the server sent them
    std::vector<Record> waiting;                // points that will be created when the map is loaded
    bool isLoadComplete = false;

    struct Run {
        int key;
        const CollectDatas* kind;
        std::unique_ptr<GatheringLook> look;
        float elapsed = 0, target = 0;
        bool asked = false; // true if the reward was requested
    };
    void Start(int key);
    bool HasRoom(const CollectDatas& kind) const;
    void AskForReward();
    void OnAnswered(const RequestGuard::Answer& answer);
    void End(bool isMoving);
    void ListenForStops();
    void OnDisturbed();
    void OnMoved(MovementStates state);
    std::optional<Run> run;
    Ref<PlayerCharacterInit> worker; // the hero's character, while gathering
    RequestGuard guard;
    double nextStart = 0;

    struct Other {
        int cid, key;
        float castTime, elapsed;
        std::unique_ptr<GatheringLook> look;
    };
    std::vector<Other> others;
};
