#pragma once
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"
#include "ground/net/RequestGuard.h"

class OrvaneUIControl;

/// Rest points, which the account earns while the player is away. Each day, some of them can be exchanged for gold or
/// experience.
class RestRewardDataManager : public SingletonGameObject<RestRewardDataManager> {
public:
    enum Taken : uint8_t { Exp = 0, Elly = 1 };

    PerAccount<int16_t> Rest_Point;     // current points
    PerAccount<int16_t> Rest_Day_Limit; // points used today

    static int GetRestPointMax();
    static int GetTodayRestPointMax();
    int GetLeftCanUsePoint() const;
    bool CanUsePoint() const;
    int GetElly() const; // the amount of gold for which the current points can be exchanged
    int GetExp() const;

    /// Opens the window. Returns null without opening it if there are too few points or, unless `force` is set, during
    /// a tutorial.
    Ref<OrvaneUIControl> AutoOpenRestUI(bool force = false);
    void ResultGetRestReward(Taken what, std::function<void()> afterWork);

private:
    int Worth(int mostOfLevel) const;
    RequestGuard guard;
};
