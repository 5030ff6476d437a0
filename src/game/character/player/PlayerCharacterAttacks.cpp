#include "game/character/combat/attacks/ChargeSkillProcesses.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/effects/PlayerEffect.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSound.h"
#include "game/character/player/UIInputManager.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreeNode.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/net/wire/MovementPacket.h"
#include "user/account/AccountDataManager.h"
#include "user/character/CustomUtilsAttacks.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

using Attack = PlayerCharacterInit::Attack;
using enum eAttackProtocolType;

static constexpr int skillSlots = 3;

Attack PlayerCharacterInit::GetAttackGroup(eAttackProtocolType type, int skillId) {
    return GetAttackGroup(type, SkillDataManager::Instance()->GetData_SkillData(skillId));
}

Attack PlayerCharacterInit::GetAttackGroup(eAttackProtocolType type, const SkillData* skillData) {
    if (!skillData) return nullptr;
    const GlobalMobData* motion = GlobalMobDataManager::Instance()->GetMobDataByNo(skillData->resource);
    if (!motion) return nullptr;
    const auto group = std::make_shared<PlayerAttackGroup>(type, *skillData);
    group->mobData = motion;
    group->animationClip = CharacterGenerator::Instance()->GetAnimationClip(motion->Sequence);
    return group;
}

std::vector<Attack> PlayerCharacterInit::GetAttackGroupList(eAttackProtocolType type,
                                                            const std::vector<const SkillData*>& skills) {
    std::vector<Attack> groups;
    for (const SkillData* skill : skills) groups.push_back(GetAttackGroup(type, skill));
    return groups;
}

void PlayerCharacterInit::SetPlayerAttack() {
    SetBasicAttack();
    SetJobChargeSkill();
    if (!IsPlayer()) return;
    SetPetSkillAttack();
    SetJobSkillAttack();
    playerAttack->InitCoolTime();
}

void PlayerCharacterInit::SetBasicAttack() {
    jumpAttack = nullptr;
    basicCombos.clear();
    const UserCharacterData& data = *userCharacterData;
    int step = 0;
    for (int id : CustomUtils::GetBasicAttackSkillIDList(data.Job(), data.primaryWeaponType)) {
        const Attack attack = GetAttackGroup(NORMAL, id);
        if (attack) attack->normalAttackID = step;
        if (step++ == 0) jumpAttack = attack;
        else basicCombos.push_back(attack);
    }
    playerAttack->SetBasicAttack(basicCombos, jumpAttack);
    playerEffect->SetBasicAttack(basicCombos, jumpAttack);
    SetWeaponAnimations();
    SetAttackEnhance();
}

void PlayerCharacterInit::SetAttackEnhance() { playerAttack->SetAttackEnchant(userCharacterData->AttackEnchantData()); }

void PlayerCharacterInit::SetJobChargeSkill() {
    std::vector<const SkillData*> chargeList;
    if (BasisType::CHARGE_SKILL_ACTIVE_FLAG->GetInt() != 0)
        chargeList = SkillDataManager::Instance()->GetChargeSkillList(userCharacterData->Job(),
                                                                      userCharacterData->primaryWeaponType);
    const auto charge = chargeList.empty() ? nullptr : MakeChargeSkill(chargeList);
    playerAttack->SetChargeSkill(charge);
    if (charge) SetChargeAnimations(*charge);
}

std::shared_ptr<AChargeSkillProcess> PlayerCharacterInit::MakeChargeSkill(
    const std::vector<const SkillData*>& chargeList) {
    const ChargeSkillSetup setup{userCharacterData->CID, userCharacterData->Job(), userCharacterData->primaryWeaponType,
                                 chargeList, playerAttack, IsPlayer()};
    const auto tiered = [&] {
        return std::make_shared<ChargeAttackSkillProcess>(setup, GetAttackGroupList(CHARGESKILL, chargeList));
    };
    const auto releasing = [&] {
        return std::make_shared<ChargeChannelingSkillProcess>(setup, GetAttackGroup(CHARGESKILL, chargeList.front()));
    };
    const auto inCombo = [attack = playerAttack] { return attack->attackComboCounter > 0; };
    const auto runs = [attack = playerAttack](eAttackProtocolType type) {
        const auto current = attack->CurrentAttack();
        return current && current->attackGroup->protocolType == type;
    };

    std::shared_ptr<AChargeSkillProcess> charge;
    switch (setup.job) {
        using enum JobBaseType;
        case WARRIOR: case EXPLORER: case WARLORD: case TREASUREHUNTER: return tiered();
        case GUARDIAN: return releasing();
        case BLADER:
            charge = tiered();
            charge->SetChargeCondition(inCombo);
            return charge;
        case KNIGHT: case TEMPLEKNIGHT:
            charge = std::make_shared<ChargeChannelingSkillProcess>(setup, nullptr);
            charge->SetForcedCleanUpEffect();
            charge->isChannelingType = true;
            return charge;
        case WIZARD: case SORCEROR:
            charge = releasing();
            charge->clearEffectCondition = [runs] { return runs(JOBSKILL) || runs(PETSKILL); };
            return charge;
        case ARTIST:
            charge = std::make_shared<ChargeDotSkillProcess>(setup);
            charge->isChannelingType = true;
            return charge;
        case GUNSLINGER:
            charge = releasing();
            charge->SetChargeCondition(inCombo);
            charge->clearEffectCondition = [runs] { return runs(PETSKILL); };
            return charge;
        default: return nullptr;
    }
}

void PlayerCharacterInit::SetJobSkillAttack() {
    if (!IsPlayer()) return;
    jobSkills.assign(skillSlots, nullptr);
    for (int slot = 0; slot < skillSlots; slot++) {
        const auto node = Skills().m_EquipedSkillNode[slot];
        const SkillData* learned = node ? node->CurrentSkill() : nullptr;
        if (!learned || learned->skill_id == 0) continue;
        const Attack skill = GetAttackGroup(JOBSKILL, node->isEnhanced() ? node->m_FinalSkillData() : learned);
        if (!skill) continue;
        skill->index = slot;
        skill->baseSkillId = learned->skill_id;
        skill->SetCost(JobType::GetJobType(userCharacterData->Job()));
        jobSkills[slot] = skill;
    }
    playerAttack->SetJobSkills(jobSkills);
    SetJobSkillAnimations();
    UIInputManager::Instance()->SetJobSkillIcons();
}

static Attack SkillOf(const UserPetData& pet) {
    const SkillData* skill = pet.m_SkillData();
    if (skill && pet.isSkillEnhanced())
        skill = SkillDataManager::Instance()->GetSkillData(skill->skill_group, pet.m_nFinalSkillLevel());
    if (const Attack group = PlayerCharacterInit::GetAttackGroup(PETSKILL, skill)) return group;
    if (!skill || skill->eSkillType() != SkillType::PASSIVE) return nullptr;
    return std::make_shared<PlayerAttackGroup>(PETSKILL, *skill); // a pet's skill needs no animation
}

void PlayerCharacterInit::SetPetSkillAttack() {
    if (!IsPlayer()) return;
    petSkills.assign(skillSlots, nullptr);
    const auto& pets = AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList();
    for (int i = 0; i < std::min<int>(std::ssize(pets), skillSlots); i++) {
        const auto& pet = pets[i];
        if (!pet || pet->m_nEquipIndex < 1 || pet->m_nEquipIndex > skillSlots) continue;
        const Attack skill = SkillOf(*pet);
        if (!skill) continue;
        skill->index = pet->m_nEquipIndex - 1;
        skill->petData = pet->m_PetData();
        skill->userPetData = pet;
        skill->SetCost(JobType::GetJobType(userCharacterData->Job()));
        petSkills[skill->index] = skill;
    }
    playerAttack->SetPetSkills(petSkills);
    playerSound->PublishVoiceKey();
    SetPetSkillAnimations();
    UIInputManager::Instance()->SetPetSkillIcons(petSkills);
}
