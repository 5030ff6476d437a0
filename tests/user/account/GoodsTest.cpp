#include "game/friends/FriendManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "game/skills/SkillTreeManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "sample/server/account/Records.h"
#include "tests/user/PlayingCharacter.h"
#include "tests/user/account/Wire.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/goods/Currency.h"
#include "user/goods/Letters.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"

using testing::FieldsAre, testing::Pair, testing::UnorderedElementsAre;

class GoodsTest : public PlayingCharacter {
protected:
    using enum E_GIFT_TYPE;
    const ::Ref<AccountDataManager> account = AccountDataManager::Instance();
};

TEST_F(GoodsTest, EachCurrencyIsAddedToItsOwnBalance) {
    account->SetFreeDia(100);
    SkillTreeManager::Instance()->SetSkillEnchantPoint(25);
    for (const auto& [kind, balance, increase] :
         {std::tuple(7, 1, 30), {8, 801, 30}, {9, 901, 30}, {10, 1001, 30}, {48, 4801, 30}, {34, 32, 7}})
        EXPECT_EQ(account->GainGoods(Keys({{"1", U8(kind)}, {"6", 30}, {"7", balance}}))->ToGiftData(),
                  GiftData(U8(kind), 0, increase));
    account->GainGoods(Keys({{"1", U8{47}}, {"6", 1}, {"7", I64{5'000'000'000}}}));
    account->GainGoods(std::make_shared<AdditionalBlueDiaGoods>(5));
    EXPECT_THAT(std::tuple(account->FreeDia(), account->Mileage(), me->Gold(), FriendManager::Instance()->FriendPoint(),
                           account->NightmareInfo.GetMorpSeedCount(), SkillTreeManager::Instance()->SkillEnchantPoint(),
                           account->BlueDia()),
                FieldsAre(130, 801, 901, 1001, 4801, 32, 5'000'000'005));
    EXPECT_FALSE(SkillEnchantPointGoods(32, 0).NeedRecord());
}

TEST_F(GoodsTest, ItemsAreReceivedWithoutAHud) {
    me->hp_potion = 3;
    EXPECT_EQ(account->GainMonsterReward(Keys({{"1", U8{5}}, {"h1", 5}, {"4", 600}}))->ToGiftData(),
              GiftData(HP_POTION, 0, 2));
    EXPECT_THAT(std::pair(me->hp_potion, me->hp_leftTime), Pair(5, 600.f));
    account->GainGoods(Keys({{"1", U8{4}}, {"2", 9001}, {"3", I64{77}}, {"4", U8{2}}}))->ShowNotification("Yours");
    EXPECT_TRUE(account->AccountPet().GetPetBySeq(77)->IsNew);
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::PET));
    account->GainGoods(WireRecords::Gained(OwnedItem{.serial = 8, .id = Ore, .count = 4}));
    account->GainExchangeGoods(WireRecords::KeyedItem({.serial = 9, .id = Sword, .grinding = 2}), 2, true);
    EXPECT_EQ(bag.GetUserItemCount(Ore), 4);
    EXPECT_EQ(bag.GetUserItemByTempKey(9)->m_nGrindingCount, 2);
}

TEST_F(GoodsTest, MailedAndUnknownItemsChangeNothing) {
    for (const auto& [kind, key, id] : {std::tuple(2, "5", 6), {4, "2", 6}, {13, "8", 6}, {11, "5", 0}, {22, "5", 0}}) {
        const Goods goods = account->GainGoods(Keys({{"1", U8(kind)}, {"m", true}, {key, 6}}));
        EXPECT_THAT(std::pair(goods->GetOrvaneGoodsType(), goods->ToGiftData()), Pair(MAIL, GiftData(U8(kind), id, 1)));
    }
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::MAIL));
    ExpectError("FAIL : RECEIVE USER ITEM");
    for (const int kind : {0, 2, 3, 16, 29, 99})
        EXPECT_EQ(account->GainGoods(Keys({{"1", U8(kind)}}))->GetOrvaneGoodsType(), NOTHING);
    EXPECT_THROW(account->GainGoods(Keys({{"1", U8{9}}, {"7", 5}, {"6", I64{5}}})), FormatError);
    EXPECT_EQ(me->Gold(), 0);
}

TEST_F(GoodsTest, IfAffectsOnlyTheNextSteps) {
    const auto box = BattleFieldUI::InstantiateObject<NotificationUI>("NotificationBox", nullptr);
    BattleFieldUI::Instance()->notificationUI = box;
    const auto ore = std::make_shared<UserItemData>(WireRecords::PackedItem({.serial = 9, .id = Ore, .count = 7}));
    ore->Increase = 2;
    ore->PutNotificationItem(); // shown with the next notification, with the stack's total count

    int runs = 0;
    std::make_shared<GoldGoods>(500, 100)->ShowNotification("Gold")->If(true)->Execute([&] { runs++; })->If(false)
        ->If(true)->PutNotificationItem()->ShowNotification("Again")->Execute([&] { runs++; });
    EXPECT_EQ(runs, 1);
    std::vector<GiftData> shown;
    for (const auto& slot : box->Object().GetAllInChildren<CommonSlot>(true)) shown.push_back(*slot->m_Data_Gift);
    EXPECT_THAT(shown, UnorderedElementsAre(GiftData(ITEM, Ore, 7), GiftData(GOLD, 0, 100)));
    const auto title = box->Object().Find("HidableNotification/News/notification_Middle2/alarmBoxGO/title");
    EXPECT_EQ(title->Get<CustomTextMesh>()->Text(), "Gold");
}

TEST_F(GoodsTest, ThreeFormatsOfLetters) {
    const auto letter = Keys({{"1", I64{1}}, {"2", 2}, {"3", 0}, {"4", 263427}, {"5", U8{9}}, {"6", 6}, {"7", 7},
                              {"8", 8}, {"9", I64{9}}, {"10", 10}, {"0", Str("unused")}, {"11", Str("Ann")}});
    const auto told = [](const GiftData& g) {
        return Format("{0} {1} {2} {3} {4} {5} {6} {7} {8}: {9}", g.seq, g.uid, g.gift_type, g.gift, g.gift_option,
                      g.item_count, g.insert_dt, g.lid, g.senderName, g.contents);
    };
    EXPECT_EQ(told(LetterGiftData(*letter)), "1 2 9 6 7 8 9 10 Ann: Guild Points");
    EXPECT_EQ(told(TicketGiftData(*letter)), "1 2 9 6 0 0 9 0 Ann: Guild Points");
    EXPECT_EQ(told(BuddyPointGiftData(
                  *Keys({{"1", I64{1}}, {"2", 2}, {"4", Str("Bo")}, {"5", I16{5}}, {"6", I64{6}}, {"0", Str("Hi")}}))),
              "1 2 10 0 0 5 6 0 Bo: Hi");
}
