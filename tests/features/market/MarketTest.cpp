#include "features/detail/CommonDetail.h"
#include "features/market/MarketCurrency.h"
#include "features/market/data/ExchangeUIModel.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/data/tables/monsters/MonsterData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Edition.h"
#include "sample/server/Packed.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/fight/Rewards.h"
#include "sample/server/market/Market.h"
#include "tests/features/pet/PetWindowTest.h"
#include "tests/support/ground/Mutated.h"
#include "user/account/DailyTradeInfo.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Item_Inventory.h"

using testing::ElementsAre, testing::IsEmpty, testing::SizeIs;

namespace {

/// Records what the market's window would show.
struct Shown : IExchangeUI {
    std::vector<GroupData> groups;
    std::vector<std::shared_ptr<IProductData>> offers;
    std::vector<MyProductData> own;
    std::string log;
    bool hasNext = false;

    void ProcessGroupDatas(const std::vector<GroupData>& got, bool next) override {
        groups = got;
        hasNext = next;
        log += "groups ";
    }
    void ProcessItemDatas(const std::vector<std::shared_ptr<IProductData>>& got, bool next) override {
        offers = got;
        hasNext = next;
        log += "offers ";
    }
    void ProcessMyProductDatas(const std::vector<MyProductData>& got, bool next) override {
        own = got;
        hasNext = next;
    }
    void ProcessBuyProduct(bool isSuccess, int64_t) override { log += isSuccess ? "bought " : "refused "; }
    void ProcessCancelRegProduct(bool isSuccess, int64_t, uint8_t) override { log += isSuccess ? "back " : "gone "; }
    void ProcessRegProduct(bool isSuccess, int64_t) override { log += isSuccess ? "listed " : "kept "; }
};

struct MarketTest : PetWindowTest {
    using PetWindowTest::PetWindowTest;
    static constexpr uint8_t Item = 2, PetKind = 4, Every = 255;
    static constexpr int Jelly = 4001;
    struct Shown seen;
    ExchangeUIModel market{seen};

    void Offer(FieldBot& seller, int price) {
        server.Do([&](World& world) {
            ::User& user = *WhoPlays(world, seller.cid);
            OwnedPet& pet = Belongings::Of(user).GivePet(world, 9001);
            pet.tradable = 1;
            PlayedBy(user).gold = 5000;
            serial = pet.serial;
        });
        seller.Ask(Protocol::REQUEST_USER_MARKET_REG, Keys({{"1", serial}, {"2", PetKind}, {"3", price}, {"4", 1}}));
        Settle();
    }
    int64_t serial = 0;
};

TEST_F(MarketTest, DroppedPetCanBeTradedImmediately) {
    Enter({}, {});
    OnServer([](::User& user) {
        constexpr int meadow = 102, slime = 5001, killsAPet = 15;
        const int here = std::exchange(PlayedBy(user).map, meadow);
        for (int kill = 0; kill < killsAPet; kill++)
            RewardKill(user, 90'000 + kill, *SampleTable<&MonsterData::monster_id>().Find(slime));
        PlayedBy(user).map = here;
    });
    Wait(1);
    ASSERT_THAT(Pets().UserPetList, SizeIs(1));
    EXPECT_EQ(Pets().UserPetList.front()->tradeFlag, 1);
}

TEST_F(MarketTest, PetCanBeListedAndTakenBack) {
    gold = 3000;
    level = 20;
    Enter({}, {9001, 9011}, [](::User& user) {
        for (OwnedPet& pet : Belongings::Of(user).pets) pet.tradable = 1;
    });
    constexpr int exchange = 3;
    Choose(9001);
    Tap(CommonDetail::Instance()->GetButtonHandle(exchange).UIItem);
    Wait(0.5);
    Tap("registButton");
    WaitFor("price first");
    Tap("OK");
    Wait(0.3);
    Tap("PickPrice");
    Wait(0.2);
    for (const char* key : {"key1", "key2", "key0"}) Tap(key);
    Picture("market_price");
    Tap("okButton");
    Wait(0.2);
    Picture("market_setting");
    Tap("registButton");
    Wait(0.3);
    Picture("market_question");
    Tap("YesButton");
    Wait(0.5);
    EXPECT_THAT(Kinds(Pets().UserPetList), ElementsAre(9011));
    EXPECT_EQ(Own().Gold(), 2000);
    ExpectTheSameOnTheServer();

    market.RequestMyMarketList(0, 1, false);
    Wait(0.2);
    ASSERT_THAT(seen.own, SizeIs(1));
    EXPECT_EQ(std::tuple(seen.own[0].Name, seen.own[0].sellPrice, seen.own[0].status),
              std::tuple("Pip", 120, E_SELL_STATUS::SELLING));
    EXPECT_EQ(seen.own[0].itemRemainTime / 3600, 71);
    market.RequestCancelProduct(seen.own[0].seq, PetKind);
    Wait(0.3);
    market.RequestCancelProduct(seen.own[0].seq, PetKind);
    WaitFor("taken back");
    Tap("OK");
    EXPECT_EQ(seen.log, "back gone ");
    EXPECT_THAT(Kinds(Pets().UserPetList), ElementsAre(9011, 9001));
    ExpectTheSameOnTheServer();
}

TEST_F(MarketTest, PartOfAStackCanBeListed) {
    Join({.level = 10, .gold = 3000, .items = {{Jelly, 20}}});
    Wait(5);
    const auto jelly = Own().CharItemInfo.UserItemList().back();
    market.RequestRegistProduct(jelly->m_nNo, Item, 10, 5);
    Wait(0.3);
    EXPECT_EQ(seen.log, "listed ");
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(Jelly), 15);
    EXPECT_EQ(Own().Gold(), 2000);
    market.RequestRegistProduct(jelly->m_nNo, Item, 1'000'000, 5);
    WaitFor("can't be sold");
    Tap("OK");
    market.RequestRegistProduct(77, Item, 10, 5);
    EXPECT_EQ(seen.log, "listed kept kept ");
    OnServer([](::User& user) {
        EXPECT_EQ(PlayedBy(user).items.back().count, 15);
        EXPECT_EQ(PlayedBy(user).gold, 2000);
    });
}

TEST_F(MarketTest, AnotherPlayersPetCanBeFoundAndBought) {
    Enter({}, {}, [](::User& user) { Belongings::Of(user).blueDia = 500; });
    FieldBot isa(server, {.name = "Isa", .map = 101});
    Offer(isa, 300);
    Offer(isa, 200);
    market.RequestItemGroups("pi*p", PetKind, Every, 1, {}, false);
    Wait(0.2);
    ASSERT_FALSE(seen.groups.empty());
    EXPECT_EQ(std::tuple(seen.groups[0].groupID, seen.groups[0].productCount), std::tuple(1, 2));
    market.RequestItemGroups("", PetKind, Every, 1, {}, false);
    Wait(0.2);
    EXPECT_GT(seen.groups.size(), 3u) << "kinds that nobody sells are listed too";
    const auto& asked = Watch(Protocol::REQUEST_MARKET_SEARCH);
    market.RequestItemGroups("", PetKind, Every, 1, {}, false);
    Wait(0.2);
    EXPECT_THAT(asked, IsEmpty()) << "the page is cached";

    market.RequestItemList(1, PetKind, 1, 1, 1, false);
    Wait(0.2);
    ASSERT_THAT(seen.offers, SizeIs(2));
    const int64_t cheapest = seen.offers[0]->seq;
    EXPECT_EQ(seen.offers[0]->sellPrice, 200);
    const int left = AccountDataManager::Instance()->DailyTradeCount().Count;
    seen.log.clear();
    market.RequestBuyProduct(cheapest, PetKind, 200);
    market.RequestBuyProduct(cheapest, PetKind, 200);
    Wait(0.5); // the second request is ignored
    EXPECT_EQ(seen.log, "bought ");
    EXPECT_THAT(Kinds(Pets().UserPetList), ElementsAre(9001));
    EXPECT_EQ(AccountDataManager::Instance()->BlueDia(), 300);
    EXPECT_EQ(AccountDataManager::Instance()->DailyTradeCount().Count, left - 1);
    market.RequestBuyProduct(cheapest, PetKind, 200);
    WaitFor("sold already");
    Tap("OK");
    server.Do([&](World& world) {
        const auto& letters = WhoPlays(world, isa.cid)->account->Of<Mailbox>().letters;
        ASSERT_THAT(letters, SizeIs(1));
        EXPECT_EQ(letters.front().gift.item_count, 198);
    });
    ExpectTheSameOnTheServer();
}

TEST_F(MarketTest, OldSalesAreDeletedButUnsoldOffersAreKept) {
    server.Do([](World& world) {
        Market& all = world.Of<Market>();
        for (const bool isSold : {true, false}) {
            Market::Listing& old = all.Add(world, {.isSold = isSold});
            old.endsAt -= 40 * DayLength;
        }
        all.Add(world, {});
        ASSERT_THAT(all.all, SizeIs(2));
        EXPECT_FALSE(all.all.back().isSold);
    });
}

TEST_F(MarketTest, MutatedRepliesLeaveTheMarketUsable) {
    AllowUnreadable();
    gold = 1'000'000;
    Enter({}, {9001, 9011}, [](::User& user) {
        Belongings::Of(user).blueDia = 1'000'000;
        for (OwnedPet& pet : Belongings::Of(user).pets) pet.tradable = 1;
    });
    FieldBot isa(server, {.name = "Isa", .map = 101});
    for (int i = 0; i < 4; i++) Offer(isa, 100);
    std::mt19937 random(40);
    bool isMutated = true;
    for (const Protocol* command :
         {Protocol::REQUEST_MARKET_SEARCH, Protocol::REQUEST_USER_MARKET_LIST, Protocol::REQUEST_USER_MARKET_REG,
          Protocol::REQUEST_USER_MARKET_BUY, Protocol::REQUEST_USER_MARKET_REG_CANGEL, Protocol::REQUEST_MY_MARKET_LIST,
          Protocol::REQUEST_MARKET_BOOKMARK})
        ChangeAnswer(command, [&](::User&, const GSObject&, GSObject& reply) {
            if (isMutated) reply = *Mutated(reply, random);
        });
    const auto settle = [this] {
        Settle();
        Frame(0.03);
        Settle();
    };
    for (int round = 0; round < 60; round++) {
        market.RequestItemGroups("", PetKind, Every, 1, {}, true);
        settle();
        market.RequestItemList(1, PetKind, 1, 1, 0, true);
        settle();
        if (round % 20 == 0 && !seen.offers.empty()) {
            market.RequestBuyProduct(seen.offers[0]->seq, PetKind, 100);
            settle();
        }
        market.RequestMyMarketList(0, 1, true);
        settle();
        if (!seen.own.empty()) {
            market.RequestCancelProduct(seen.own[0].seq, PetKind);
            settle();
        }
        if (!Pets().UserPetList.empty()) {
            market.RequestRegistProduct(Pets().UserPetList[0]->m_nSeq, PetKind, 100, 1);
            settle();
        }
        market.RequestBookmarkList({1, 2});
        settle();
    }
    isMutated = false;
    Wait(0.5);
    EXPECT_FALSE(market.IsBusy());
    market.RequestItemList(1, PetKind, 1, 1, 0, true);
    Wait(0.3);
    EXPECT_FALSE(seen.offers.empty());
}

/// An edition in which prices are in diamonds.
struct DiamondMarketTest : MarketTest {
    DiamondMarketTest() : MarketTest(Start{ProjectType::Tessary_ENG}) {
        server.Do([](World& world) { world.Of<Edition>().marketTakesDiamonds = true; });
    }
};

TEST_F(DiamondMarketTest, PurchaseIsPaidInDiamonds) {
    Enter({}, {}, [](::User& user) { Belongings::Of(user).freeDia = 150; });
    FieldBot isa(server, {.name = "Isa", .map = 101});
    Offer(isa, 100);
    Offer(isa, 100);
    market.RequestItemList(1, PetKind, 1, 1, 1, false);
    Wait(0.2);
    ASSERT_THAT(seen.offers, SizeIs(2));
    market.RequestBuyProduct(seen.offers[0]->seq, PetKind, 100);
    Wait(0.5);
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), 50);
    market.RequestBuyProduct(seen.offers[1]->seq, PetKind, 100);
    WaitFor("can't pay");
    Tap("OK");
    Wait(0.5);
    Picture("market_no_diamonds");
    EXPECT_EQ(Pets().UserPetList.size(), 1u);
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), 50);
    OnServer([](::User& user) { EXPECT_EQ(Belongings::Of(user).freeDia, 50); });
}

struct MarketOffersTest : SampleWorld {};

TEST_F(MarketOffersTest, OptionsEndWithTheItemsBytes) {
    const auto core =
        Packed(int64_t{7}, 1001, int16_t{3}, uint8_t{0}, int16_t{1501}, uint8_t{4}, int16_t{1502}, uint8_t{5});
    const ProductItemData offer(*Keys({{"0", core}, {"sg", 90}}));
    EXPECT_EQ(std::tuple(offer.itemNo, offer.itemID, offer.size, offer.sellPrice, offer.seq),
              std::tuple(7, 1001, 3, 90, 0));
    EXPECT_EQ(std::tuple(offer.options[1].type, offer.options[1].value, offer.options[2].type), std::tuple(1502, 5, 0));
    EXPECT_THROW(ProductItemData(*Keys({{"0", Packed(int64_t{7})}})), FormatError);
    EXPECT_THROW(ProductPetData(*Keys({{"0", Packed(int64_t{7}, int16_t{9001})}})), FormatError);
}

TEST_F(MarketOffersTest, SocketsAreReadAsBytesOrAsANumber) {
    const auto core = Packed(int64_t{7}, 1001, int16_t{1}, uint8_t{0});
    const auto sockets = Packed(int16_t{1501}, uint8_t{2}, 70, uint8_t{0}, 0, uint8_t{1}, 5);
    const ProductItemData enchanted(*Keys({{"0", core}, {"2", sockets}}));
    const auto& infos = enchanted.PuzzleEnchantInfos;
    EXPECT_EQ(std::tuple(enchanted.puzzle, infos[0].Level, infos[0].Accumulation, infos[2].Accumulation),
              std::tuple(1501, 2, 70, 5));
    EXPECT_EQ(ProductItemData(*Keys({{"0", core}})).puzzle, 0);
    FeatureOptions none;
    CustomConfig::SetFeatureOptions(&none);
    EXPECT_EQ(ProductItemData(*Keys({{"0", core}, {"2", int16_t{7}}})).puzzle, 7);
}

} // namespace
