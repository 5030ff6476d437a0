#include "features/detail/CommonDetail.h"
#include "features/market/ui/OwnListings.h"
#include "ground/data/tables/housing/FurniData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/market/Market.h"
#include "tests/features/market/ExchangeUITest.h"
#include "user/account/AccountDataManager.h"
#include "user/account/DailyTradeInfo.h"
#include "user/character/UserCharacterData.h"
#include "user/house/AccountHouseInfo.h"
#include "user/house/FurnitureInvenData.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/saved/BookMarkData.h"
#include "user/saved/PlayerPrefsManager.h"
#include "user/slots/CommonSlot.h"

namespace {

TEST_F(ExchangeUITest, OffersCanBeFoundAndBought) {
    Enter();
    Picture("exchange_main");
    Tap("guideRoot");
    Wait(0.2);
    Tap("Weapon");
    Wait(0.5);
    Picture("exchange_kinds");
    Tap("One-handed sword");
    Wait(0.8);
    Picture("exchange_groups");
    Tap("2 on sale");
    Wait(0.8); // the offers of one kind
    Picture("exchange_offers");
    const int owned = std::ssize(Own().CharItemInfo.UserItemList());
    Tap("95");
    Wait(0.5);
    Picture("exchange_detail", {"ExchangeUI"});
    Tap("Buy");
    Wait(0.3);
    Picture("exchange_question");
    Tap("YesButton");
    Wait(0.8);
    EXPECT_EQ(std::ssize(Own().CharItemInfo.UserItemList()), owned + 1);
    EXPECT_EQ(AccountDataManager::Instance()->BlueDia(), 905);
    EXPECT_FALSE(Sees("95")) << "the bought offer must be gone";
    Back();
    Wait(0.5);
    EXPECT_TRUE(Sees("Refresh"));
    Back();
    Wait(0.5);
    EXPECT_TRUE(Sees("Choose a category."));
    Back();
    Wait(0.5);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_EXCHANGE));
}

TEST_F(ExchangeUITest, PetsAndFurnitureCanBeBought) {
    Enter({.level = 10, .more = [](::User& user, OwnedCharacter&) { House::Of(user).Buy(50001); }});
    const auto buy = [this](const char* price) {
        Tap(price);
        Wait(0.5);
        Tap("Buy");
        Wait(0.3);
        Tap("YesButton");
        Wait(0.8);
    };
    Tap("guideRoot");
    OpenKinds("Pet", "One-handed sword");
    Tap("3 on sale");
    Wait(0.8);
    Picture("exchange_pet_offers");
    buy("10");
    EXPECT_EQ(AccountDataManager::Instance()->AccountPet().UserPetList.back()->m_nId, 9001);
    OpenKinds("Furniture", "Ceiling");
    Tap("1 on sale");
    Wait(0.8);
    Picture("exchange_furniture_offers");
    buy("70");
    const auto pieces = AccountDataManager::Instance()->AccountHouse->furnitureInvenDataList;
    EXPECT_EQ(std::ranges::count_if(*pieces, [](const auto& each) { return each->furniData->furni_id == 15004; }), 1);
    OnServer([](::User& user) {
        EXPECT_EQ(Belongings::Of(user).blueDia, 920);
        EXPECT_EQ(Belongings::Of(user).pets.size(), 1u);
    });
}

/// Returns the first item of the list of items that can be sold.
Ref<CommonSlot> FirstThing() {
    for (const auto& slot : Scene::FindAll<CommonSlot>())
        if (slot->Object().GetInParents<ExchangeUIViewRegist>() &&
            !slot->Object().GetInParents<ExchangeUIRegisteredItemSlot>())
            return slot;
    return nullptr;
}

TEST_F(ExchangeUITest, OwnItemsCanBeSoldAndTakenBack) {
    Enter({.level = 20, .gold = 3000, .more = [](::User& user, OwnedCharacter& own) {
               own.Give(user.world, 4001, 30);
               Belongings::Of(user).GivePet(user.world, 9001).tradable = 1;
               House::Of(user).Buy(50001);
               House::Of(user).Give(user.world, 15004).tradable = 1;
           }});
    Tap("guideRoot");
    Tap("Sell");
    Wait(0.8);
    const auto sell = [&](const std::string& price, const std::string& count = "") {
        Tap(CommonDetail::Instance()->GetButtonHandle(0).UIItem);
        Wait(0.5);
        if (!count.empty()) Pick("PickCount", count);
        Pick("PickPrice", price);
        Tap("registButton");
        Wait(0.3);
        if (!count.empty()) {
            Picture("exchange_part_of_stack");
            EXPECT_EQ(Read("slotPos"), count) << "the picture shows how many are offered";
        }
        Tap("YesButton");
        Wait(0.8);
    };
    Tap("30");
    Wait(0.5);
    Picture("exchange_sell", {"ExchangeUI"});
    sell("1", "5");
    Tap("Pet");
    Wait(0.3);
    Tap(FirstThing());
    Wait(0.3);
    sell("10");
    Tap("Furniture");
    Wait(0.5);
    Tap(FirstThing());
    Wait(0.3);
    sell("300");
    Picture("exchange_listed");
    EXPECT_TRUE(Sees("3/10"));
    Tap(Target("Take back").Nth(0));
    Wait(0.3);
    Tap("YesButton");
    Wait(0.8);
    EXPECT_TRUE(Sees("2/10"));

    Wait(90); // one of the market's own traders buys what is cheap
    EXPECT_FALSE(Sees("2/10"));
    Tap("Sold");
    Wait(0.8);
    Picture("exchange_sold", {"Market", "Purse", "CloseButton"});
    EXPECT_TRUE(Sees("Slime Jelly was sold."));
    OnServer([](::User& user) { EXPECT_EQ(user.account->Of<Mailbox>().letters.size(), 2u); });
}

TEST_F(ExchangeUITest, LastSecondsOfAnOfferAreCountedDown) {
    Enter({.level = 20, .more = [](::User& user, OwnedCharacter& own) {
               Market::Listing offer{.seller = user.account, .kind = E_GIFT_TYPE::ITEM, .price = 9000};
               offer.item = own.Give(user.world, 1001);
               user.world.Of<Market>().Add(user.world, offer).endsAt = user.world.Now() + 100'000;
           }});
    Tap("guideRoot");
    Tap("Sell");
    Wait(1);
    const std::string left = Read("stateText");
    EXPECT_THAT(left, testing::ContainsRegex("^1 min [0-9]+ s left"));
    Wait(2);
    EXPECT_NE(Read("stateText"), left);
    Picture("exchange_last_seconds");
    Wait(100);
    EXPECT_EQ(Read("stateText"), "Nobody bought it");
}

TEST_F(ExchangeUITest, PortraitMarketBuysAndSells) {
    Play({.level = 20, .gold = 3000, .more = [](::User& user, OwnedCharacter& own) {
              own.Give(user.world, 4001, 30);
          }});
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    OpenMarket();
    Picture("exchange_upright");
    Tap("guideRoot");
    OpenKinds("Weapon", "One-handed sword");
    Picture("exchange_upright_groups");
    Tap("2 on sale");
    Wait(0.8);
    Picture("exchange_upright_offers");
    Tap("95");
    Wait(0.5);
    Tap("Buy");
    Wait(0.3);
    Tap("YesButton");
    Wait(0.8);
    EXPECT_EQ(AccountDataManager::Instance()->BlueDia(), 905);
    Tap("Sell");
    Wait(0.8);
    Tap("30");
    Wait(0.5);
    Picture("exchange_upright_sell", {"ExchangeUI"});
    Tap(CommonDetail::Instance()->GetButtonHandle(0).UIItem);
    Wait(0.5);
    Tap("PickPrice");
    Wait(0.3);
    Picture("exchange_upright_pad", {"ExchangeUI"});
    Tap("numberPad/closeButton");
    Wait(0.3);
    Pick("PickCount", "5");
    Pick("PickPrice", "20");
    Tap("registButton");
    Wait(0.3);
    Tap("YesButton");
    Wait(0.8);
    EXPECT_TRUE(Sees("1/10"));
    Picture("exchange_upright_listed");
}

TEST_F(ExchangeUITest, ItemsCanBeBookmarked) {
    Enter();
    Tap("guideRoot");
    Tap("Bookmarks");
    Wait(0.8);
    Picture("exchange_no_bookmarks");
    Tap("Buy");
    Wait(0.3);
    Tap("Weapon");
    Wait(0.3);
    Tap("One-handed sword");
    Wait(0.8);
    for (int i = 0; i < 2; i++) {
        Tap(Target("bookmarkButton").Nth(i));
        Wait(0.3);
        Tap("OK");
        Wait(0.3);
    }
    Tap("Bookmarks");
    Wait(0.8);
    Picture("exchange_bookmarks");
    Tap(Target("bookmarkButton").Nth(0));
    Wait(0.3);
    Tap("OK");
    Wait(0.3);
    Tap("2 on sale");
    Wait(0.8);
    EXPECT_TRUE(Sees("Cheapest first"));
    Back();
    Wait(0.8);
    EXPECT_TRUE(Sees("Refresh"));
    Tap("Bookmarks");
    Wait(0.8);
    EXPECT_EQ(PlayerPrefsManager::GetMyMarketBookMark().size(), 1u);
}

TEST_F(ExchangeUITest, SaleFromTheBagIsAnnouncedAndPaidByMail) {
    Play(
        {.level = 20, .gold = 3000, .more = [](::User& user, OwnedCharacter& own) { own.Give(user.world, 4001, 30); }});
    Window_Item_Inventory::Open(false, 0);
    Wait(0.5);
    constexpr int exchange = 2;
    Tap("Other");
    Wait(0.3);
    Tap("30");
    Wait(0.5);
    Tap(CommonDetail::Instance()->GetButtonHandle(exchange).UIItem);
    Wait(0.5);
    Pick("PickCount", "5");
    Pick("PickPrice", "400");
    Tap("registButton");
    Wait(0.3);
    Tap("YesButton");
    Wait(0.8);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(4001), 25);
    Back();
    Wait(0.5);
    if (OrvaneUIManager::Instance()->IsActiveUIItem()) { // the item's details may still be open
        Back();
        Wait(0.5);
    }

    OnServer([](::User& user) {
        auto& market = user.world.Of<Market>();
        ::Settle(user.world, market.all.front());
        const Market::Listing sold = market.all.front();
        for (int i = 0; i < 34; i++) market.Add(user.world, sold);
    });
    WaitFor("Sold on the market");
    Picture("market_notice");
    Tap("Sold on the market");
    Wait(1);
    Picture("market_proceeds");
    EXPECT_TRUE(Sees("1,980")) << "the market keeps one percent";
    Back();
    Wait(0.5);

    OpenMarket();
    const auto& asked = Watch(Protocol::REQUEST_MY_MARKET_LIST);
    Tap("guideRoot");
    Tap("Sold");
    Wait(0.8);
    for (int i = 0; i < 24; i++) {
        Drag("scroll", {0, 200});
        Wait(0.3);
    }
    EXPECT_EQ(asked.size(), 3u) << "there is no fourth page, so it isn't requested";
    Back();
    Wait(0.3);
    Tap("Sold");
    Wait(0.5);
    EXPECT_EQ(asked.size(), 4u) << "more may have been sold meanwhile, so the list is requested again";
}

} // namespace
