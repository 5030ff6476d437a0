#pragma once
#include "engine/Pending.h"
#include "engine/Signal.h"
#include "ground/core/Singleton.h"

/// Asks the server for a list now and then.
struct ListUpdater {
    void SkipTimer() { PENDING("friend lists"); }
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
