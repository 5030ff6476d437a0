/*
 * Turns table rows into the effects a character shows while using skills, and plays them at the
 * matching moment of an attack. Registering a skill builds its showers from the effect group rows,
 * the charge loop rows and the rows of further attack stages, and stores them under the skill's
 * id. SetEffect then selects one skill, and the casting, hit and charge calls go to that selection
 * until it is stopped or reset. The selection is a bare pointer into the map of showers, so it has
 * to be reset before its entry is removed.
 */
#include "game/character/effects/PlayerGroupEffect.h"

#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/skills/EffectGroupDataManager.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/data/tables/skills/SkillExtraData.h"
#include "ground/net/wire/MovementPacket.h"

static auto RowsOf(int group) { return EffectGroupDataManager::Instance()->GetEffectGroupList(group); }

/// Returns the effect that a costume weapon shows instead of a basic attack's own. Empty if the weapon has none.
static std::string CostumeResource(const GlobalMobData* costume, int normalAttackID, const std::string& own) {
    if (!costume || costume->attack_effect.empty()) return {};
    // With an attack_effect of "Fx", step 2 gives "Fx_2". Step 0 gives "Fx_J", or "Fx_J_L" if the
    // row's own effect name ends in L.
    if (normalAttackID != 0) return costume->attack_effect + "_" + std::to_string(normalAttackID);
    return costume->attack_effect + "_J" + (own.ends_with('L') ? "_L" : own.ends_with('W') ? "_W" : "");
}

static std::optional<AttackAreaCaculator> AreaFor(const EffectGroupData& row, AttackAreaCaculator area) {
    return row.ePosition_type() == eEffectGroupPositionType::ATTACK_AREA ? std::optional(area) : std::nullopt;
}

// The skill data is kept by reference and must outlive this object. A costume record is looked up
// only for a NORMAL attack group whose skill is not a charge skill; otherwise costume stays null
// and CostumeResource returns an empty name.
SkillShower::SkillShower(const PlayerAttackGroup* attackGroup, const SkillData& skillData,
                         const SkillExtraData* skillExtraData, const SkillEffectEnv& env, int costumeWeaponID)
    : skillData(skillData) {
    const bool isBasic =
        attackGroup && attackGroup->protocolType == eAttackProtocolType::NORMAL && !skillData.IsChargeSkill();
    const GlobalMobData* costume =
        isBasic && costumeWeaponID != 0 ? GlobalMobDataManager::Instance()->GetMobDataByNo(costumeWeaponID) : nullptr;
    const auto CreateEffects = [&](std::list<EffectShower>& showers, int group) {
        for (const EffectGroupData& row : RowsOf(group)) {
            const auto area = AreaFor(row, {0, &skillData});
            const int step = isBasic ? attackGroup->normalAttackID : 0;
            showers.emplace_back(row, env, area, CostumeResource(costume, step, row.resource_name));
            // Only a row placed on the attack area brings in the showers of stages 1 and 2. Number
            // 0 stands for the skill's own area, while the stages take theirs from data_array.
            if (!area || skillData.UseBaseSkillRect() || !skillExtraData) continue;
            for (const int number : {1, 2}) {
                const AdditionalArrayData& stage = skillExtraData->data_array[number];
                for (const EffectGroupData& ofStage : RowsOf(stage.effect_group_id))
                    showers.emplace_back(ofStage, env, AreaFor(ofStage, {number, nullptr, &stage}), "");
            }
        }
    };
    CreateEffects(effectShowers, skillData.effect_group_id);
    if (skillData.IsChargeSkill()) CreateEffects(chargeEffectShowers, skillData.ChargeLoopEffectResource());
}

void SkillShower::ShowCastingEffects() {
    // A charge skill with hit_count 0 loops its casting effects; one that has hits shows them like
    // an ordinary skill.
    const bool isHeld = skillData.IsChargeSkill() && skillData.hit_count == 0;
    for (EffectShower& each : effectShowers)
        if (each.GetStartType() == eStartType::OnCasting) isHeld ? each.ShowEffectLoopAsync() : each.ShowEffectAsync();
}

void SkillShower::ShowDoHitEffects(int attackAreaNumber) {
    for (EffectShower& each : effectShowers)
        if (each.IsListeningDoHitOfNumber(attackAreaNumber)) each.ShowEffectAsync();
}

void SkillShower::ShowChargeLoopEffects() {
    for (EffectShower& each : chargeEffectShowers) each.ShowEffectLoopAsync();
}

void SkillShower::StopEffect(bool destroy) {
    for (EffectShower& each : effectShowers) each.StopEffect(destroy);
    for (EffectShower& each : chargeEffectShowers) each.StopEffect(destroy);
}

void PlayerGroupEffect::SetValues() {
    // The existing showers were built with the old model's environment, so they go before it is
    // replaced.
    Clear();
    skillEffectEnv.SetValues(ownerCharacter->modelRoot, ownerCharacter->uiRoot, ownerCharacter->playerMovement);
}

void PlayerGroupEffect::Clear() {
    // Clearing the map first would leave currentSelectedShower pointing at a destroyed shower.
    ResetEffect();
    skillShowerDic.clear();
}

void PlayerGroupEffect::RegisterEffect(const PlayerAttackGroup* attackGroup, const SkillData* skillData,
                                       const SkillExtraData* extraData) {
    if (!skillData) return;
    // An existing entry is left as it is, so a skill registered twice keeps its first attack group
    // and costume effects. To pick up another costume weapon, the entry must be removed first.
    skillShowerDic.try_emplace(skillData->skill_id, attackGroup, *skillData, extraData, skillEffectEnv,
                               ownerCharacter->userCharacterData->Costume_WeaponID());
}

void PlayerGroupEffect::DeregisterEffect(const SkillData* skillData) {
    const auto found = skillData ? skillShowerDic.find(skillData->skill_id) : skillShowerDic.end();
    if (found == skillShowerDic.end()) return;
    // Map entries keep their address, so removing another skill leaves the selection valid.
    if (currentSelectedShower == &found->second) ResetEffect();
    skillShowerDic.erase(found);
}

void PlayerGroupEffect::ClearEffect(int skillID) {
    // The entry and the selection stay, so the skill can show its effects again.
    if (const auto found = skillShowerDic.find(skillID); found != skillShowerDic.end()) found->second.StopEffect(true);
}

void PlayerGroupEffect::SetEffect(const PlayerAttackGroup* attackGroup, const SkillData* skillData,
                                  const SkillExtraData* extraData) {
    RegisterEffect(attackGroup, skillData, extraData);
    // The lookup succeeds because RegisterEffect has just made sure of the entry. Null skill data
    // deselects, and later show calls then do nothing.
    currentSelectedShower = skillData ? &skillShowerDic.at(skillData->skill_id) : nullptr;
}

void PlayerGroupEffect::ShowCastingEffect() {
    if (currentSelectedShower) currentSelectedShower->ShowCastingEffects();
}

void PlayerGroupEffect::ShowDoHitEffect(int attackAreaNumber) {
    if (currentSelectedShower) currentSelectedShower->ShowDoHitEffects(attackAreaNumber);
}

void PlayerGroupEffect::ShowChargeLoopEffect() {
    if (currentSelectedShower) currentSelectedShower->ShowChargeLoopEffects();
}

void PlayerGroupEffect::StopEffect(bool destroy) {
    if (currentSelectedShower) currentSelectedShower->StopEffect(destroy);
    ResetEffect();
}
