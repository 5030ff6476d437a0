#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/pets/PetExpData.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/pets/PetGradeData.h"

#include <map>

struct ItemGameData;
struct MAPDATA;

/// The kinds of pets, the costs of their grades, and their level curves. Lists are in table order. Look-ups of
/// something unknown return null or an empty list.
class PetDataManager : public OrvaneDataMono<PetDataManager, eDataManagerType::PetDataManager> {
public:
    using Pets = std::vector<const PetGameData*>;

    const PetGameData* GetPetDataByID(int petId) const { return petBookDic.Find(petId); }
    Pets GetAllPetDataList() const;
    Pets GetVisablePetList() const;             // the pets shown in the pet book
    const Pets& GetPetSetList(int setId) const; // one pet of each pet group
    /// All grades of a pet. Don't confuse this with the next function, which is for the market.
    auto GetPetDataByGroupID(int petGroup) const { return petBookGroupDic.All(petGroup); }
    auto GetPetDataByGroupId(int marketGroup) const { return petListByGroupId.All(marketGroup); }
    auto GetPetDataByWeaponType(WeaponType first) const { return petBookByWeapon.All(static_cast<int>(first)); }

    std::string GetPetName(int petId) const; // empty for an unknown pet
    int GetPetGrade(int petId) const;
    std::string GetPetSkillDescByID(int petId) const;
    static int GetEnchantCount(int skillId); // level of the skill

    const PetGradeData* GetPetGradeData(int grade) const { return petGradeDataList.Find(grade); }
    const PetGradeData* GetPuzzlePetGradeData(const ItemGameData* piece) const;

    const PetExpData* GetPetExpData(int level, int expTableId) const; // logs an error if there is none
    auto GetPetExpCurve(int expTableId) const { return petExpByCurve.All(expTableId); }
    auto GetPetExpDataList(int level) const { return petExpDataDic.All(level); }
    /// The levels that the experience is enough for.
    std::vector<const PetExpData*> GetPetExpDataList(int exp, int expTableId) const;

    /// By pet id. Pets that can't be found on any map aren't included.
    const std::map<int, std::vector<const MAPDATA*>>& DropPlaceDic();

    void ReadData(OrvaneDB& db) override;

private:
    Table<&PetExpData::pet_level, Duplicates::FirstWins> petExpDataDic;
    Index<&PetExpData::pet_group_id> petExpByCurve;
    Table<&PetGradeData::id, Duplicates::FirstWins> petGradeDataList;
    Table<&PetGameData::m_nId> petBookDic;
    Index<&PetGameData::m_nGroupId> petBookGroupDic;
    Index<&PetGameData::m_group_id> petListByGroupId;
    Index<&PetGameData::m_nWeaponType> petBookByWeapon;
    std::map<int, Pets> petBookSetDic;
    std::optional<std::map<int, std::vector<const MAPDATA*>>> m_DropPlaceDic;
};
