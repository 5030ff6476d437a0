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

/// Why gathering ended early: the player walked off while fishing, was hit, left, or used a motion; or it was refused.
enum class GatherCancelType : int { STATE, BATTLE, SCENE, MAP, SOCIALMOTION, OTHER_USER, ERROR };

/// Gathering in the field: the points of the current map, the own character's work and that of others.
class GatheringManager : public SingletonGameObject<GatheringManager> {
public:
    // The points (GatheringManager.cpp). The server tells them before the map stands; they wait for it.

    void SetMapGathering(const GSArray& resources);
    void DestroyCollect(int key);
    void ClearAll();        // as a map is left
    void CreateResources(); // after the next one stands
    bool IsLoadComplete() const { return isLoadComplete; }
    Ref<GatheringResource> Point(int key) const;             // absent if there is none
    Ref<GatheringResource> PointOfKind(int collectId) const; // the first one
    Ref<GatheringResource> FishingPoint() const;             // the last one of the map
    /// The first point within reach of that area; -1 if there is none.
    int GetCollisionCollectKey(Rect area, bool& isFishing) const;
    Rect GetFishingRect() const;

    // The own work (GatheringRun.cpp).

    void ExeGathering(int eventNo); // what a touch of the point does
    void CancelGathering(GatherCancelType type);
    void CompleteGathering();
    bool HasJustStarted() const; // less than half a second ago
    bool GatheringTryDelay();    // the same; if it hasn't, it does now
    bool isGathering = false;
    bool blockGatheringStart = false, blockGatheringCancle = false; // the tutorial lets no other begin, or this one end
    Signal<> OnGatheringStart, OnGatheringComplete;
    Signal<GatherCancelType> CancelGatheringEvent;
    Signal<int> gatherStart; // each cast, with the point's key

    // Others, and the fields with a time limit (OtherGatherers.cpp).

    bool CheckPlayerGathering(const Ref<PlayerCharacterInit>& player, bool check_self) const;
    void ShowOther(int cid, int key); // -1: the point under that character
    void ForgetOther(int cid);
    void OnPointTaken(int key);
    bool IsDuringBehemothEffect = false; // the way into such a field is being shown

    // Of the join.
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
    std::vector<Ref<GatheringResource>> points; // in their order of arrival
    std::vector<Record> waiting;                // until the map stands
    bool isLoadComplete = false;

    struct Run {
        int key;
        const CollectDatas* kind;
        std::unique_ptr<GatheringLook> look;
        float elapsed = 0, target = 0;
        bool asked = false; // for what was gathered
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
    Ref<PlayerCharacterInit> worker; // the own character, while it works
    RequestGuard guard;
    double nextStart = 0;

    struct Other {
        int cid, key;
        float castTime, elapsed;
        std::unique_ptr<GatheringLook> look;
    };
    std::vector<Other> others;
};
