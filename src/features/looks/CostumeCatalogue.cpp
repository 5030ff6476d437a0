#include "features/looks/CostumeCatalogue.h"

#include "engine/Text.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/cText.h"

#include <algorithm>

using Items = CostumeCatalogue::Items;

static const Items& FindItems(const auto& index, const auto& key) {
    static const Items none;
    const auto found = index.find(key);
    return found != index.end() ? found->second : none;
}

static void AddPart(Items& set, const ItemGameData* item) {
    if (!std::ranges::count(set, item->m_nItemType, &ItemGameData::m_nItemType)) set.push_back(item);
}

static bool IsOf(E_COSTUME_GRADE grade, const ItemGameData& item) {
    return IsSameGrade(static_cast<int>(grade), item.m_nGroupId);
}

static int CountOf(const CostumeCatalogue::Sets& sets) {
    int count = 0;
    for (const Items& set : sets) count += static_cast<int>(set.size());
    return count;
}

CostumeCatalogue::CostumeCatalogue() : all(ItemDataManager::Instance()->GetCostumeItemList()), byGrade(all) {
    std::ranges::stable_sort(byGrade, {}, &ItemGameData::m_nItemGrade);
    for (const ItemGameData* item : byGrade) {
        if (item->m_nSetTableId != 0) AddPart(bonusSets[item->m_nSetTableId], item);
        if (item->book_set_id != 0) AddPart(bookSets[item->book_set_id], item);
    }
    for (const ItemGameData* item : all) looks[{item->m_nItemAppear, item->m_eItemBaseType}].push_back(item);
}

const Items& CostumeCatalogue::GetItemsBySetId(int setId) const { return FindItems(bonusSets, setId); }
const Items& CostumeCatalogue::GetItemsByBookSetId(int bookSetId) const { return FindItems(bookSets, bookSetId); }

template <class Fits>
CostumeCatalogue::Sets CostumeCatalogue::SetsWith(Fits fits) const {
    Sets sets;
    std::set<int> taken{0}; // 0: items that are in no book set
    for (const ItemGameData* item : byGrade)
        if (fits(*item) && taken.insert(item->book_set_id).second)
            sets.push_back(GetItemsByBookSetId(item->book_set_id));
    return sets;
}

CostumeCatalogue::Sets CostumeCatalogue::GetAllCostumeSetList() const {
    return SetsWith([](const ItemGameData&) { return true; });
}

CostumeCatalogue::Sets CostumeCatalogue::GetSetListByCategory(E_COSTUME_GRADE grade, int categoryId) const {
    return SetsWith([=](const ItemGameData& item) { return item.book_category == categoryId && IsOf(grade, item); });
}

CostumeCatalogue::Sets CostumeCatalogue::GetSetListByGrade(E_COSTUME_GRADE grade) const {
    return SetsWith([=](const ItemGameData& item) { return IsOf(grade, item); });
}

CostumeCatalogue::Sets CostumeCatalogue::GetSetListByGradeContains(E_COSTUME_GRADE grade,
                                                                   const std::set<int>& bookSetIds) const {
    return SetsWith(
        [&](const ItemGameData& item) { return IsOf(grade, item) && bookSetIds.contains(item.book_set_id); });
}

std::vector<int> CostumeCatalogue::GetCategoryListByGrade(E_COSTUME_GRADE grade) const {
    std::vector<int> categories;
    for (const ItemGameData* item : all)
        if (item->book_category != 0 && IsOf(grade, *item) && !std::ranges::count(categories, item->book_category))
            categories.push_back(item->book_category);
    return categories;
}

int CostumeCatalogue::GetTotalCountByCategory(E_COSTUME_GRADE grade, int categoryId) const {
    return grade == E_COSTUME_GRADE::ALL ? 0 : CountOf(GetSetListByCategory(grade, categoryId));
}

int CostumeCatalogue::GetTotalCountByGrade(E_COSTUME_GRADE grade) const { return CountOf(GetSetListByGrade(grade)); }

const Items& CostumeCatalogue::GetItemByAppearId(int16_t appearId, ItemBaseType type) const {
    return FindItems(looks, std::pair(appearId, type));
}

int CostumeCatalogue::GetBookIdByAppearIdAndGrade(int16_t appearId, ItemBaseType type, E_COSTUME_GRADE grade) const {
    for (const ItemGameData* item : GetItemByAppearId(appearId, type))
        if (IsOf(grade, *item)) return item->book_set_id;
    return 0;
}

const Items& CostumeCatalogue::GetSetItemsByAppearId(int16_t appearId) const {
    const auto found = std::ranges::find(all, appearId, &ItemGameData::m_nItemAppear);
    return GetItemsByBookSetId(found != all.end() ? (*found)->book_set_id : 0);
}

const Items& CostumeCatalogue::GetSetItemsById(int id) const {
    const ItemGameData* item = GetItemById(id);
    return GetItemsByBookSetId(item ? item->book_set_id : 0);
}

const ItemGameData* CostumeCatalogue::GetItemById(int id) const {
    const auto found = std::ranges::find(all, id, &ItemGameData::m_nId);
    return found != all.end() ? *found : nullptr;
}

std::string CostumeCatalogue::GetSetNameBySetId(int setId) {
    for (const SetTableData& row : BuffDataManager::Instance()->GetSetTableData(setId)) return row.set_name;
    return "";
}

CostumeCatalogue::Sets CostumeCatalogue::GetSetListByName(const std::string& query) const {
    if (query.empty()) return {};
    return SetsWith([&](const ItemGameData& item) {
        const bool isListed = item.book_set_id != 0 && item.m_nGroupId > 0;
        return isListed && (Text::ContainsIgnoreCase(cText::GetText(item.book_set_id, ""), query) ||
                            Text::ContainsIgnoreCase(item.m_strName, query));
    });
}
