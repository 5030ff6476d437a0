#pragma once
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "ground/core/Singleton.h"

class GSArray;
class PlayerCharacterInit;

enum class GatherCancelType : int { STATE, BATTLE, SCENE, MAP, SOCIALMOTION, OTHER_USER, ERROR };

/// Gathering in the field.
class GatheringManager : public SingletonGameObject<GatheringManager> {
public:
    Rect GetFishingRect() const { return PENDING("gathering", Rect{}); }
    Signal<> OnGatheringStart;
    Signal<GatherCancelType> CancelGatheringEvent;
    bool isGathering = false;
    bool IsLoadComplete() const { return PENDING("gathering", true); } // the map's points stand
    bool IsDuringBehemothEffect = false; // a field effect is running
    bool CheckPlayerGathering(const Ref<PlayerCharacterInit>& player, bool) { return PENDING("gathering", false); }
    int nCollectPoint = 0, leftTime = 0;
    int16_t collect_add = 0;
    /// The event number of the point in that area; -1 if there is none.
    int GetCollisionCollectKey(Rect area, bool& isFishing) const { return PENDING("gathering", -1); }
    void ExeGathering(int eventNo) { PENDING("gathering"); }
    void ClearAll() { PENDING("gathering"); }
    void SetMapGathering(const GSArray& resources) { PENDING("gathering"); }
};
