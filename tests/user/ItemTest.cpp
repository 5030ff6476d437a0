#include "features/items/use/consumers/Boxes.h"
#include "tests/user/PlayingCharacter.h"
#include "user/items/CommonUtilItems.h"
#include "user/items/ItemConsumer.h"

#include <random>

using testing::AllOf, testing::Contains, testing::ContainsRegex, testing::ElementsAre, testing::EndsWith,
    testing::Field, testing::HasSubstr, testing::Not, testing::Pointee, testing::ThrowsMessage, testing::_;

namespace {

struct ItemTest : PlayingCharacter {
    static std::shared_ptr<GSObject> Packed() {
        const auto record = std::make_shared<GSObject>();
        record->PutByteArray("0", Bytes({0, 0, 0, 1, 0, 0, 0, 2, 0, 0, 0x23, 0x29, 0, 1, 2, // an equipped sword
                                         0x23, 0x29, 200, 0x23, 0x2A, 3}));
        record->PutShort("1", 350);
        record->PutByteArray("2", Bytes({0, 7, 1, 0, 0, 0, 10, 2, 0, 0, 1, 0, 3, 0, 0, 0, 30}));
        record->PutByte("3", 2);
        record->PutByte("4", 4);
        return record;
    }
    static std::shared_ptr<GSObject> Keyed() {
        const auto record = std::make_shared<GSObject>();
        record->PutLong("1", 0x100000002);
        for (auto [key, value] : {std::pair{"2", 9001}, {"b", 10}, {"d", 256}, {"f", 30}}) record->PutInt(key, value);
        for (auto [key, value] :
             {std::pair{"3", 1}, {"5", 350}, {"6", 7}, {"7", 9001}, {"9", 9002}, {"11", 0}, {"13", 0}})
            record->PutShort(key, value);
        for (auto [key, value] : {std::pair{"4", 2}, {"8", 200}, {"10", 3}, {"12", 0}, {"14", 0}, {"15", 2}, {"16", 4},
                                  {"17", 0}, {"a", 1}, {"c", 2}, {"e", 3}})
            record->PutByte(key, value);
        return record;
    }
};

TEST_F(ItemTest, BothFormatsGiveTheSameItem) {
    UserItemData packed(Packed()), keyed;
    keyed.SetUserItemData(Keyed());
    for (const UserItemData* item : {&packed, &keyed}) {
        EXPECT_EQ(item->ToString(),
                  " item_no:4294967298 item_id:9001 size:1 item_pos:2 option_index1:9001 value1:200 option_index2:9002"
                  " value2:3 option_index3:0 value3:0 option_index4:0 value4:0 item_exppoint:350 puzzle:7"
                  R"(  -0: {"Level" : 1, "Accumulation" : 10}  -1: {"Level" : 2, "Accumulation" : 256})"
                  R"(  -2: {"Level" : 3, "Accumulation" : 30})");
        EXPECT_EQ(item->m_nGrinding_Durability, 4);
        EXPECT_EQ(item->m_fExpPercent, 0.5f);
        EXPECT_EQ(item->m_nMinDamage(), 140);
        EXPECT_EQ(item->m_nMaxDamage(), 205);
        EXPECT_EQ(item->m_nLevelReduction, 205);
        EXPECT_EQ(item->m_nEquipableLevel(), 1);
        EXPECT_EQ(item->m_BasicOptionDataList[1].GetValueString(), "2.5%");
        EXPECT_THAT(CommonUtil::GetOptionString(item->m_BasicOptionDataList[1]), EndsWith(" 2%"));
        EXPECT_THAT(CommonUtil::GetStatString(*item), ContainsRegex(R"( 140\(.*\+40.*\)~205\(.*\+55)"));
    }
}

TEST_F(ItemTest, InvalidRecordIsReportedAndChangesNothing) {
    const auto named = ThrowsMessage<FormatError>(HasSubstr("UserItemData"));
    const Item sword = Own(Sword);
    const auto keyed = Keyed();
    for (const auto& [key, value] : *keyed) {
        const auto broken = Keyed();
        broken->PutString(key, "x");
        EXPECT_THAT([&] { sword->SetUserItemData(broken); }, named) << key;
        EXPECT_EQ(sword->m_nNo, 1);
    }
    for (const auto& [key, size] : {std::pair{"0", 14}, {"2", 16}}) {
        const auto cut = Packed();
        cut->GetByteArray(key)->Bytes.resize(size);
        EXPECT_THAT([&] { UserItemData{cut}; }, named) << key;
    }
}

TEST_F(ItemTest, MutatedBytesGiveAnItemOrAnError) {
    AllowError("ItemData를 찾을 수 없습니다");
    AllowError("NULL");
    std::mt19937 random(1);
    for (int round = 0; round < 500; round++) {
        const auto record = Packed();
        auto& bytes = record->GetByteArray(round % 2 ? "0" : "2")->Bytes;
        bytes[random() % bytes.size()] = random();
        bytes.resize(random() % 30);
        if (bytes.size() < (round % 2 ? 15u : 17u)) EXPECT_THROW(UserItemData{record}, FormatError);
        else EXPECT_NO_THROW(bag.GainItem(std::make_shared<UserItemData>(record)));
    }
}

TEST_F(ItemTest, FiguresAndHandlersFollowTheRecord) {
    EXPECT_EQ(static_cast<int>(UserItemData::GetMinValue(Row(Greatsword), 3, 0)), 117);
    EXPECT_EQ(UserItemData::GetMaxValue(Row(Mail), 3, 2), 118); // armour has a fixed value
    const Item sword = Own(Sword);
    sword->SetItemExp(2550);
    EXPECT_EQ(sword->m_nEnchantCount, 10);
    EXPECT_EQ(Make(Hat, 5)->Clone()->m_eItemEquipPos, ITEM_POS::COS_INVEN);
    EXPECT_TRUE(std::dynamic_pointer_cast<ChestBoxConsumer>(Make(Box, 1)->ItemConsumer));
    EXPECT_TRUE(std::dynamic_pointer_cast<UnconsumableItemConsumer>(sword->ItemConsumer));
    sword->SetLocked(true);
    EXPECT_EQ(Make(Sword, sword->m_nNo)->isLocked(), true);
    EXPECT_EQ(Make(Sword, 77)->isLocked(), false);
}

TEST_F(ItemTest, UnknownItemIsSortedLastAndCantBeEquipped) {
    ExpectError("ID: 999999");
    AllowError("NULL");
    const Item unknown = CharacterItemInfo::makeNewItemByItemID(*Make(Sword, 0), 999999);
    std::vector items{unknown, Make(SoulSword, 1), Make(Sword, 3), Make(Sword, 2), Make(Greatsword, 4)};
    std::ranges::sort(items, [](auto a, auto b) { return a->CompareTo(b.get()) < 0; });
    EXPECT_THAT(items, ElementsAre(Pointee(Field(&UserItemData::m_nNo, 4)), Pointee(Field(&UserItemData::m_nNo, 2)), _,
                                   Pointee(Field(&UserItemData::m_nNo, 1)), unknown));
    bag.TakeItem(unknown);
    bag.EquipItem(unknown);
    EXPECT_FALSE(unknown->IsEquipped());
    EXPECT_FALSE(bag.IsAvailTakeItem(unknown));
}

TEST_F(ItemTest, SocketChancesUseWholeWeights) {
    SetRows("ItemProbTableData", "id, weight", "(1, 15), (2, 0), (2, 0), (2, 9999)");
    Read(OrvaneDataManager::itemDataManager);
    ItemGameData piece = *Row(Piece);
    piece.m_PuzzleProbIDs = {1, 2, 2};
    const Item sword = Own(Sword);
    sword->PuzzleEnchantInfos = {{{0, 0}, {2, 0}, {5, 0}}};
    const PuzzleProbabilities odds = sword->GetPuzzleProbabilities(piece);
    EXPECT_THAT(odds.OptionTexts, ElementsAre(EndsWith(": 0.15"), EndsWith(": 99.99"), EndsWith(": 0")));
    EXPECT_THAT(odds.TotalProbText, HasSubstr("100.00"));
    EXPECT_TRUE(odds.NeedWarning);
}

TEST_F(ItemTest, ReceivedItemsMergeIntoTheirStackAndReportTheDifference) {
    const Item stack = Own(Ore, 20), gain = Make(Ore, stack->m_nNo, 25);
    Hear(bag.OnAddItem, "add");
    gain->OnGain(true);
    EXPECT_THAT(bag.UserItemList(), ElementsAre(stack));
    EXPECT_EQ(gain->ToGiftData()->item_count, 5);
    gain->ReplaceGainedItem();
    EXPECT_EQ(gain->m_nItemCount, 5);
    EXPECT_EQ(stack->m_nItemCount, 25);
    EXPECT_THAT(Heard(), ElementsAre("add 9005 1"));
}

TEST_F(ItemTest, ItemsAreTakenFromTheSmallestStacksOrNotAtAll) {
    const Item five = Own(Ore, 5), two = Own(Ore, 2), nine = Own(Ore, 9);
    EXPECT_THAT(bag.GetUserItem(Ore, 7), ElementsAre(two, five));
    EXPECT_EQ(bag.GetUserItemCount(Ore, {five}), 11);
    Hear(bag.OnRemoveItem, "gone");
    bag.RemoveUserItemData(Ore, 17);
    bag.RemoveUserItemData(Ore, 4);
    EXPECT_THAT(Heard(), ElementsAre("gone 9005 2", "gone 9005 2", "gone 9005 1"));
    EXPECT_EQ(five->m_nItemCount, 3);
    EXPECT_EQ(bag.GetUserItemByTempKey(2), nullptr);
    bag.RefreshUserItemData(*Make(Ore, nine->m_nNo, 0));
    EXPECT_THAT(bag.UserItemList(), ElementsAre(five));
}

TEST_F(ItemTest, FullBagAcceptsOnlyItemsThatFitOnAStack) {
    Own(Ore, 95);
    EXPECT_TRUE(bag.IsAvailTakeItem(Sword, 1));
    while (me->EmptyInventorySlotCount() > 0) Own(Sword);
    EXPECT_FALSE(bag.IsAvailTakeItem(Sword, 1));
    EXPECT_TRUE(bag.IsAvailTakeItem(Ore, 4));
    EXPECT_FALSE(bag.IsAvailTakeItem(Ore, 5));
}

TEST_F(ItemTest, ImprovingUsesMaterialsAndUpdatesSerialNumbers) {
    const Item sword = Own(Sword);
    bag.EnchantUserItem(sword, {Own(Mail)}, 250);
    bag.EuipPuzzle(sword, Own(Piece));
    EXPECT_EQ(sword->m_nEnchantCount, 2);
    bag.SwapIdenticalItem(sword, *Make(Sword, 50));
    EXPECT_EQ(bag.GetUserItemByTempKey(50), sword);
    EXPECT_EQ(bag.GetUserItemByTempKey(1), nullptr);
    const Item successor = bag.RebirthUserItem(sword, Keyed());
    EXPECT_THAT(bag.UserItemList(), ElementsAre(successor));
    EXPECT_EQ(bag.GetUserItemByTempKey(0x100000002), successor);
}

TEST_F(ItemTest, TableFindsItemsByLookTypeAndBookTab) {
    const auto items = OrvaneDataManager::itemDataManager;
    EXPECT_EQ(items->GetItemDataByAppearance(AppearanceGroup::WEAPON, 906), Row(SwordSkin));
    EXPECT_THAT(items->GetArmorList(), AllOf(Contains(Row(Shield)), Not(Contains(Row(Sword)))));
    EXPECT_THAT(items->GetEtcItemList(), AllOf(Contains(Row(Ore)), Not(Contains(Row(Hat)))));
    const ItemBookDataGroup& entry = items->ItemBookDataGroupDic.at(101001);
    EXPECT_EQ(entry.m_strDicKey, "1_1");
    EXPECT_TRUE(std::ranges::is_sorted(entry.m_ItemDataList, {}, &ItemGameData::m_nItemGrade));
    EXPECT_THAT(items->ItemBookGroup_DetailDic.at("1_1").m_ItemBookList, Contains(&entry));
}

} // namespace
