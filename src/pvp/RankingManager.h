#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

/// The rankings, as far as they were fetched.
class RankingManager : public SingletonGameObject<RankingManager> {
public:
    void ClearBattleRanking() { PENDING("rankings"); }
    void InitGuildRanking() { PENDING("rankings"); }
};
