#include "engine/Resources.h"
#include "features/shop/ShopCommands.h"
#include "features/shop/group/GroupPurchaseUI.h"
#include "game/menu/BFMenuUIData.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/shop/GroupPurchase.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/Popups.h"
#include "user/account/AccountDataManager.h"
#include "user/account/GroupPurcaseInfo.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

using testing::ElementsAre;

namespace {

using GroupPurchaseTest = FieldTest;
constexpr int Key = 3201;

void Open() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GROUP_PURCAHSE_UI); }

TEST_F(GroupPurchaseTest, PartOfTheGroupPriceIsPaidBack) {
    server.Do([](World& world) { StartGroupSale(world, 1); });
    Join({.more = [](::User& user, OwnedCharacter&) { Belongings::Of(user).freeDia = 1000; }});
    Wait(6);
    FieldBot isa(server,
                 {.name = "Isa", .more = [](::User& user, OwnedCharacter&) { Belongings::Of(user).freeDia = 500; }});
    isa.Ask(Protocol::REQUEST_GROUP_BUYING, Keys({{"1", 1}, {"2", 1}}));
    Open();
    Wait(1);
    EXPECT_TRUE(Sees("Back by mail for each: 0"));
    for (int bought = 0; bought < 3; bought++) {
        Tap("buyButton");
        Wait(0.3);
        EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(Key), bought) << "nothing is bought before the confirmation";
        Tap("OK");
        Wait(1);
    }
    Picture("group_purchase");
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Picture("group_purchase_upright");
    EXPECT_TRUE(Sees("Back by mail for each: 3"));
    EXPECT_FALSE(Sees(cText::GetText(262063))) << "keys can't be traded";
    EXPECT_FALSE(CanTap("buyButton")); // three are the limit for each player
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), 925);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(Key), 3);

    Clock::Advance(3600);
    Wait(1);
    EXPECT_TRUE(Sees(cText::GetText(263756))) << "the open window must show that the sale has ended";
    Back();
    Wait(1);
    OnServer([](::User& user) { EXPECT_EQ(user.account->Of<Mailbox>().letters.front().gift.item_count, 9); });
    Open();
    Wait(1);
    EXPECT_TRUE(Sees(cText::GetText(263756)));
    AccountDataManager::Instance()->groupPurcaseInfo->needRequestRewardInfo = true; // as at the next login
    const auto& asked = Watch(Protocol::REQUEST_GROUP_BUYING_REWARD);
    for (int i = 0; i < 2; i++) {
        ShopCommands::RequestGroupPurchaseRewardInfo();
        Wait(0.5);
    }
    EXPECT_EQ(asked.size(), 1u);
}

/// In an edition whose menu window has no entries.
TEST_F(GroupPurchaseTest, ButtonIsBesideTheClosedMenu) {
    CustomConfig::LoadDefault();
    CustomConfig::BFMenuUIData()->upperItems = CustomConfig::BFMenuUIData()->lowerItems = {};
    server.Do([](World& world) { StartGroupSale(world, 1); });
    Join();
    Wait(6);
    Picture("group_purchase_button");
    Tap("Menu");
    Wait(0.5);
    EXPECT_FALSE(CanTap("groupPurchase"));
    Tap("FieldMenuToggleButton");
    Wait(0.5);
    Tap("groupPurchase");
    Wait(1);
    EXPECT_TRUE(Sees("Back by mail for each: 0"));
}

TEST_F(GroupPurchaseTest, OtherViewShowsWhatIsLeft) {
    server.Do([](World& world) { StartGroupSale(world, 1); });
    Join();
    Wait(6);
    Resources::Load<GroupPurchaseUI>("Public/UI/POPUP/shop/GroupPurchaseUI")->showsRest = true;
    Open();
    Wait(1);
    Picture("group_purchase_rest");
    EXPECT_TRUE(Sees("50 left for all players together"));
    Tap("HP Potion");
    Wait(0.5);
    EXPECT_TRUE(Sees(cText::GetText(264289)));
}

TEST(GroupPurchaseStepsTest, ProgressBarReachesEachDiscountStep) {
    const auto sold = [](int count, std::vector<int> needs) {
        const Record record = Keys({{"1", 1}, {"2", uint8_t{1}}, {"3", uint8_t{1}}, {"4", 1000}, {"5", uint8_t{2}},
                                    {"6", 3001}, {"7", 1}, {"8", 0}, {"9", 0}, {"10", uint8_t{1}}, {"t_n", count},
                                    {"m_n", 0}});
        for (size_t i = 0; i < needs.size(); i++) {
            record->PutInt(Format("d{0}_n", i + 1), needs[i]);
            record->PutInt(Format("d{0}_r", i + 1), 150 * static_cast<int>(i + 1));
        }
        return GroupPurchase::ProductInfo(record);
    };
    EXPECT_FLOAT_EQ(sold(25, {10, 20, 40}).Progress(), 0.75f);
    EXPECT_EQ(sold(25, {10, 20, 40}).CalculatePayback(), 300);
    EXPECT_EQ(sold(25, {10, 20, 40}).DiscountSteps[0].DiscountPercent, 15);
    EXPECT_FLOAT_EQ(sold(5, {10, 20}).Progress(), 0.25f);
    EXPECT_EQ(sold(5, {10, 20}).CalculatePayback(), 0);
    EXPECT_FLOAT_EQ(sold(10, {10, 10}).Progress(), 1);
    EXPECT_EQ(sold(90, {1, 2, 3, 4, 5, 6}).DiscountSteps.size(), 5u);
    EXPECT_TRUE(sold(90, {}).CanBuyProduct(1));
}

} // namespace
