#include "game/character/combat/CommonUtilCombat.h"

#include "engine/Numbers.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/tables/skills/BuffGameData.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/data/tables/skills/SkillExtraData.h"

namespace CommonUtil {

static bool IsCharacter(Faction faction) { return faction == Faction::Player || faction == Faction::OtherPlayer; }

Vector3 GetBuffFXPosition(eBuffEffectPositionType type, const Rect& hitArea) {
    const int place = static_cast<int>(type); // a grid of three by three, from the top left
    if (place < 0 || place > 8) return {};
    return {static_cast<float>(place % 3 - 1) * hitArea.width / 2,
            static_cast<float>(2 - place / 3) * hitArea.height / 2, 0};
}

const BuffGameData* GetShownBuff(int skillID) {
    const SkillData* skill = SkillDataManager::Instance()->GetData_SkillData(skillID);
    const auto* motion = skill ? GlobalMobDataManager::Instance()->GetMobDataByNo(skill->resource, {}) : nullptr;
    int buffID = 0;
    if (!motion || !TryParse(motion->ImageResource, buffID)) return nullptr;
    return BuffDataManager::Instance()->GetBuffDatas(buffID);
}

Vector3 GetDmgTxtStartPos(const Ref<SceneObject>& victim, float offset) {
    if (!victim) return {};
    const Vector3 at = victim->Position();
    return {at.x + Random::Range(-0.2f, 0.2f), at.y + offset + Random::Range(-0.2f, 0.2f), -8};
}

Vector3 GetDmgTxtStartPos(const Ref<SceneObject>& victim, const Rect& victimHitArea,
                          const AttackerPacketData& attacker) {
    if (!victim) return {};
    const auto [object, area] = GetTransInfo(attacker.faction, attacker.id);
    const float tall = victimHitArea.height;
    if (tall < 2 * area.height)
        return GetDmgTxtStartPos(victim, tall >= area.height ? tall * 1.2f : area.height * 1.3f);
    const float above = (object ? object->Position().y : 0) - victim->Position().y;
    return GetDmgTxtStartPos(victim, above == 0 ? area.height * 1.2f : std::max(above, 0.f) + area.height / 2);
}

eDmgTxt_DmgType GetDmgTxtType(Faction, int damage, bool critical, bool blocked) {
    using enum eDmgTxt_DmgType;
    return damage == 0 ? MISS : blocked ? BLOCK : critical ? CRIT : damage < 0 ? HEAL : ATK;
}

TransInfo GetTransInfo(Faction faction, int id) {
    if (const auto player = IsCharacter(faction) ? CharacterManager::Instance()->GetPlayerCharacterInit(id) : nullptr)
        return {&player->Object(), player->playerHealth->HitAreaWorldCoord()};
    if (const auto monster = faction == Faction::Monster ? ACharacterHealth::Find(faction, id) : nullptr)
        return {&monster->Object(), monster->HitArea()};
    return {};
}

static TickSkillInfo TicksOf(const AttackerPacketData& attacker) {
    if (attacker.faction == Faction::Monster) {
        const auto* skill = MonsterDataManager::Instance()->GetMobSkillData(attacker.skillID);
        return skill ? TickSkillInfo{skill->tickCount, skill->tickTime} : TickSkillInfo{};
    }
    const auto skills = SkillDataManager::Instance();
    const SkillData* skill = IsCharacter(attacker.faction) ? skills->GetData_SkillData(attacker.skillID) : nullptr;
    if (!skill) return {};
    const auto of = [](const auto& row) {
        return TickSkillInfo{row.hit_count, static_cast<float>(row.hit_tick) * 0.001f};
    };
    const SkillExtraData* extra = skills->GetData_SkillAdditionalData(skill->skill_extra_id);
    if (skill->UseBaseSkillRect() || !extra) return of(*skill);
    for (const AdditionalArrayData& stage : extra->data_array)
        if (stage.accrued_attack_count >= attacker.attackIndex) return of(stage);
    return of(extra->data_array.back());
}

TickSkillInfo GetTickSkillInfo(const AttackerPacketData& attacker, const VictimPacketData& victim) {
    TickSkillInfo ticks = TicksOf(attacker);
    ticks.hitCount = std::max(ticks.hitCount, 1);
    ticks.tickDamage = victim.damageAmount / ticks.hitCount;
    ticks.lastTickDamage = ticks.tickDamage + victim.damageAmount % ticks.hitCount;
    return ticks;
}

bool CheckNearTarget(const PlayerCharacterInit& target, const PlayerCharacterInit& follower, int rangeX, int rangeY) {
    const CharacterStateContainer &there = target.CharacterState(), &here = follower.CharacterState();
    return std::abs(there.nextX - here.nextX) <= rangeX && std::abs(there.nextY - here.nextY) <= rangeY;
}

} // namespace CommonUtil
