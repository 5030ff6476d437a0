#pragma once
#include "features/looks/CostumeGrade.h"
#include "ground/data/tables/sets/ItemBaseType.h"

#include <map>
#include <set>
#include <string>
#include <vector>

struct ItemGameData;

/// All costumes in the game, by book set, category and grade. The constructor goes through every costume, so keep the
/// catalogue as long as a window is open. A set contains one costume for each body part, the one with the lowest item
/// grade. Costumes in a set are sorted by grade, and sets by their lowest grade.
class CostumeCatalogue {
public:
    using Items = std::vector<const ItemGameData*>;
    using Sets = std::vector<Items>;
    CostumeCatalogue();

    // These return an empty list for 0 and for an unknown id.
    const Items& GetItemsBySetId(int setId) const; // items that give a bonus when worn together
    const Items& GetItemsByBookSetId(int bookSetId) const;

    // These return whole sets, even if only one of their items matches.
    Sets GetAllCostumeSetList() const;
    Sets GetSetListByCategory(int categoryId) const { return GetSetListByCategory(E_COSTUME_GRADE::ALL, categoryId); }
    Sets GetSetListByCategory(E_COSTUME_GRADE grade, int categoryId) const;
    Sets GetSetListByGrade(E_COSTUME_GRADE grade) const;
    Sets GetSetListByGradeContains(E_COSTUME_GRADE grade, const std::set<int>& bookSetIds) const;

    std::vector<int> GetCategoryListByGrade(E_COSTUME_GRADE grade) const;
    int GetTotalCountByCategory(E_COSTUME_GRADE grade, int categoryId) const; // 0 for E_COSTUME_GRADE::ALL
    int GetTotalCountByGrade(E_COSTUME_GRADE grade) const;

    // By appearance id, which several items may share.
    const Items& GetItemByAppearId(int16_t appearId, ItemBaseType type) const;
    // 0 if the look is in no set
    int GetBookIdByAppearIdAndGrade(int16_t appearId, ItemBaseType type, E_COSTUME_GRADE grade) const;
    // for any body part
    const Items& GetSetItemsByAppearId(int16_t appearId) const;
    const Items& GetSetItemsById(int id) const;
    const ItemGameData* GetItemById(int id) const; // null if the item isn't a costume

    static std::string GetSetNameBySetId(int setId);
    /// Whole book sets whose name, or the name of one of their items, contains the text; ignores case.
    Sets GetSetListByName(const std::string& query) const;

private:
    template <class Fits>
    Sets SetsWith(Fits fits) const;
    Items all, byGrade; // in table order; by item grade (lowest first)
    std::map<int, Items> bonusSets, bookSets;
    std::map<std::pair<int16_t, ItemBaseType>, Items> looks;
};
