#pragma once
#include "engine/Pending.h"
#include "ground/core/Singleton.h"

/// The rankings, as far as they were fetched.
class RankingManager : public SingletonGameObject<RankingManager> {
public:
    void ClearBattleRanking() { PENDING("rankings"); }
    void InitGuildRanking() { PENDING("rankings"); }
};
