#include "game/character/combat/hits/CheckHitData.h"

#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/combat/hits/AttackHit.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/ACharacterHealth.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/net/wire/AttackPosition.h"

CheckHitData::CheckHitData(AttackHit& use)
    : baseAttackHit(use), skillData(*use.attackGroup->skillData), attackType(use.attackGroup->protocolType),
      baseId(use.attackGroup->index), baseSkill_id(use.attackGroup->baseSkillId),
      attackIndex(use.attackGroup->IsSkill() ? use.attackCounter : use.normalAttackCounter),
      monsterMaxCount(skillData.monster_limit),
      forcedSend(use.attackCounter == 1 && use.attackGroup->skillCastingTime <= 0) {}

bool CheckHitData::isForcedHit() const { return skillData.isForcedHit(baseAttackHit.attackCounter); }

bool CheckHitData::Publish(bool hitsMonsters, E_PVP_LEVEL ePvPLevel) {
    PublishAll();
    switch (skillData.eSkillTargetType()) {
    case SkillTargetType::MINE:
    case SkillTargetType::PARTY: return true;
    case SkillTargetType::MINE_TARGET_COMBINED: forcedSend = true; break;
    case SkillTargetType::TARGET_MONSTER:
        if (monsterMaxCount > 0) break;
        if (forcedSend)
            Debugs::LogError("Monster hit count is smaller than 1. Check skill data " +
                             std::to_string(skillData.skill_id));
        return forcedSend;
    case SkillTargetType::TARGET_PLAYER: return Debugs::LogError("Unused type skill target type"), false;
    default: return Debugs::LogError("Unknown type skill target type"), false;
    }
    PublishMonsterArray(!hitsMonsters);
    PublishPlayerArray(ePvPLevel);
    return forcedSend || !monsterArray.empty() || !playerArray.empty();
}

void CheckHitData::PublishAll() {
    playerPosition = CharacterManager::Instance()->PlayerCharacterTrans()->Position();
    startPosition = AttackPosition::ClientInfo(playerPosition.x, playerPosition.y, attackDirection == 1);
    endPosition = AttackPosition::End(endPos);
}

static std::vector<int> Search(const CheckHitData& check, Faction faction, bool onlyEnemies) {
    std::vector<int> ids;
    for (const auto& found : ACharacterHealth::GetSortedHits(check, check.playerPosition, check.monsterMaxCount,
                                                             faction, check.hitBoxList, onlyEnemies, true))
        ids.push_back(found->id);
    return ids;
}

void CheckHitData::PublishMonsterArray(bool isEmpty) {
    monsterArray = isEmpty ? std::vector<int>() : Search(*this, Faction::Monster, false);
    // false until the server confirms the hit
    if (!monsterArray.empty()) ACharacterAttack::OfPlayer()->hitSuccessed = false;
}

void CheckHitData::PublishPlayerArray(E_PVP_LEVEL ePvPLevel) {
    if (ePvPLevel == E_PVP_LEVEL::Banned) playerArray.clear();
    else playerArray = Search(*this, Faction::OtherPlayer, ePvPLevel == E_PVP_LEVEL::RestrictedPvP);
}
