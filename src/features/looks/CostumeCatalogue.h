#pragma once
#include "features/looks/CostumeGrade.h"
#include "ground/data/tables/sets/ItemBaseType.h"

#include <map>
#include <set>
#include <string>
#include <vector>

struct ItemGameData;

/// All costumes there are, in book sets, categories and grades. Making one goes through every costume: keep it for as
/// long as a window is open. A set's items are one for each part, the plainest, by rising item grade; sets come in the
/// order of their plainest items.
class CostumeCatalogue {
public:
    using Items = std::vector<const ItemGameData*>;
    using Sets = std::vector<Items>;
    CostumeCatalogue();

    // Empty for 0 and for an unknown one.
    const Items& GetItemsBySetId(int setId) const; // of the items that give a bonus together
    const Items& GetItemsByBookSetId(int bookSetId) const;

    // Whole sets, for any of their items that fits.
    Sets GetAllCostumeSetList() const;
    Sets GetSetListByCategory(int categoryId) const { return GetSetListByCategory(E_COSTUME_GRADE::ALL, categoryId); }
    Sets GetSetListByCategory(E_COSTUME_GRADE grade, int categoryId) const;
    Sets GetSetListByGrade(E_COSTUME_GRADE grade) const;
    Sets GetSetListByGradeContains(E_COSTUME_GRADE grade, const std::set<int>& bookSetIds) const;

    std::vector<int> GetCategoryListByGrade(E_COSTUME_GRADE grade) const;
    int GetTotalCountByCategory(E_COSTUME_GRADE grade, int categoryId) const; // 0 for ALL
    int GetTotalCountByGrade(E_COSTUME_GRADE grade) const;

    // By look. Several items may share one.
    const Items& GetItemByAppearId(int16_t appearId, ItemBaseType type) const;
    int GetBookIdByAppearIdAndGrade(int16_t appearId, ItemBaseType type, E_COSTUME_GRADE grade) const; // 0: none
    const Items& GetSetItemsByAppearId(int16_t appearId) const;                                        // of any part
    const Items& GetSetItemsById(int id) const;
    const ItemGameData* GetItemById(int id) const; // null if it is no costume

    static std::string GetSetNameBySetId(int setId);
    /// Whole book sets whose name, or an item's, has that text, in capitals or not.
    Sets GetSetListByName(const std::string& query) const;

private:
    template <class Fits>
    Sets SetsWith(Fits fits) const;
    Items all, byGrade; // as the tables have them, and by rising item grade
    std::map<int, Items> bonusSets, bookSets;
    std::map<std::pair<int16_t, ItemBaseType>, Items> looks;
};
