/*
 * Keeps the friend points private, so that outside code changes them through SetFriendPoint,
 * beside two public daily counters and an update signal.
 */
#pragma once
#include "core/Singleton.h"
#include "engine/Signal.h"

/// The player's friends and friend points.
class FriendManager : public SingletonGameObject<FriendManager> {
public:
    int FriendPoint() const { return friendPoint; }
    void SetFriendPoint(int points);
    // Eight unsigned bits each: 0 to 255, and taking 1 from 0 wraps to 255.
    uint8_t DailyBuddyPointRemain = 0, DailyFriendDeleteRemain = 0;
    Signal<> OnUpdateFriendPoint;

private:
    int friendPoint = 0;
};
