#include "app/settings/PlayerPrefsManager.h"
#include "features/items/use/panel/CommonDetail.h"
#include "features/market/BookMarkData.h"
#include "features/market/ui/OwnListings.h"
#include "game/user/account/AccountDataManager.h"
#include "game/user/account/DailyTradeInfo.h"
#include "game/user/character/UserCharacterData.h"
#include "game/user/items/UserItemData.h"
#include "game/user/pets/AccountPetInfo.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/slots/CommonSlot.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/market/Market.h"
#include "tests/support/FieldTest.h"

namespace {

struct ExchangeUITest : FieldTest {
    using FieldTest::FieldTest;
    void Enter(std::function<void(::User&, OwnedCharacter&)> more = {}) {
        server.Do([](World& world) { StockTheMarket(world); });
        Join({.level = 10, .gold = 3000, .more = [=](::User& user, OwnedCharacter& own) {
                  Belongings::Of(user).blueDia = 1000;
                  if (more) more(user, own);
              }});
        Wait(5);
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_EXCHANGE), Wait(0.5);
    }
};

TEST_F(ExchangeUITest, WhatOthersSellIsFoundAndBought) {
    Enter();
    Picture("exchange_main");
    Tap("guideRoot"), Wait(0.2);
    Tap("Weapon"), Wait(0.5);
    Picture("exchange_kinds");
    Tap("One-handed sword"), Wait(0.8);
    Picture("exchange_groups");
    Tap("2 on sale"), Wait(0.8); // of one kind
    Picture("exchange_offers");
    const int owned = std::ssize(Own().CharItemInfo.UserItemList());
    Tap("95"), Wait(0.5);
    Picture("exchange_detail", {"ExchangeUI"});
    Tap("Buy"), Wait(0.3);
    Picture("exchange_question");
    Tap("YesButton"), Wait(0.8);
    EXPECT_EQ(std::ssize(Own().CharItemInfo.UserItemList()), owned + 1);
    EXPECT_EQ(AccountDataManager::Instance()->BlueDia(), 905);
    EXPECT_FALSE(Sees("95")) << "the offer is gone";
    Back(), Wait(0.5);
    EXPECT_TRUE(Sees("Refresh"));
    Back(), Wait(0.5);
    EXPECT_TRUE(Sees("Choose a category."));
    Back(), Wait(0.5);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_EXCHANGE));
}

/// Of those that could be sold.
Ref<CommonSlot> FirstThing() {
    for (const auto& slot : Scene::FindAll<CommonSlot>())
        if (slot->Object().GetInParents<ExchangeUIViewRegist>() && !slot->Object().GetInParents<ExchangeUIRegisteredItemSlot>())
            return slot;
    return nullptr;
}

TEST_F(ExchangeUITest, OwnThingsAreSoldAndTakenBack) {
    Enter([](::User& user, OwnedCharacter& own) {
        own.Give(user.world, 4001, 30);
        Belongings::Of(user).GivePet(user.world, 9001).tradable = 1;
        House::Of(user).Buy(50001);
        House::Of(user).Give(user.world, 15004).tradable = 1;
    });
    Tap("guideRoot"), Tap("Sell"), Wait(0.8);
    const auto pick = [this](const char* what, const std::string& number) {
        Tap(what), Wait(0.2);
        for (const char digit : number) Tap(std::string("key") + digit);
        Tap("okButton"), Wait(0.2);
    };
    const auto sell = [&](const std::string& price, const std::string& count = "") {
        Tap(OrvaneUIManager::Instance()->CommonDetail()->GetButtonHandle(0).UIItem), Wait(0.5);
        if (!count.empty()) pick("PickCount", count);
        pick("PickPrice", price);
        Tap("registButton"), Wait(0.3), Tap("YesButton"), Wait(0.8);
    };
    Tap("30"), Wait(0.5);
    Picture("exchange_sell", {"ExchangeUI"});
    sell("20", "5");
    Tap("Pet"), Wait(0.3), Tap(FirstThing()), Wait(0.3), sell("50");
    Tap("Furniture"), Wait(0.5), Tap(FirstThing()), Wait(0.3), sell("300");
    Picture("exchange_listed");
    EXPECT_TRUE(Sees("3/10"));
    Tap(Target("Take back").Nth(0)), Wait(0.3), Tap("YesButton"), Wait(0.8);
    EXPECT_TRUE(Sees("2/10"));

    Wait(90); // one of the world's own sellers buys what is cheap
    Tap("Sold"), Wait(0.8);
    Picture("exchange_sold", {"Market", "Purse", "CloseButton"});
    EXPECT_TRUE(Sees("Slime Jelly was sold."));
    OnServer([](::User& user) { EXPECT_EQ(user.account->Of<Mailbox>().letters.size(), 2u); });
}

TEST_F(ExchangeUITest, ThingsAreWatched) {
    Enter();
    Tap("guideRoot"), Tap("Bookmarks"), Wait(0.8);
    Picture("exchange_no_bookmarks");
    Tap("Buy"), Wait(0.3), Tap("Weapon"), Wait(0.3), Tap("One-handed sword"), Wait(0.8);
    for (int i = 0; i < 2; i++) Tap(Target("bookmarkButton").Nth(i)), Wait(0.3), Tap("OK"), Wait(0.3);
    Tap("Bookmarks"), Wait(0.8);
    Picture("exchange_bookmarks");
    Tap(Target("bookmarkButton").Nth(0)), Wait(0.3), Tap("OK"), Wait(0.3);
    Tap("2 on sale"), Wait(0.8);
    EXPECT_TRUE(Sees("Cheapest first"));
    Back(), Wait(0.8);
    EXPECT_TRUE(Sees("Refresh"));
    Tap("Bookmarks"), Wait(0.8);
    EXPECT_EQ(PlayerPrefsManager::GetMyMarketBookMark().size(), 1u);
}

} // namespace
