#pragma once
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"
#include "ground/net/RequestGuard.h"

class OrvaneUIControl;

/// What the account has earned while it was away: rest points, of which each day some can be taken as gold or as
/// experience.
class RestRewardDataManager : public SingletonGameObject<RestRewardDataManager> {
public:
    enum Taken : uint8_t { Exp = 0, Elly = 1 };

    PerAccount<int16_t> Rest_Point;     // held
    PerAccount<int16_t> Rest_Day_Limit; // taken today

    static int GetRestPointMax();
    static int GetTodayRestPointMax();
    int GetLeftCanUsePoint() const;
    bool CanUsePoint() const;
    int GetElly() const; // what they are worth now
    int GetExp() const;

    /// Absent, with nothing opened, while there is too little to take or, unless forced, in a tutorial.
    Ref<OrvaneUIControl> AutoOpenRestUI(bool force = false);
    void ResultGetRestReward(Taken what, std::function<void()> afterWork);

private:
    int Worth(int mostOfLevel) const;
    RequestGuard guard;
};
