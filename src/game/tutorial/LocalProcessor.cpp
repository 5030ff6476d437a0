#include "game/tutorial/LocalProcessor.h"

#include "engine/Numbers.h"
#include "game/character/combat/CommonUtilCombat.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/combat/hits/AttackDamageManager.h"
#include "game/character/combat/hits/AttackHit.h"
#include "game/character/combat/hits/CheckHitData.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/stats/ACharacterStats.h"
#include "game/director/BattleDisplay.h"
#include "game/effects/EffectManager.h"
#include "game/hub/DamageProcessor.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterHealth.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/net/wire/MovementPacket.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

namespace LocalProcessor {

static const UserPetData* PetIn(int slot) {
    for (const auto& pet : AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList())
        if (pet->m_nEquipIndex == slot + 1) return pet.get();
    return nullptr;
}

static AttackerPacketData AttackerOf(const UserCharacterData& own, const CheckHitData& data) {
    AttackerPacketData attacker{
        own.CID, 0, data.baseId, false, data.attackIndex, Faction::Player, own.primaryWeaponType};
    if (data.attackType == eAttackProtocolType::NORMAL) return attacker;
    attacker.skillID = data.skillData.skill_id;
    if (const UserPetData* pet = PetIn(data.baseId); pet && pet->m_PetData()) {
        attacker.petID = pet->m_PetData()->m_nId;
        attacker.skillID = pet->m_nSkillId;
        attacker.weaponType = pet->m_PetData()->m_eWeaponType();
    }
    return attacker;
}

static void ShowDamage(MonsterAI& monster, const AttackerPacketData& attacker, const VictimPacketData& victim) {
    const auto ticks = CommonUtil::GetTickSkillInfo(attacker, victim);
    const Vector3 start = CommonUtil::GetDmgTxtStartPos(&monster.Object(), monster.monsterHealth->HitArea(), attacker);
    const auto type = CommonUtil::GetDmgTxtType(victim.faction, ticks.tickDamage, false, false);
    const auto react = [attacker, victim] { BattleDisplay::Instance()->HandleOnHit(attacker, victim); };
    for (int i = 0; i < ticks.hitCount; i++)
        EffectManager::Instance()->CreateDmgTxt(type, attacker.faction, victim.faction, &monster.Object(), start,
                                                ticks.DamageOf(i), EffectManager::m_fDefaultFontSize, react,
                                                static_cast<float>(i) * ticks.hitTick);
}

void Execute(CheckHitData& data) {
    data.monsterMaxCount = std::max(data.monsterMaxCount, 1);
    if (data.Publish(true, CheckHitData::E_PVP_LEVEL::Banned)) PlayerDoDamage(data);
}

static void Land(int key, const AttackerPacketData& attacker, int damage) {
    const Ref<MonsterAI> monster = MonsterSpawnManager::Instance()->GetMonsterAI(key);
    if (!monster || monster->AiStateType() == eAiStateType::DEAD) return;
    if (monster->StopUpdate) return; // ignore hits while the monster plays its big scene
    const bool kills = damage >= monster->monsterHealth->HP();
    const VictimPacketData victim(key, damage, Faction::Monster,
                                  kills ? eDamageCondition::Dead : eDamageCondition::None);
    ShowDamage(*monster, attacker, victim);
    monster->OnHit(attacker, victim);
    if (!monster->aggro.isExist()) monster->aggro.AddAggro(*monster, attacker.id);
}

void PlayerDoDamage(const CheckHitData& data) {
    const PlayerCharacterInit& own = *OwnCharacter();
    own.playerHealth->SetMP(own.playerHealth->MaxMP());
    own.playerHealth->SetFP(own.playerHealth->MaxFP());
    const Fighter fighter(*own.userCharacterData, own.playerStats->RealStat());

    std::vector<std::pair<int, int>> damages; // pairs of a monster's key and the damage
    for (int key : data.monsterArray)
        if (const Ref<MonsterAI> monster = MonsterSpawnManager::Instance()->GetMonsterAI(key))
            damages.emplace_back(key, CalculateDamage(fighter, Fighter(*monster->monsterDatas.monsterData()),
                                                      static_cast<int>(data.attackType), data.baseId));
    // As in the field, the damage waits until the hit is visible. `data` doesn't exist any more by then.
    const auto land = [damages, attacker = AttackerOf(*own.userCharacterData, data)](const DamagePacketData&) {
        for (const auto& [key, damage] : damages) Land(key, attacker, damage);
    };
    own.playerAttack->attackDamageManager->OnReceiveDamage(data.baseAttackHit.skill_id,
                                                           data.baseAttackHit.attackCounter, land, {});
}

static bool Misses(const Fighter& attacker, const Fighter& defender) {
    const int evasion = defender.level + defender.dodge;
    const int64_t hit = (int64_t{attacker.level} + attacker.accuracy / (evasion ? evasion : 1)) * 100;
    return hit < 100 && hit <= Random::Range(0, 101) * 100;
}

static int PetPart(const UserPetData& pet, const SkillData& skill, const Fighter& attacker, const Fighter& defender,
                   int power) {
    const PetGameData& kind = *pet.m_PetData();
    const int stone = pet.m_nAttrStone ? pet.m_nAttrStone : kind.m_nAttributeType;
    float share = stone >= 1 && stone <= 4 && stone == defender.weakness_attr ? 0.3f : 0;
    int flat = 0;
    const auto bonus = [&](bool isRate, int amount) {
        if (isRate) share += static_cast<float>(amount) / 1000;
        else flat += amount;
    };
    if (defender.weakness_type == kind.m_nMonsterType) bonus(kind.monster_type_add_type, kind.monster_type_add_dmg);
    if (kind.m_nWeaponType != 0 && attacker.weapon && attacker.weapon->m_eWeaponType == kind.m_eWeaponType())
        bonus(kind.weapon_type_add_type, kind.weapon_type_add_dmg);
    return ToInt(static_cast<float>(power) * share) + flat + skill.skill_dam_default +
           skill.skill_dam_value * skill.skill_dam_value_rate +
           ToInt(static_cast<float>(skill.skill_attack_rate * power) / 1000);
}

static bool IsCharacter(const Fighter& one) {
    return one.faction == Faction::Player || one.faction == Faction::OtherPlayer;
}

static int Defended(int raw, bool magical, const Fighter& attacker, const Fighter& defender) {
    if (!IsCharacter(defender) && defender.faction != Faction::Monster) return raw;
    const int defence = magical ? defender.magicDef : defender.defense;
    const int curve = std::max(defence + attacker.level * 85 + 800, 1);
    const int percent = ToInt(static_cast<float>(defence) / static_cast<float>(curve) * 100);
    return ToInt(static_cast<float>(raw) - static_cast<float>(raw * percent) / 100);
}

int CalculateDamage(const Fighter& attacker, const Fighter& defender, int atkType, int skillID) {
    if (Misses(attacker, defender)) return 0;
    const UserPetData* pet = nullptr;
    const SkillData* skill = nullptr;
    if (attacker.faction == Faction::Player) {
        if (atkType == static_cast<int>(eAttackProtocolType::PETSKILL)) pet = PetIn(skillID);
        if (pet && pet->m_PetData()) skillID = pet->m_PetData()->m_nSkill_Id;
        skill = SkillDataManager::Instance()->GetData_SkillData(skillID);
        if (!skill) return 0;
    }
    const bool magical = skill && skill->eSkillAttackType() == SkillDamageType::MAGIC;
    if (magical && defender.isImmune) return 0;

    int raw = 0;
    if (IsCharacter(attacker)) {
        const int least = attacker.weapon ? attacker.weapon->m_nMinValue : 0;
        const int most = attacker.weapon ? attacker.weapon->m_nMaxValue : 0;
        raw = (least + most) / 2;
        if (atkType >= 1 && defender.faction == Faction::Monster) {
            if (!pet || !pet->m_PetData()) return Debugs::LogError("Cannot find petdata"), 0;
            const int spread = Random::Range(least - most, most - least + 1);
            raw += PetPart(*pet, *skill, attacker, defender, attacker.attack - spread);
        }
    } else if (attacker.faction == Faction::Monster) {
        const auto* blow = skillID ? MonsterDataManager::Instance()->GetMobSkillData(skillID) : nullptr;
        raw = attacker.attack + (blow ? blow->dmg : 0);
    }
    return Defended(raw, magical, attacker, defender);
}

} // namespace LocalProcessor

void HitLocally(CheckHitData& data) { LocalProcessor::Execute(data); }
