#pragma once
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "features/social/friends/FriendData.h"
#include "ground/core/Singleton.h"

/// A list of players that asks the server for its content now and then.
struct ListUpdater {
    std::vector<std::shared_ptr<FriendData>> MainList;
    Signal<> OnUpdateList;
    void SkipTimer() { PENDING("friend lists"); }
    void RefreshUpdateKey() { PENDING("friend lists"); }
    bool TryUpdate() { return PENDING("friend lists", false); } // whether it asks now
};

/// The player's friends and friend points.
class FriendManager : public SingletonGameObject<FriendManager> {
public:
    int FriendPoint() const { return friendPoint; }
    void SetFriendPoint(int points);
    uint8_t DailyBuddyPointRemain = 0, DailyFriendDeleteRemain = 0;
    Signal<> OnUpdateFriendPoint;
    ListUpdater m_AllFriendList, m_OnlineFriendList;

private:
    int friendPoint = 0;
};
