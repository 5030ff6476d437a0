#include "features/market/ui/ExchangeItemSlot.h"
#include "features/shop/cash/CashShopUI.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Language.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "tests/features/market/ExchangeUITest.h"
#include "tests/support/ground/Popups.h"
#include "user/saved/BookMarkData.h"
#include "user/saved/PlayerPrefsManager.h"

using testing::SizeIs;

namespace {

struct MarketSearchTest : ExchangeUITest {
    using ExchangeUITest::ExchangeUITest;
    /// Pulls the list past its end and lets go, which loads the next page.
    void PullPastTheEnd() {
        for (int i = 0; i < 4; i++) {
            Drag("itemListScroll", {0, 260});
            Wait(0.5);
        }
    }
};

TEST_F(MarketSearchTest, WeaponsAreFoundByNameLevelAndPage) {
    Enter({.level = 3});
    Tap("guideRoot");
    Tap("Weapon");
    Wait(0.3);
    Tap("Search");
    WaitFor("Type a name");
    Tap("OK");
    Wait(0.3);
    const auto& asked = Watch(Protocol::REQUEST_MARKET_SEARCH);
    Type("searchBar", "a");
    Tap("Search");
    Wait(0.8);
    Picture("exchange_search");
    EXPECT_FALSE(Sees("Brass Pistols")) << "they are on the second page";
    PullPastTheEnd();
    EXPECT_THAT(asked, SizeIs(2));
    EXPECT_TRUE(Sees("Brass Pistols"));
    PullPastTheEnd();
    EXPECT_THAT(asked, SizeIs(2)) << "there is no third page";

    Type("searchBar", "sword");
    Tap("Search");
    Wait(0.8);
    EXPECT_TRUE(Sees("Oak Sword"));
    EXPECT_FALSE(Sees("Iron Sword")) << "it needs level 5";
    Tap("levelLimitToggle");
    Wait(0.3);
    EXPECT_TRUE(Sees("Iron Sword"));
    EXPECT_THAT(asked, SizeIs(3));

    Tap("Refresh");
    Wait(0.5);
    EXPECT_TRUE(Sees("10 s"));
    Tap("resetButton");
    Wait(9);
    EXPECT_TRUE(Sees("1 s"));
    EXPECT_THAT(asked, SizeIs(4)) << "the list can be refreshed only once in ten seconds";
    Wait(1);
    Tap("Refresh");
    Wait(0.5);
    EXPECT_THAT(asked, SizeIs(5));
    Type("searchBar", "teapot");
    Tap("Search");
    Wait(0.8);
    Picture("exchange_nothing");
    EXPECT_TRUE(Sees("Nothing like that is traded"));
}

TEST_F(MarketSearchTest, BeginnerSeesItemsOfLaterPages) {
    Enter({.level = 3});
    for (const int id : {1001, 1002, 1003, 1004, 1005, 1006, 1021, 1022, 1023, 1024, 1025, 1026, 1041})
        const_cast<ItemGameData*>(ItemDataManager::Instance()->GetItemData(id))->m_nLevel = 50;
    Tap("guideRoot");
    Tap("Weapon");
    Wait(0.3);
    Type("searchBar", "a");
    Tap("Search");
    Wait(0.8);
    EXPECT_TRUE(Sees("Brass Pistols"))
        << "a list that is too short can't be pulled, so the next pages are loaded at once";
    Picture("exchange_beginner");
}

TEST_F(MarketSearchTest, EachUnsoldKindIsListedOnce) {
    Join({.level = 20});
    Wait(5);
    OpenMarket();
    Tap("guideRoot");
    OpenKinds("Weapon", "One-handed sword");
    Picture("exchange_nobody_sells");
    std::map<std::string, int> rows;
    for (const auto& row : Scene::FindAll<ExchangeRowView>())
        if (row->Object().ActiveInScene()) rows[Read(row)]++;
    EXPECT_GT(rows.size(), 1u);
    for (const auto& [row, times] : rows) EXPECT_EQ(times, 1) << row;
}

TEST_F(MarketSearchTest, PurchaseDoesNotHideOtherOffers) {
    static constexpr int brookSword = 1041;
    server.Do([](World& world) {
        StockTheMarket(world);
        auto& market = world.Of<Market>();
        const Market::Listing sword = *std::ranges::find(market.all, brookSword, &Market::Listing::Id);
        for (int i = 0; i < 12; i++) market.Add(world, sword).price = 300 + i;
    });
    Join({.level = 10, .more = [](::User& user, OwnedCharacter&) { Belongings::Of(user).blueDia = 1000; }});
    Wait(5);
    OpenMarket();
    Tap("guideRoot");
    OpenKinds("Weapon", "One-handed sword");
    Tap("16 on sale");
    Wait(0.8);
    Tap("45");
    Wait(0.5);
    Tap("Buy");
    Wait(0.3);
    Tap("YesButton");
    Wait(1);
    PullPastTheEnd();
    PullPastTheEnd();
    std::set<std::string> prices;
    for (int i = 0; i < 12; i++) {
        for (const auto& row : Scene::FindAll<ExchangeRowView>())
            for (const auto& text : row->Object().GetAllInChildren<CustomTextMesh>()) prices.insert(text->Text());
        Drag("itemListScroll", {0, -150});
        Wait(0.3);
    }
    for (int i = 0; i < 12; i++) EXPECT_TRUE(prices.contains(std::to_string(300 + i))) << 300 + i;
    EXPECT_FALSE(prices.contains("45"));
}

TEST_F(MarketSearchTest, OffersCanBeFilteredSortedAndPaged) {
    static constexpr int brookSword = 1041;
    server.Do([](World& world) {
        StockTheMarket(world);
        auto& market = world.Of<Market>();
        const Market::Listing sword = *std::ranges::find(market.all, brookSword, &Market::Listing::Id);
        for (int i = 0; i < 12; i++) market.Add(world, sword).price = 300 + i;
    });
    Join({.level = 10});
    Wait(5);
    OpenMarket();
    Tap("guideRoot");
    OpenKinds("Weapon", "One-handed sword");
    Tap("16 on sale");
    Wait(0.8);
    EXPECT_TRUE(Sees("45"));
    EXPECT_FALSE(Sees("2,400"));
    PullPastTheEnd();
    EXPECT_TRUE(Sees("2,400")) << "the most expensive offer is the last one of the second page";
    Tap("Cheapest first");
    Wait(0.8);
    EXPECT_TRUE(Sees("2,400") && !Sees("300"));

    Tap("Grade");
    Wait(0.3);
    Picture("exchange_grades", {"Top", "Page", "Categories", "Purse", "CloseButton"});
    Tap("cancelButton");
    Wait(0.3);
    Tap("Grade");
    Wait(0.3);
    Tap("SR");
    Tap("applyButton");
    Wait(0.8);
    EXPECT_TRUE(Sees("900") && !Sees("2,400"));
    EXPECT_EQ(Read("filterButton"), "SR");
    Tap("filterButton");
    Wait(0.3);
    Tap("LR");
    Tap("applyButton");
    Wait(0.8);
    EXPECT_TRUE(Sees("Nobody offers it now."));
    Back();
    Wait(0.8);
    EXPECT_TRUE(Sees("Refresh"));
}

TEST_F(MarketSearchTest, EveryCategoryHasOffers) {
    Enter();
    Tap("guideRoot");
    const struct {
        const char *category, *kind, *goods, *picture;
    } all[] = {
        {"Weapons", "Bow", "Hunter's Bow", nullptr},
        {"Armour", "Helmet", "on sale", "exchange_armor"},
        {"Pets", "One-handed sword", "Pip", "exchange_pets"},
        {"Furniture", "Floor", "on sale", "exchange_furniture"},
        {"Costumes", "Costume hat", "on sale", "exchange_costumes"},
        {"Others", nullptr, "Slime Jelly", "exchange_others"},
    };
    for (const auto& [category, kind, goods, picture] : all) {
        SCOPED_TRACE(category);
        Tap(category);
        Wait(0.3);
        if (kind) Tap(kind);
        Wait(0.8);
        EXPECT_TRUE(Sees(goods));
        if (picture) Picture(picture);
    }
}

TEST_F(MarketSearchTest, ItemsAreFoundByTheirTranslatedNames) {
    UserGameSettings::SetLanguageSetting(Language::KOREAN->Key);
    SampleData::Load("KR");
    Enter();
    Tap("guideRoot");
    Tap("무기");
    Wait(0.3);
    Type("searchBar", "참나무");
    Tap("검색");
    Wait(0.8);
    EXPECT_TRUE(Sees("참나무 검"));
}

TEST_F(MarketSearchTest, UpToFiveItemsCanBeBookmarked) {
    Enter();
    Tap("guideRoot");
    Tap("Weapon");
    Wait(0.3);
    Type("searchBar", "a");
    Tap("Search");
    Wait(0.8);
    const auto mark = [this](const char* name) {
        Tap(Target("bookmarkButton").Beside(name));
        Wait(0.3);
    };
    for (const char* name : {"Oak Sword", "Willow Staff", "Oak Mace", "Ash Spear"}) {
        mark(name);
        Tap("OK");
        Wait(0.3);
    }
    Drag("itemListScroll", {0, 150});
    Wait(0.5);
    for (const char* name : {"Leather Knuckles", "Iron Greatsword"}) {
        mark(name);
        Tap("OK");
        Wait(0.3);
    }
    EXPECT_THAT(PlayerPrefsManager::GetMyMarketBookMark(), SizeIs(5));
    Tap("Bookmarks");
    Wait(0.8);
    Picture("exchange_five_bookmarks");
    EXPECT_TRUE(Sees("Leather Knuckles") && !Sees("Iron Greatsword"));
}

TEST_F(MarketSearchTest, EditionCanHidePetsAndFurniture) {
    Play({.level = 10});
    FromJson(*CustomConfig::ContentsActivationSetting(), Json::Map{{"openPetFurnitureExchange", false}}, "test");
    OpenMarket();
    Picture("exchange_items_only");
    Tap("guideRoot");
    EXPECT_FALSE(CanTap("Pets") || CanTap("Furniture"));
    Tap("Others");
    Wait(0.8);
    EXPECT_TRUE(Sees("Slime Jelly"));
    Tap("Sell");
    Wait(0.8);
    EXPECT_FALSE(CanTap("PetTab") || CanTap("FurnitureTab"));
}

struct KoreanMarketTest : ExchangeUITest {
    KoreanMarketTest() : ExchangeUITest(Start{ProjectType::Tessary_KR}) {}
};

TEST_F(KoreanMarketTest, PurseButtonsOpenTheShop) {
    Enter();
    const auto tabAfter = [this](const char* purse) {
        Tap(purse);
        Wait(1);
        const auto shop =
            As<CashShopUI>(OrvaneUIManager::FindUIControlByUIView(CashShopService::GetCurrentCashShopUIType()));
        const int tab = shop ? shop->goodsTypeTab->SelectedIndex() : -1;
        Back();
        Wait(0.5);
        return tab;
    };
    EXPECT_EQ(tabAfter("Purse/Gold"), 1);
    EXPECT_EQ(tabAfter("Purse/blueDiaGoods"), 7);
}

struct JapaneseMarketTest : ExchangeUITest {
    JapaneseMarketTest() : ExchangeUITest(Start{ProjectType::Halden_Japan}) {}
};

TEST_F(JapaneseMarketTest, HasItsOwnGuide) {
    Enter();
    Picture("exchange_guide_japan");
}

} // namespace
