#include "engine/Errors.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/items/BoxDropDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/sets/Tier.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

namespace {

using testing::AllOf, testing::Contains, testing::ElementsAre, testing::SizeIs;
using ItemsTest = ChangedWorld;
constexpr auto items = OrvaneDataManager::itemDataManager;

ItemGameData ItemOfType(int type) { return ItemGameData({.item_type = static_cast<uint8_t>(type)}); }

TEST_F(ItemsTest, ColumnsAreReadIntoTheirFields) {
    ExpectColumnOrder<ItemData_DB>(
        "ItemData", {{"item_group_id", "m_group_id"}, {"min_pay", "m_min_pay"}, {"max_pay", "m_max_pay"}});
    ExpectColumnOrder<BoxDropData>();
    ExpectColumnOrder<ItemProbData>("ItemProbTableData", {{"SplitValue", "split_value"}, {"TabOrder", "tab_order"}});

    const auto piece = RowOfPlaces<PuzzleData>();
    std::vector<int> places{piece.PuzzleId, piece.PuzzleGroupId, int(piece.PuzzleType()), piece.puzzle_name_id,
                            piece.PuzzleLevel};
    for (const PuzzleData::OptionInfo& option : piece.OptionInfos)
        places.insert(places.end(),
                      {option.OptionIndex, option.OptionProdId, option.OptionRandValueMin, option.OptionRandValueMax});
    places.push_back(piece.puzzle_icon);
    EXPECT_THAT(places, ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18));
}

TEST_F(ItemsTest, EachNumberComesFromItsColumn) {
    AllowError("no text");
    ExpectError("static field: Tier");
    const ItemGameData i(RowOfPlaces<ItemData_DB>("ItemData"));
    const std::pair<int, int> places[] = {
        {i.m_nId, 1}, {i.m_nGroupId, 2}, {i.m_nIconSpriteId, 3}, {i.m_nItemAppear, 4}, {i.m_nItemType, 5},
        {int(i.m_eWeaponType), 5}, {int(i.m_eItemBaseType), 5}, {i.m_nJobBaseType, 6}, {int(i.m_eJobBaseType), 6},
        {i.m_nItemGrade, 7}, {int(i.m_eItemGradeType), 7}, {i.m_nItemGender, 8}, {int(i.m_eItemGenderType), 8},
        {i.m_nLevel, 9}, {i.m_nNameId, 10}, {i.m_nDescriptionId, 11}, {i.m_nMaxCount, 12}, {i.m_nMinValue, 13},
        {i.m_nMaxValue, 14}, {i.m_PuzzleGroupId, 15}, {i.m_ItemRandOptionId, 19}, {i.m_nItemRandOptionId, 19},
        {i.m_nItemRandOptionCount, 20}, {i.m_nSellPrice, 21}, {i.m_nUpgradeDemandExp, 22}, {i.m_nUpgradeStuffExp, 23},
        {i.m_nItemUpgradeId, 24}, {i.m_nItemUpgradeConsumeId, 25}, {i.m_nSetTableId, 26},
        {i.m_nGrindingDurability, 27}, {i.m_nGrindingMaxCount, 28}, {i.m_nGrindingAdd, 29}, {i.m_nBattlePower, 32},
        {i.m_group_id, 41}, {i.m_min_pay, 42}, {i.m_max_pay, 43}, {i.book_category, 44}, {i.book_set_id, 45},
        {i.book_score_min, 46}, {i.book_score_max, 47}, {i.ItemLevel, 49}, {i.BookMaxRegCount, 50},
        {i.CostumeWeaponItemType, 56},
    };
    for (const auto& [value, place] : places) EXPECT_EQ(value, place);
    EXPECT_THAT(i.m_PuzzleProbIDs, ElementsAre(16, 17, 18));
    EXPECT_THAT(i.m_DropMapIndex, ElementsAre(34, 35, 36, 37, 38));
    EXPECT_EQ(i.m_strName, "TEXT_ERROR");
}

TEST_F(ItemsTest, EachFlagFollowsItsColumnsRule) {
    const auto flags = [](const ItemData_DB& row) {
        const ItemGameData i(row);
        std::string on;
        for (const auto& [flag, letter] : {std::pair(i.m_bBelongItem, 'b'), {i.m_bEnableDismantle, 'm'},
                                           {i.visable, 'v'}, {i.isTradable, 't'}, {i.m_bIsSoul, 's'},
                                           {i.isValkyrie, 'k'}, {i.DisableEnchant, 'e'}, {i.EnableStorage, 'r'},
                                           {i.EnableCostumeDye, 'D'}, {i.EnableCostumeCombine, 'C'}})
            if (flag) on += letter;
        return on;
    };
    EXPECT_EQ(flags({}), "DC");
    EXPECT_EQ(flags({.belong_item = true}), "bDC");
    EXPECT_EQ(flags({.enable_dismantle = true}), "mDC");
    EXPECT_EQ(flags({.visable_flag = 2}), "vDC");
    EXPECT_EQ(flags({.enable_trade = 2}), "tDC");
    EXPECT_EQ(flags({.is_soul = 1}), "sDC");
    EXPECT_EQ(flags({.is_soul = 2}), "kDC");
    EXPECT_EQ(flags({.is_soul = 3}), "DC");
    EXPECT_EQ(flags({.disable_enchant = 1}), "eDC");
    EXPECT_EQ(flags({.disable_enchant = 2}), "DC");
    EXPECT_EQ(flags({.enable_storage = 2}), "rDC");
    EXPECT_EQ(flags({.enable_costum_dye = 2}), "C");
    EXPECT_EQ(flags({.enable_costum_combine = 2}), "D");
}

TEST_F(ItemsTest, ItemTypeDecidesTheCategories) {
    ExpectError("static field: ItemType");
    const auto typesThat = [](bool (ItemGameData::*are)() const) {
        std::string types;
        for (int first = 0; first < 256; first++) {
            int end = first;
            while (end < 256 && (ItemOfType(end).*are)()) end++;
            if (end > first) types += Format(end - first == 1 ? "{0} " : "{0}-{1} ", first, end - 1);
            first = end;
        }
        return types;
    };
    EXPECT_EQ(typesThat(&ItemGameData::IsCostume), "23-26 32 47 50 68 ");
    EXPECT_EQ(typesThat(&ItemGameData::IsEquipment), "0-21 62 ");
    EXPECT_EQ(typesThat(&ItemGameData::IsWeapon), "1-12 62 ");
    EXPECT_EQ(typesThat(&ItemGameData::IsArmor), "13-18 ");
    EXPECT_EQ(typesThat(&ItemGameData::IsAccessory), "19-21 ");
    EXPECT_EQ(typesThat(&ItemGameData::IsETC), "29 ");
    EXPECT_EQ(typesThat(&ItemGameData::IsConsume), "27-28 30-31 33-46 48-49 51-61 64-67 69-81 ");
    EXPECT_EQ(typesThat(&ItemGameData::m_bAvailableDyingCostume), "23-26 32 ");
    EXPECT_EQ(typesThat(&ItemGameData::m_bMaterialCostume), "68 ");
    EXPECT_FALSE(ItemGameData({.item_type = 23, .enable_costum_dye = 1}).m_bAvailableDyingCostume());
    EXPECT_EQ(ItemOfType(62).m_eItemKind, 0b110);
    EXPECT_EQ(ItemOfType(30).consumeType(), ConsumeType::Open);
    EXPECT_EQ(ItemOfType(45).m_eItemType(), nullptr);
    EXPECT_EQ(ItemOfType(45).consumeType(), ConsumeType::Unconsumable);
}

TEST_F(ItemsTest, IconAverageAndSocketOptionAreCalculated) {
    for (const auto& [icon, id] : {std::pair("", -1), {"abc", -1}, {"12x", -1}, {"0042", 42}, {"0", 0}}) {
        const ItemGameData item({.icon = icon});
        EXPECT_EQ(item.m_nIconSpriteId, id) << icon;
        EXPECT_EQ(item.m_bValidIconSpriteId(), id != -1);
    }
    EXPECT_EQ(ItemGameData({.item_value_min = 5, .item_value_max = 8}).m_nAverValue, 6);
    EXPECT_EQ(ItemGameData({.item_value_min = -5, .item_value_max = -8}).m_nAverValue, -6);

    EXPECT_EQ(ItemGameData({.item_type = 27, .puzzle_group_id = 1501}).m_ItemRandOption->desc, "Attack");
    const OptionGameData* none = ItemGameData({.item_type = 28, .puzzle_group_id = 1501}).m_ItemRandOption;
    EXPECT_TRUE(none->isError && !none->IsValidOption());
}

TEST_F(ItemsTest, ManagerFindsItemsAndTheirSocketTables) {
    const ItemGameData* sword = items->GetItemData(1002);
    ASSERT_TRUE(sword);
    EXPECT_EQ(sword->m_strName, "Iron Sword");
    EXPECT_EQ(sword->m_strDescription, "Harl's best work: it keeps its edge.");
    EXPECT_EQ(sword->m_strTypeName, Constants::GetItemTypeText(1));
    EXPECT_EQ(sword->m_eItemPos, ITEM_POS::WEAPON);
    EXPECT_EQ(sword->Tier, &*Tier::R);
    errors.Take();
    for (const int id : {0, -5, 999999}) EXPECT_EQ(items->GetItemData(id), nullptr);
    EXPECT_THAT(errors.Take(), ElementsAre("ItemData를 찾을 수 없습니다. ID: 999999"));

    EXPECT_EQ(items->ItemProbData.All(sword->m_PuzzleProbIDs[1])[1].Weight, 4000);
    const auto levels = items->PuzzleData.All(items->GetItemData(3003)->m_PuzzleGroupId);
    ASSERT_EQ(levels.size(), 4u);
    EXPECT_EQ(levels[2].PuzzleLevel, 2);

    EXPECT_THROW(Change(items, "UPDATE ItemData SET item_id = 1001 WHERE item_id = 1002"), KeyError);
}

TEST_F(ItemsTest, ItemKnowsItsPossibleUses) {
    const auto those = [](bool (ItemGameData::*are)() const) {
        std::vector<int> ids;
        for (const ItemGameData& item : items->Items())
            if ((item.*are)()) ids.push_back(item.m_nId);
        return ids;
    };
    // Only recipes with a count use materials; rewards and members of item groups don't.
    EXPECT_THAT(those(&ItemGameData::IsMattarialItem),
                ElementsAre(3005, 4001, 4002, 4003, 30301, 33001, 34001, 34002, 4012, 4014));
    Change(OrvaneDataManager::makeDataManager,
           "UPDATE MakeData SET make_type = 7 WHERE 4001 IN (item_id_0, item_id_1);"
           "UPDATE MakeData SET item_size_0 = 0, item_size_1 = 0 WHERE 4003 IN (item_id_0, item_id_1)");
    EXPECT_THAT(those(&ItemGameData::IsMattarialItem), ElementsAre(3005, 4002, 34001, 34002, 4012, 4014));

    EXPECT_THAT(those(&ItemGameData::IsMonsterBookItem), ElementsAre(30401, 30402, 30403, 30404));
}

TEST_F(ItemsTest, BoxHasOneRowPerKeyAndTheLastOneWins) {
    constexpr auto boxes = OrvaneDataManager::boxDropDataManager;
    Change(boxes, Insert("BoxDropData", "id, key_index, lid", "(7, 1, 300), (7, 3, 301), (7, 3, 302), (3, 7, 9)"));
    EXPECT_EQ(boxes->GetDataByBoxAndKey(7, 1)->lid, 300);
    EXPECT_EQ(boxes->GetDataByBoxAndKey(7, 2), nullptr);
    EXPECT_EQ(boxes->GetDataByBoxAndKey(7, 3)->lid, 302);
}

} // namespace
