/*
 * Loads the pet, grade and experience tables and answers look-ups by id, group, weapon, set and
 * level. ReadData converts the raw rows to PetGameData, stores them in petBookDic and derives the
 * indexes and sets from there. The lists returned hold pointers to those rows. Drop places are
 * worked out separately, at the first request.
 */
#include "ground/data/tables/pets/PetDataManager.h"

#include "ground/core/Debugs.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/pets/PetBookData_DB.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/data/texts/cText.h"

TABLE_MANAGER(PetDataManager);

PetDataManager::Pets PetDataManager::GetAllPetDataList() const {
    Pets all;
    for (const PetGameData& pet : petBookDic.Rows()) all.push_back(&pet);
    return all;
}

PetDataManager::Pets PetDataManager::GetVisablePetList() const {
    Pets shown = GetAllPetDataList();
    std::erase_if(shown, [](const PetGameData* pet) { return pet->m_nShowablePetBook != 1; });
    return shown;
}

const PetDataManager::Pets& PetDataManager::GetPetSetList(int setId) const {
    // The function returns a reference, so the empty list must outlive the call.
    static const Pets none;
    const auto found = petBookSetDic.find(setId);
    return found == petBookSetDic.end() ? none : found->second;
}

std::string PetDataManager::GetPetName(int petId) const {
    const PetGameData* pet = GetPetDataByID(petId);
    return pet ? pet->m_strName : "";
}

int PetDataManager::GetPetGrade(int petId) const {
    const PetGameData* pet = GetPetDataByID(petId);
    return pet ? pet->m_nGrade : 0;
}

std::string PetDataManager::GetPetSkillDescByID(int petId) const {
    const PetGameData* pet = GetPetDataByID(petId);
    return pet && pet->m_SkillData ? cText::GetText(pet->m_SkillData->description_id) : "";
}

int PetDataManager::GetEnchantCount(int skillId) {
    const SkillData* skill = SkillDataManager::Instance()->GetData_SkillData(skillId);
    return skill ? skill->skill_level : 0;
}

// Socket pieces are matched by pet_grade, which isn't the table's key, so this scans the rows and
// takes the first match.
const PetGradeData* PetDataManager::GetPuzzlePetGradeData(const ItemGameData* piece) const {
    if (!piece) return nullptr;
    for (const PetGradeData& row : petGradeDataList.Rows())
        if (row.pet_grade == piece->m_nItemGrade) return &row;
    return nullptr;
}

const PetExpData* PetDataManager::GetPetExpData(int level, int expTableId) const {
    for (const PetExpData& row : petExpDataDic.All(level))
        if (row.pet_group_id == expTableId) return &row;
    Debugs::LogErrorFormat("Cannot find pet exp data. Level: {0}, groupId: {1}", level, expTableId);
    return nullptr;
}

std::vector<const PetExpData*> PetDataManager::GetPetExpDataList(int exp, int expTableId) const {
    std::vector<const PetExpData*> reached;
    // Thresholds are totals, not steps: with 0, 100 and 250, an exp of 120 returns the first two
    // rows.
    for (const PetExpData& row : GetPetExpCurve(expTableId))
        if (row.exppoint <= exp) reached.push_back(&row);
    return reached;
}

const std::map<int, std::vector<const MAPDATA*>>& PetDataManager::DropPlaceDic() {
    // Computed once and then reused, so the map data must be loaded before the first call.
    if (m_DropPlaceDic) return *m_DropPlaceDic;
    m_DropPlaceDic.emplace();
    // operator[] creates a pet's entry only when a map was found, which keeps the other pets out.
    // Index 0 is skipped without a look-up.
    for (const PetGameData& pet : petBookDic.Rows())
        for (const int map : pet.m_nDropMapList)
            if (const MAPDATA* place = map ? MapDataManager::Instance()->GetMAPDataByMapIndex(map) : nullptr)
                (*m_DropPlaceDic)[pet.m_nId].push_back(place);
    return *m_DropPlaceDic;
}

void PetDataManager::ReadData(OrvaneDB& db) {
    petExpDataDic.Read(db.GameDB());
    petExpByCurve.Build(petExpDataDic.Rows());
    petGradeDataList.Read(db.GameDB());
    Records<PetGameData> pets;
    // The constructor of PetGameData asks the text, mob, skill and buff managers, so their data
    // has to be available by now.
    for (const PetBookData_DB& row : db.GameDB()->ReadSQLData<PetBookData_DB>("PetBookData"))
        pets.Add() = PetGameData(row);
    // Has to come before the indexes and sets, which are all built from the rows in petBookDic.
    petBookDic.Set(std::move(pets));
    petBookGroupDic.Build(petBookDic.Rows());
    petListByGroupId.Build(petBookDic.Rows());
    petBookByWeapon.Build(petBookDic.Rows());

    // The loop below appends, so sets from an earlier load must go first.
    petBookSetDic.clear();
    for (const PetGameData& pet : petBookDic.Rows()) {
        if (pet.m_nSetTableId == 0) continue;
        Pets& set = petBookSetDic[pet.m_nSetTableId];
        // Keeps the first pet of each group in table order: if a set has two grades of group 10
        // and one pet of group 11, it gets two entries.
        if (std::ranges::count(set, pet.m_nGroupId, &PetGameData::m_nGroupId) == 0) set.push_back(&pet);
    }
}
