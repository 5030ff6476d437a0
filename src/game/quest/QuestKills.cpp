#include "game/quest/QuestKills.h"

#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "user/character/quests/CharacterQuestInfo.h"

static bool KillCounts(MonsterAIType type) {
    using enum MonsterAIType;
    constexpr MonsterAIType counted[] = {FIELD_NORMAL,    FIELD_NORMAL_HYBRID, FIELD_SPAWN_BOSS, FIELD_SPAWN_NORMAL,
                                         FIELD_RAID_BOSS, DUNGEON_BOSS,        TUTORIAL_NORMAL,  TUTORIAL_BOSS};
    return std::ranges::count(counted, type) > 0;
}

void CountKills(CharacterQuestInfo& quests) {
    const auto monsters = MonsterSpawnManager::Instance();
    monsters->OnPlayerMonsterKill_AITYPE.RemoveOwner(&quests);
    monsters->OnPlayerMonsterKill_AITYPE.Add(&quests, [&quests](MonsterAIType type, int key) {
        const auto monster = KillCounts(type) ? MonsterSpawnManager::Instance()->GetMonsterAI(key) : nullptr;
        if (monster) quests.MonsterKillCheck(monster->monsterDatas.monsterID());
    });
}
