// Calculates what each source adds to a character's stats.
#include "game/character/player/stats/ACharacterStats.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/data/tables/constants/Limits.h"
#include "ground/data/tables/events/AccountBoardDataManager.h"
#include "ground/data/tables/housing/HouseOptionData.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/jobs/CharDataManager.h"
#include "ground/data/tables/jobs/PowerValueData.h"
#include "ground/data/tables/quests/TitleDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "user/account/AccountDataManager.h"
#include "user/character/BuffTimeData.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/PetWeaponHelperExtensions.h"
#include "user/pets/UserPetData.h"

#include <bitset>
#include <ranges>

using Stats = CharacterManager::ACharacterStats;
using Source = CharacterStats::Source;
using Rated = E_POWER_VALUE_TYPE;

namespace {

/// Adds an option to the stats. Does nothing if the table has no such id.
void ApplyOption(CharacterStats& record, int optionId, Source source, int roll = 0) {
    if (optionId <= 0) return;
    const OptionGameData& option = *BuffDataManager::Instance()->GetOptionData(optionId);
    if (!option.isError) record.ApplyOptionValue(option, source, roll);
}

int AddPower(CharacterStats& record, int power, Source source) {
    return record.m_BattlePower.Add(power, E_BATTLE_POWER_TYPE::ATTACK, source);
}

int AddPower(CharacterStats& record, Rated type, auto value, Source source) {
    return record.m_BattlePower.Add(type, static_cast<float>(value), source);
}

/// Adds the bonuses of item sets. `equipsetDic` is the number of pieces per set. Three pieces also give the bonuses for
/// two and for one.
void ApplySets(CharacterStats& record, const std::map<int, int>& equipsetDic, Source source) {
    for (const auto [set, pieces] : equipsetDic)
        for (int count = pieces; count > 0; count--)
            if (const SetTableData* bonus = BuffDataManager::Instance()->GetSetTableData(set, count))
                ApplyOption(record, bonus->set_option_index, source);
}

void ApplyItemValue(const UserItemData& item, CharacterStats& record) {
    const int kind = static_cast<int>(item.m_Data->m_eItemBaseType);
    constexpr int lastWeapon = 12, lastArmour = 21;
    if (kind < 1 || kind > lastArmour) return;
    if (kind <= lastWeapon) {
        record.minDamage += item.m_nMinDamage() - item.m_nGrindingDamage();
        record.maxDamage += item.m_nMaxDamage() - item.m_nGrindingDamage();
        record.attack += item.m_nGrindingDamage();
    } else {
        record.physicalDefense += item.m_nDefence();
    }
    AddPower(record, kind <= lastWeapon ? Rated::ATTACK : Rated::DEFENCE, item.m_fAverageDamageOrDefence(),
             Source::ITEM_MAIN);
}

void ApplyRandomOptions(const UserItemData& item, CharacterStats& record) {
    for (const BasicOptionData& line : item.m_BasicOptionDataList)
        if (line.IsValidOption() && line.option && line.IsOptionTimeValid())
            record.ApplyOptionValue(*line.option, Source::ITEM_RAND_OPTION, line.m_nValue,
                                    line.option->timeLimitType == TimeLimit::None);
}

void ApplySocket(const UserItemData& item, CharacterStats& record) {
    if (!UsesSocketEnchant()) {
        if (item.m_Puzzle && item.m_Puzzle->m_ItemRandOption)
            record.ApplyOptionValue(*item.m_Puzzle->m_ItemRandOption, Source::ITEM_PUZZLE, 0);
        return;
    }
    const int group = item.m_PuzzleGroupId();
    const PuzzleData* piece = group > 0 ? ItemDataManager::Instance()->PuzzleData.Find(group) : nullptr;
    for (size_t i = 0; piece && i < item.PuzzleEnchantInfos.size(); i++)
        if (const int id = piece->OptionInfos[i].OptionIndex; id > 0)
            record.ApplyOptionValueFromPuzzleOption(*BuffDataManager::Instance()->GetOptionData(id),
                                                    item.PuzzleEnchantInfos[i].Accumulation);
}

/// Adds a pet's skill to the stats, and returns the battle power that it adds.
int ApplyPetSkill(const UserPetData& pet, const PetGameData& kind, CharacterStats& record) {
    const int id = pet.m_nSkillId ? pet.m_nSkillId : kind.m_nSkill_Id;
    const SkillData* skill = id ? SkillDataManager::Instance()->GetData_SkillData(id) : nullptr;
    if (!skill) return 0;
    if (skill->eSkillType() == SkillType::PASSIVE)
        ApplyOption(record, skill->skill_buff_id1, Source::PET_SKILL_PASSIVE, skill->buff_value1);
    const int damage = skill->skill_dam_default + pet.m_nSkillGrade * skill->skill_dam_value_rate;
    return AddPower(record, skill->m_nBattlePower(), Source::PET_SKILL_BASE) +
           AddPower(record, Rated::SKILL_DMG, damage, Source::PET_SKILL_DAMAGE);
}

void ApplyPet(const UserPetData& pet, const PetGameData& kind, const CharacterItemInfo& worn, CharacterStats& record) {
    record.minDamage += pet.m_nTotalDamage();
    record.maxDamage += pet.m_nTotalDamage();
    record.magicalDefense += pet.m_nMagicDefence();
    record.skillBaseDamage += pet.m_nFinalSkillDamage();
    if (pet.m_nItemId > 0) {
        AddPower(record, Rated::ATTACK, pet.m_nItemAttackValue, Source::PET_ITEM);
        ApplyOption(record, pet.m_nItemOptionIndex, Source::PET_ITEM, pet.m_nItemOptionValue);
    }
    for (size_t i = 0; i < kind.IsValidOption.size(); i++)
        if (kind.IsValidOption[i]) record.ApplyOptionValue(*kind.m_OptionList[i], Source::PET_OPTION, 0);

    const int power = AddPower(record, kind.m_nBattlePower, Source::PET_BASE) +
                      AddPower(record, Rated::ATTACK, pet.m_nDamage(), Source::PET_MAIN) +
                      ApplyPetSkill(pet, kind, record);
    using namespace PetWeaponHelperExtensions;
    if (!CanGainWeaponBonus(kind, worn)) return;
    const float share = static_cast<float>(Get_weapon_type_add_dmg_power(kind, worn)) * 0.001f * 0.5f;
    AddPower(record, GameObjectUtils::CeilToInt(share * static_cast<float>(power)), Source::PET_WEAPON_BONUS);
}

bool CheckActiveAccountBoard(std::span<const int> accBoardArr, const AccountBoradData& circle) {
    const int bit = circle.id - 1;
    return bit >= 0 && bit / 32 < std::ssize(accBoardArr) && AccountDataManager::BitCheck(accBoardArr[bit / 32], bit);
}

} // namespace

// If the table has no row for the level, the values of the previous level stay.
void Stats::SetBaseStat() {
    const auto levels = CharDataManager::Instance();
    const CharStatusData* row = levels->GetCharStatusData(ucd->Job(), ucd->Level());
    if (!row || row == currentLevelData) return;
    currentLevelData = row;
    nextLevelData = row->level == Constants::MaxLevel() ? row : levels->GetCharStatusData(ucd->Job(), row->level + 1);
    Record(StatType::Base).Set(*row);
}

void Stats::CalculateEquipStat() {
    CharacterStats& record = Emptied(StatType::Item);
    std::map<int, int> equipsetDic;
    std::bitset<32> taken; // marks positions that already have an item: only the first item in a position counts
    for (const auto& item : ucd->CharItemInfo.UserItemList()) {
        if (!item->IsEquipable() || !item->IsEquipped() || taken[item->m_nItemPos() % 32]) continue;
        taken.set(item->m_nItemPos() % 32);
        if (item->m_Data->m_nSetTableId > 0) equipsetDic[item->m_Data->m_nSetTableId]++;
        AddPower(record, item->m_Data->m_nBattlePower, Source::ITEM_BASE);
        ApplyItemValue(*item, record);
        ApplyRandomOptions(*item, record);
        ApplySocket(*item, record);
    }
    ApplySets(record, equipsetDic, Source::ITEM_SET);
}

void Stats::CalculatePetStat() {
    CharacterStats& record = Emptied(StatType::Pet);
    std::map<int, int> equipsetDic;
    for (const auto& pet : equipedPetList()) {
        const PetGameData* kind = pet ? pet->m_PetData() : nullptr;
        if (!kind) continue;
        if (kind->m_nSetTableId > 0) equipsetDic[kind->m_nSetTableId]++;
        ApplyPet(*pet, *kind, ucd->CharItemInfo, record);
    }
    ApplySets(record, equipsetDic, Source::PET_SET);
}

int Stats::CalculateSetPetCount(int setID) {
    int count = 0;
    for (const auto& pet :
         AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList() | std::views::take(3))
        count += pet && pet->m_PetData() && pet->m_PetData()->m_nSetTableId == setID;
    return count;
}

void Stats::CalculateBuffStat() {
    CharacterStats& record = Emptied(StatType::Buff);
    for (const auto& buff : ucd->BuffList) record.ApplyOptionValue(*buff, true);
}

void Stats::CalculateAccountBoardStat(std::span<const int> accBoardArr) {
    CharacterStats& record = Emptied(StatType::Account);
    for (const AccountBoradData& circle : AccountBoardDataManager::Instance()->AccountBoardDataList())
        if (CheckActiveAccountBoard(accBoardArr, circle)) record.ApplyOptionValue(circle);
}

void Stats::CalcuateCallNameStat() {
    CharacterStats& record = Emptied(StatType::PrefixName);
    if (const TitleData* title = TitleDataManager::Instance()->GetTitleDataByID(ucd->CallNameID()))
        for (const int option : {title->title_option_type1, title->title_option_type2, title->title_option_type3})
            ApplyOption(record, option, Source::PREFIX_NAME);
}

void Stats::CalculateSkillTreeStat(const SkillTreePageList* TargetPageList) {
    CharacterStats& record = Emptied(StatType::SkillTree);
    if (!TargetPageList) return;
    const auto weapon = ucd->CharItemInfo.GetEquippedItem(ITEM_POS::WEAPON);
    for (const auto& node : TargetPageList->Nodes()) {
        const SkillTreeData* row = node->m_CurrData();
        if (!row) continue;
        const bool wields =
            weapon && weapon->m_Data && static_cast<int>(weapon->m_Data->m_eItemBaseType) == row->m_nExtra1;
        if (row->m_eApplyFlag() == E_APPLY_FLAG::E_PASSIVE || (row->m_eApplyFlag() == E_APPLY_FLAG::E_EQUIP && wields))
            ApplyOption(record, row->m_nOptionId, Source::NONE);
        AddPower(record, row->m_nBattlePower, Source::SKILLTREE);
    }
}

void Stats::CalculateGuildSkillStat(std::span<const GuildSkillData* const> guildSkills) {
    CharacterStats& record = Emptied(StatType::GuildSkill);
    for (const GuildSkillData* skill : guildSkills) record.ApplyOptionValue(*skill);
}

void Stats::CaculateHouseOptionStat(const HouseOptionData* house) {
    CharacterStats& record = Emptied(StatType::HouseOption);
    if (house)
        for (const int option : house->GetOptionIDs()) ApplyOption(record, option, Source::HOUSING);
}

void Stats::CalculateHealthOptionStat() {
    CharacterStats& record = Emptied(StatType::Health);
    for (const HealthData& level : BuffDataManager::Instance()->GetHealthData())
        if (level.NeedExp <= ucd->HealthEXP)
            for (const auto& buff : level.Buffs()) record.ApplyOptionValueFromHealthBuff(buff);
}

void Stats::CalculateCostumeBookOptionStat() {
    CharacterStats& record = Emptied(StatType::CostumeBook);
    for (const CostumeBookRewardData& level : AccountDataManager::Instance()->GetCostumeBookRewardDB().Rows())
        if (level.Score <= ucd->CostumeBookScore)
            for (const auto& buff : level.Buffs()) record.ApplyOptionValueFromCostumeBook(buff);
}

void Stats::CalculateMarryRingOptionStat() {
    CharacterStats& record = Emptied(StatType::MarryRing);
    const auto& ring = ucd->CurrentUserMarryInfo.MarryRing;
    if (!ring.Item) return;
    for (const OptionGameData* option : BuffDataManager::Instance()->GetRingOptionSlotInfos(*ring.Item, ring.Level))
        record.ApplyOptionValue(*option, Source::MARRY_RING, 0);
}
