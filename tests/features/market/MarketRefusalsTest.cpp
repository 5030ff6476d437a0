// When the market refuses something, no money or item is lost, and the next purchase or listing works.
#include "features/detail/CommonDetail.h"
#include "features/market/data/ExchangableItem.h"
#include "features/market/listing/MarketListing.h"
#include "features/market/ui/OwnListings.h"
#include "features/pet/window/Pet_InventoryUI.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/features/market/ExchangeUITest.h"
#include "tests/features/shop/StoreTest.h"
#include "tests/support/ground/Popups.h"
#include "user/account/AccountDataManager.h"
#include "user/account/DailyTradeInfo.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/requests/Window_Pet_Inventory.h"
#include "user/slots/CommonSlot.h"

using testing::ElementsAre, testing::SizeIs;

namespace {

constexpr int Jelly = 4001, OakSword = 1001;

struct MarketRefusalsTest : ExchangeUITest {
    using Change = std::function<void(::User&)>;
    /// Returns the balance and the number of items on the server, and expects the client to have the same.
    std::string Possessions() {
        std::string server;
        OnServer([&](::User& user) {
            const Belongings& own = Belongings::Of(user);
            server = Format("{0} blue, {1} gold, {2} items, {3} pets", own.blueDia, PlayedBy(user).gold,
                            PlayedBy(user).items.size(), own.pets.size());
        });
        const auto account = AccountDataManager::Instance();
        EXPECT_EQ(server, Format("{0} blue, {1} gold, {2} items, {3} pets", account->BlueDia(), Own().Gold(),
                                 Own().CharItemInfo.UserItemList().size(), account->AccountPet().UserPetList.size()));
        return server;
    }
    void Buy(const char* price) {
        Tap(price);
        Wait(0.5);
        Tap("Buy");
        Wait(0.3);
        if (Sees("Pay this price?")) {
            Tap("YesButton");
            Wait(0.8);
        }
    }
};

TEST_F(MarketRefusalsTest, RefusedPurchaseCostsNothing) {
    server.Do([](World& world) {
        StockTheMarket(world);
        auto& market = world.Of<Market>();
        const Market::Listing sword = *std::ranges::find(market.all, OakSword, &Market::Listing::Id);
        for (int i = 1; i <= 8; i++) market.Add(world, sword).price = 100 * i;
    });
    const auto rich = [](::User& user, OwnedCharacter&) { Belongings::Of(user).blueDia = 1000; };
    Join({.level = 10, .gold = 3000, .more = rich});
    Wait(5);
    OpenMarket();
    Tap("guideRoot");
    OpenKinds("Weapon", "One-handed sword");
    Tap("9 on sale");
    Wait(0.8);
    const std::string before = Possessions();

    const auto at = [](::User& user, int price) -> Market::Listing& {
        return *std::ranges::find(user.world.Of<Market>().all, price, &Market::Listing::price);
    };
    const struct {
        const char *price, *text;
        Change spoil, mend;
    } refusals[] = {
        {"100", "It has been sold already", [=](::User& user) { at(user, 100).isSold = true; }, {}},
        {"200", "You can't buy this", [=](::User& user) { at(user, 200).price = 201; }, {}},
        {"300", "You can't pay for it", [](::User& user) { Belongings::Of(user).blueDia = 0; },
         [](::User& user) { Belongings::Of(user).blueDia = 1000; }},
        {"400", "bag", [](::User& user) { PlayedBy(user).items.resize(PlayedBy(user).items.size() + 200); },
         [](::User& user) { PlayedBy(user).items.resize(PlayedBy(user).items.size() - 200); }},
    };
    for (const auto& [price, text, spoil, mend] : refusals) {
        SCOPED_TRACE(text);
        OnServer(spoil);
        Buy(price);
        WaitFor(text);
        if (mend) OnServer(mend);
        EXPECT_EQ(Possessions(), before);
        EXPECT_FALSE(CanTap(price)) << "the offer is removed from the list in any case";
        Tap(CanTap("OK") ? "OK" : "YesButton");
        Wait(1);
        while (!OrvaneUIManager::GetTopUIControlByUIView()->Object().Get<ExchangeUI>()) { // the shop may have opened
            Back();
            Wait(0.5);
        }
    }
    // The client refuses this itself, without asking the server.
    AccountDataManager::Instance()->DailyTradeCount().Count = 0;
    Buy("500");
    WaitFor("You can't buy more today");
    Tap("OK");
    Wait(0.5);
    AccountDataManager::Instance()->DailyTradeCount().Count = 5;
    AccountDataManager::Instance()->SetBlueDia(10);
    Buy("500");
    Wait(0.5);
    EXPECT_THAT(PopupMessages(), SizeIs(1));
    Tap("OK");
    Back();
    Wait(0.5);
    AccountDataManager::Instance()->SetBlueDia(1000);
    EXPECT_EQ(Possessions(), before);

    Buy("500");
    EXPECT_EQ(AccountDataManager::Instance()->BlueDia(), 500);
    Possessions();
}

TEST_F(MarketRefusalsTest, RefusedListingKeepsTheItem) {
    Enter({.level = 20, .gold = 3000, .more = [](::User& user, OwnedCharacter& own) {
               own.Give(user.world, Jelly, 30);
           }});
    Tap("guideRoot");
    Tap("Sell");
    Wait(0.8);
    const std::string before = Possessions();
    const auto sell = [this](bool picksPrice = true) {
        Tap("30");
        Wait(0.5);
        Tap(CommonDetail::Instance()->GetButtonHandle(0).UIItem);
        Wait(0.5);
        if (!CanTap("registButton")) return;
        Tap("PickCount");
        Wait(0.2);
        Tap("key5");
        Tap("okButton");
        Wait(0.2);
        if (!picksPrice) return;
        Tap("PickPrice");
        Wait(0.2);
        Tap("key2");
        Tap("key0");
        Tap("okButton");
        Wait(0.2);
        Tap("registButton");
        Wait(0.3);
        Tap("YesButton");
        Wait(0.8);
    };
    sell(false);
    Tap("registButton");
    WaitFor("Choose a price first");
    Tap("OK");
    Wait(0.3);
    Back();
    Wait(0.5);

    Own().SetGold(999);
    sell();
    Wait(0.5);
    EXPECT_THAT(PopupMessages(), SizeIs(1)) << "the fee is 1000 gold";
    Tap("OK");
    Own().SetGold(3000);
    Wait(0.5);

    OnServer([](::User& user) { // as if the player had spent the gold and listed an item on another phone
        PlayedBy(user).gold = 0;
        const OwnedItem jelly = PlayedBy(user).items.back();
        user.world.Of<Market>().Add(user.world,
                                    {.seller = user.account, .kind = E_GIFT_TYPE::ITEM, .item = jelly, .price = 50});
    });
    sell();
    Wait(0.5);
    Picture("exchange_no_fee");
    Back();
    Wait(0.5);
    EXPECT_TRUE(Sees("1/10"));
    OnServer([](::User& user) {
        PlayedBy(user).gold = 3000;
        user.world.Of<Market>().all.clear();
    });
    Tap("Buy");
    Tap("Sell");
    Wait(0.5);
    EXPECT_EQ(Possessions(), before);

    sell();
    Wait(0.8);
    EXPECT_TRUE(Sees("1/10"));
    // The item is bought before the player takes it back.
    OnServer([](::User& user) { user.world.Of<Market>().all.front().isSold = true; });
    Tap("Take back");
    Wait(0.3);
    Tap("YesButton");
    WaitFor("was taken back");
    Tap("OK");
    Wait(0.5);
    EXPECT_TRUE(Sees("0/10"));
    OnServer([](::User& user) { user.world.Of<Market>().all.front().isSold = false; });
    Tap("Buy");
    Tap("Sell");
    Wait(0.5);
    Tap("Take back");
    Wait(0.3);
    Tap("YesButton");
    Wait(0.8);
    EXPECT_TRUE(Sees("0/10"));
}

TEST_F(MarketRefusalsTest, DetailsStayOpenAfterARefusal) {
    Play({.level = 20, .gold = 3000, .more = [](::User& user, OwnedCharacter& own) {
              own.Give(user.world, Jelly, 30);
              Belongings::Of(user).GivePet(user.world, 9001).tradable = 1;
          }});
    OnServer([](::User& user) { PlayedBy(user).gold = 0; }); // as if the player had spent it on another phone
    const auto list = [this](int exchange, bool isStack) {
        Tap(CommonDetail::Instance()->GetButtonHandle(exchange).UIItem);
        Wait(0.5);
        if (isStack) Pick("PickCount", "5");
        Pick("PickPrice", "20");
        Tap("registButton");
        Wait(0.3);
        Tap("YesButton");
        WaitFor("Not enough gold");
        Back();
        Wait(0.5);
        EXPECT_TRUE(CommonDetail::Instance()->IsShowing());
    };
    Window_Item_Inventory::Open(false, 0);
    Wait(0.5);
    Tap("Other");
    Wait(0.3);
    Tap("30");
    Wait(0.5);
    list(2, true);
    OrvaneUIManager::Instance()->CloseAllUI();
    Window_Pet_Inventory::Open(0);
    Wait(0.5);
    As<PetUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_PET))
        ->InventoryUI()
        ->SelectItem(AccountDataManager::Instance()->AccountPet().UserPetList.at(0));
    Wait(0.5);
    list(3, false);
}

TEST_F(MarketRefusalsTest, ItemsInUseCannotBeListed) {
    Play({.level = 20,
          .gold = 3000,
          .items = {{OakSword, 1, ITEM_POS::WEAPON}, {Jelly, 5}},
          .more = [](::User& user, OwnedCharacter&) { Belongings::Of(user).GivePet(user.world, 9001); }});
    const std::string before = Possessions();
    MarketListing listing;
    const auto refuses = [&](const auto& thing, int text, const char* answer = "OK") {
        listing.Begin(std::make_shared<ExchangableItem>(thing), {});
        Wait(0.5);
        ASSERT_THAT(PopupMessages(), ElementsAre(cText::GetText(text)));
        Tap(answer);
        Wait(0.5);
    };
    const auto& items = Own().CharItemInfo.UserItemList();
    const auto jelly = *std::ranges::find(items, Jelly, [](const auto& each) { return each->m_nItemId(); });
    refuses(*std::ranges::find_if(items, [](const auto& each) { return each->IsEquipped(); }), 269668);
    jelly->SetLocked(true);
    refuses(jelly, 269667);
    jelly->SetLocked(false);
    const auto pet = AccountDataManager::Instance()->AccountPet().UserPetList.at(0);
    pet->SetLocked(true);
    refuses(pet, 269670);
    pet->SetLocked(false);
    pet->m_nItemId = 5001;
    refuses(pet, 269672, "NoButton");
    pet->m_nItemId = 0;
    Own().SetLevel(19);
    listing.Begin(std::make_shared<ExchangableItem>(jelly), {});
    Wait(0.5);
    EXPECT_TRUE(Sees("This opens at level 20."));
    Tap("OK");
    Wait(0.5);
    Own().SetLevel(20);
    listing.Begin(std::make_shared<ExchangableItem>(jelly), {});
    Wait(0.5);
    EXPECT_TRUE(CanTap("registButton"));
    EXPECT_EQ(Possessions(), before);
}

TEST_F(MarketRefusalsTest, EleventhListingIsRefused) {
    Enter({.level = 20, .gold = 50'000, .more = [](::User& user, OwnedCharacter& own) {
               own.Give(user.world, Jelly, 30);
           }});
    OnServer([](::User& user) {
        OwnedItem one = PlayedBy(user).items.back();
        one.count = 1;
        for (int i = 0; i < 10; i++)
            user.world.Of<Market>().Add(
                user.world, {.seller = user.account, .kind = E_GIFT_TYPE::ITEM, .item = one, .price = 5000});
    });
    Tap("guideRoot");
    Tap("Sell");
    Wait(0.8);
    Picture("exchange_ten");
    Tap("30");
    Wait(0.5);
    Tap(CommonDetail::Instance()->GetButtonHandle(0).UIItem);
    WaitFor("You can't offer any more things");
    Tap("OK");
    // Nobody buys the offers, so they expire and can be taken back.
    UserGameSettings::SetIsPowerSavingModeEnable(false);
    Clock::Advance(3 * 24 * 3600);
    server.AdvanceTo(Clock::UtcMilliseconds());
    Wait(70);
    Picture("exchange_expired");
    EXPECT_TRUE(Sees("Nobody bought it"));
    Tap(Target("Take back").Nth(0));
    Wait(0.3);
    Tap("YesButton");
    Wait(0.8);
    EXPECT_TRUE(Sees("9/10"));
}

struct BrokenLineTest : StoreTest {
    BrokenLineTest() : StoreTest(ProjectType::Castor_Global) {}
};

/// The answer gets lost. After the reconnect, the bought item is there and was paid for only once.
TEST_F(BrokenLineTest, LostReplyNeitherLosesNorRepeatsAPurchase) {
    constexpr int ironSword = 1002;
    server.Do([](World& world) { StockTheMarket(world); });
    Enter(10);
    OnServer([](::User& user) { Belongings::Of(user).blueDia = 1000; });
    AccountDataManager::Instance()->SetBlueDia(1000);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_EXCHANGE);
    Wait(0.5);
    Tap("guideRoot");
    Tap("Weapon");
    Wait(0.3);
    Tap("One-handed sword");
    Wait(0.8);
    Tap(Target("bookmarkButton").Nth(1));
    Wait(0.3);
    Tap("OK");
    Wait(0.3);
    Tap("2 on sale");
    Wait(0.8);
    ChangeAnswer(Protocol::REQUEST_USER_MARKET_BUY, [](auto&, auto&, auto&) { throw NoAnswer{}; });
    Tap("95");
    Wait(0.5);
    Tap("Buy");
    Wait(0.3);
    Tap("YesButton");
    Wait(0.5);
    Return();
    EXPECT_EQ(AccountDataManager::Instance()->BlueDia(), 905);
    EXPECT_EQ(AccountDataManager::Instance()->DailyTradeCount().Count, 99);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(ironSword), 1);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_EXCHANGE);
    Wait(0.5);
    Tap("guideRoot");
    Tap("Bookmarks");
    Wait(0.8);
    EXPECT_TRUE(Sees("Iron Sword")) << "the kind must still be bookmarked";
}

} // namespace
