/*
 * Checks how the catalogue groups costumes into sets and finds them by category, grade, look and
 * name. The fixture replaces the costume rows of the item table by five small ones before the
 * catalogue is built, so every expected result can be worked out from those rows. Results are
 * compared as strings of item ids.
 */
#include "features/looks/CostumeCatalogue.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "tests/support/ground/ChangedWorld.h"

using testing::ElementsAre;
using enum E_COSTUME_GRADE;

namespace {

struct CostumeCatalogueTest : ChangedWorld {
    CostumeCatalogueTest() {
        // Removes the existing costumes first, as they would otherwise appear in the lists and
        // counts.
        OrvaneDB::Instance().GameDB()->ExecQuery("DELETE FROM ItemData WHERE item_type IN (23, 24, 25, 26, 32)");
        Change(OrvaneDataManager::itemDataManager,
               Insert("ItemData", "item_id, name_id, description_id, item_type, item_appear, item_grade, group_id, "
                                  "book_category, book_set_id, set_table_id",
                      "(1, 101001, 101501, 23, 5, 2, 1, 71, 81, 1), (2, 101002, 101501, 23, 6, 1, 257, 71, 81, 1), "
                      "(3, 101003, 101501, 24, 5, 1, 2, 72, 81, 1), (4, 101004, 101501, 25, 8, 0, 2, 72, 82, 0), "
                      "(5, 101005, 101501, 32, 9, 0, 2, 73, 0, 0)"));
        catalogue.emplace();
    }
    // Joins the ids without a separator, so "23" means items 2 and 3. This needs ids of one digit.
    static std::string Ids(const CostumeCatalogue::Items& items) {
        std::string ids;
        for (const ItemGameData* item : items) ids += std::to_string(item->m_nId);
        return ids;
    }
    // Each set ends with a space: "4 23 " is a set of item 4, followed by one of items 2 and 3.
    static std::string Ids(const CostumeCatalogue::Sets& sets) {
        std::string ids;
        for (const auto& set : sets) ids += Ids(set) + " ";
        return ids;
    }
    // Optional, because a plain member would be built before the constructor's body has changed
    // the table.
    std::optional<CostumeCatalogue> catalogue;
};

TEST_F(CostumeCatalogueTest, SetContainsTheLowestGradeOfEachPart) {
    // Items 1 and 2 are the same part with grades 2 and 1, so only item 2 stays, next to item 3.
    EXPECT_EQ(Ids(catalogue->GetItemsByBookSetId(81)), "23");
    EXPECT_EQ(Ids(catalogue->GetItemsByBookSetId(0)), "");
    EXPECT_EQ(Ids(catalogue->GetItemsBySetId(1)), "23");
    EXPECT_EQ(Ids(catalogue->GetAllCostumeSetList()), "4 23 ");
    // The set is returned whole: item 3 belongs to category 72 but comes along.
    EXPECT_EQ(Ids(catalogue->GetSetListByCategory(NORMAL, 71)), "23 ");
    EXPECT_EQ(Ids(catalogue->GetSetListByCategory(PREMIUM, 71)), "");
    EXPECT_EQ(Ids(catalogue->GetSetListByCategory(PREMIUM, 73)), "")
        << "an item without a set doesn't result in an empty set";
    EXPECT_EQ(Ids(catalogue->GetSetListByGradeContains(ALL, {82, 90})), "4 ");
    EXPECT_THAT(catalogue->GetCategoryListByGrade(PREMIUM), ElementsAre(72, 73));
    // Counts items 3, 4 and 5, whereas the list above names category 72 once for two of them.
    EXPECT_EQ(catalogue->GetTotalCountByGrade(PREMIUM), 3);
    EXPECT_EQ(catalogue->GetTotalCountByCategory(ALL, 71), 0);
}

TEST_F(CostumeCatalogueTest, SetsAreFoundByLookAndName) {
    // Look 5 occurs twice, as item 1 and item 3, so the part has to decide.
    EXPECT_EQ(Ids(catalogue->GetItemByAppearId(5, ItemBaseType::COSTUME_HELMET)), "3");
    EXPECT_EQ(catalogue->GetBookIdByAppearIdAndGrade(5, ItemBaseType::COSTUME_UPPER, NORMAL), 81);
    EXPECT_EQ(catalogue->GetBookIdByAppearIdAndGrade(5, ItemBaseType::COSTUME_UPPER, LIMIT), 0);
    EXPECT_EQ(Ids(catalogue->GetSetItemsByAppearId(8)), "4");
    EXPECT_EQ(Ids(catalogue->GetSetItemsById(77)), "");
    // Item 1 isn't among the set's shown pieces, yet its name still finds the set.
    EXPECT_EQ(Ids(catalogue->GetSetListByName(catalogue->GetItemById(1)->m_strName)), "23 ");
    EXPECT_TRUE(catalogue->GetSetListByName("").empty());
}

} // namespace
