#pragma once
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "ground/core/Singleton.h"

class Party;

/// Finds players nearby.
class NearbyMsgManager : public SingletonGameObject<NearbyMsgManager> {
public:
    Signal<bool> g_OnChangeUsingNearby;
    Signal<> g_OnNearbySuccess; // the service runs
    Signal<> g_OnNearbyFail;    // it doesn't start, or the player hasn't allowed it
    Signal<bool> g_OnChangedPartyPromoting;
    void Init(const std::string& apiKey) { PENDING("players nearby"); } // asks the player first
    bool NeedInitApi() const { return PENDING("players nearby", true); }
    void StartSubscription() { PENDING("players nearby"); }
    void StopNearby() { PENDING("players nearby"); }
    void PromoteParty(const std::shared_ptr<Party>& party) { PENDING("players nearby"); }
    void AddFriendCidList(int cid) { PENDING("players nearby"); }
    void RemoveFriendCidList(int cid) { PENDING("players nearby"); }
    void RefreshUpdateKeys() { PENDING("players nearby"); }
};
