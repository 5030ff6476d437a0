#include "game/character/player/stats/MyCharacterStats.h"

#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/guild/GuildManager.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/jobs/CharStatusData.h"
#include "ground/data/tables/monsters/MonsterBookDataManager.h"
#include "ground/data/tables/skills/SkillData.h"
#include "user/account/AccountDataManager.h"
#include "user/house/AccountHouseInfo.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/saved/SaveDataManager.h"

using Mine = CharacterManager::MyCharacterStats;

Mine::MyCharacterStats(Data data, Ref<PlayerHealth> health) : ACharacterStats(std::move(data)), playerHealth(health) {}

static int ExpOf(const CharStatusData* level) {
    if (!level) Debugs::LogError("level stats are not set.");
    return level ? level->exppoint : 0;
}

int Mine::GetCurrentLevelUpEXP() const { return ExpOf(currentLevelData); }
int Mine::GetNextLevelUpEXP() const { return ExpOf(nextLevelData); }

void Mine::UpdateStat(StatType type, bool bFinalize) {
    if (type != StatType::Health && type != StatType::MarryRing) Replace(type); // these two need a full calculation
    if (bFinalize) CalculateFinalStat(true);
}

void Mine::CalculateFinalStat(bool bShowBattlePowerMsg) {
    ACharacterStats::CalculateFinalStat(bShowBattlePowerMsg);
    ucd->SetMaxHP(GetMaxHP());
    ucd->MaxMP = GetMaxMP();
    ucd->MaxFP = GetMaxFP();
    if (playerHealth) {
        playerHealth->SetMaxHP(ucd->MaxHP());
        playerHealth->SetMaxMP(GetMaxMP());
        playerHealth->SetMaxFP(GetMaxFP());
    }
    ucd->BaseExp = GetNextLevelUpEXP();
}

// The list is looked up each time, because joining a server creates a new one.
Mine::Pets Mine::equipedPetList() const {
    return AccountDataManager::Instance()->AccountPet().GetEquipPetListByCID(ucd->CID);
}

void Mine::CalculateMonsterBook() {
    CharacterStats& record = Emptied(StatType::MonsterBook);
    const std::map<int, int>& counts = SaveDataManager::Instance()->monsterBookDic;
    for (const MonsterBookData& entry : MonsterBookDataManager::Instance()->MonsterBookDataList())
        if (const auto count = counts.find(entry.book_id); count != counts.end() && count->second > 0)
            record.ApplyOptionValue(entry, count->second);
}

void Mine::CalculateAccountBoardStat() {
    ACharacterStats::CalculateAccountBoardStat(AccountDataManager::Instance()->accountBoardDataArr);
}

void Mine::CalculateGuildSkillStat() {
    ACharacterStats::CalculateGuildSkillStat(GuildManager::Instance()->SkillList());
}

void Mine::CalculateSkillTreeStat() { ACharacterStats::CalculateSkillTreeStat(Skills().m_MySkillTreeList.get()); }

void Mine::CalculateHouseOptionStat() {
    const auto house = AccountDataManager::Instance()->AccountHouse;
    CaculateHouseOptionStat(
        house ? HousingDataManager::Instance()->GetHouseOptionDataByDecoPoint(house->House_deco_point()) : nullptr);
}

void Mine::ApplyPlusSkillLevel() {
    const CharacterStats& final = RealStat();
    const auto targeted = [&](const SkillData* skill) {
        return skill ? static_cast<int>(std::ranges::count(final.TargetSkillPlus, skill->skill_group)) : 0;
    };
    if (const auto tree = Skills().m_MySkillTreeList)
        for (const auto& node : tree->Nodes()) {
            if (!node->IsActivated() || !node->m_FirstData()->IsEquipable()) continue;
            node->ResetPlusLevel();
            node->AddPlusLevel(final.JobSkillPlus + targeted(node->m_FirstData()->m_SkillData()));
        }
    for (const auto& pet : AccountDataManager::Instance()->AccountPet().UserPetList) pet->ResetPlusSkillLevel();
    const Pets pets = equipedPetList();
    for (size_t i = 0; i < std::min(pets.size(), final.PetSkillPlus.size()); i++) {
        if (!pets[i]) continue;
        pets[i]->ResetPlusSkillLevel();
        pets[i]->AddPlusSkillLevel(final.PetSkillPlus[i] + targeted(pets[i]->m_SkillData()));
    }
    if (const auto root = CharacterManager::Instance()->GetPlayerCharacterInit(ucd->CID)) {
        root->ChangePet();
        root->ChangeJobSkill();
    }
}

CharacterStats& OwnStats() {
    const auto stats = CharacterManager::Instance()->MyStats();
    if (!stats) throw AbsentError("no character is being played");
    return stats->RealStat();
}
