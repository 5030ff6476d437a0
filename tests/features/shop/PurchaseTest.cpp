#include "features/shop/cash/CashShopUI.h"
#include "features/shop/store/PurchaseCache.h"
#include "game/character/player/health/PlayerHealth.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Mailbox.h"
#include "tests/features/shop/StoreTest.h"
#include "tests/support/ground/Popups.h"
#include "user/account/AccountDataManager.h"
#include "user/account/AccountLimitInfo.h"
#include "user/badges/InducingObject.h"

#include <random>

using testing::Contains;
using testing::ElementsAre;
using enum SampleStore::Call;
using enum SampleStore::Mood;

namespace {

constexpr int Pouch = 301, Offer = 402;

class PurchaseTest : public StoreTest {
protected:
    using StoreTest::StoreTest;
    Ref<CashShopUI> OpenShop() {
        const auto shop = As<CashShopUI>(OrvaneUIManager::OpenUIControl(CashShopService::GetCurrentCashShopUIType()));
        shop->ChangeShop(ShopTabType::CashShop_Dia);
        Wait(1);
        return shop;
    }
    size_t Letters() {
        size_t count = 0;
        OnServer([&](::User& user) { count = user.account->Of<Mailbox>().letters.size(); });
        return count;
    }
    /// Returns how a payment or the credit for it ended.
    std::string End(const Promise<>& operation) {
        const auto end = std::make_shared<std::string>("pending");
        operation.Then(nullptr, [end] { *end = "done"; }).Catch(nullptr, [end](const Failure& failure) {
            const auto* why = failure.As<PurchaseException>();
            *end = why ? "error " + std::to_string(static_cast<int>(why->error)) : failure.Message();
        });
        Wait(1);
        return *end;
    }
    std::string Buy(int product) { return End(Store().Purchase(Row(product), false)); }
    std::string Sync(int product) { return End(Store().ResolveNotConsumedPurchase(Row(product))); }
    void PayAtOnce() {
        store->showSheet = [](const auto& pay, const auto&) { pay(); };
    }
    bool IsOver(int product) {
        return store->Owned().empty() && !PurchaseCache::Exists(IapUtility::GetStoreProductId(Row(product))) &&
               !Store().IsNotConsumed(Row(product)) && Store().IsEnable();
    }
};

TEST_F(PurchaseTest, PaymentIsMailedAndCanBeCancelled) {
    Enter();
    OpenShop();
    Tap(Target("buyButton").Nth(0));
    Wait(0.5);
    Picture("store_sheet");
    EXPECT_FALSE(CanTap("CloseButton"));
    Tap("Cancel");
    Wait(0.5);
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(262610)));
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Grants(), 0u);

    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    Tap(Target("buyButton").Nth(0));
    Wait(0.5);
    Tap("Pay");
    Wait(1);
    Picture("store_notice");
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::MAIL))
        << "the mail icon must appear already, as the player may choose \"Later\"";
    EXPECT_EQ(Grants(), 1u);
    EXPECT_EQ(Letters(), 3u); // the second letter is the bonus for a first purchase
    OnServer([](::User& user) {
        const GiftData& last = user.account->Of<Mailbox>().letters.front().gift;
        EXPECT_EQ(std::pair(last.Kind(), last.item_count), std::pair(E_GIFT_TYPE::MILEAGE, 10))
            << "the number that the shop shows";
    });
    EXPECT_TRUE(IsOver(Pouch));
    Tap("Later");
    Wait(0.5);
    EXPECT_TRUE(Sees("Bonus again in 1 d") || Sees("Bonus again in 23 h 59 min"));
}

TEST_F(PurchaseTest, PlayerWhoDiesWhilePayingIsToldTheResult) {
    Enter();
    for (const auto& [answer, text] : {std::pair{"Pay", 0}, {"Cancel", 262610}}) {
        OpenShop();
        Tap(Target("buyButton").Nth(0));
        Wait(0.5);
        Me().playerHealth->StartPlayDeath();
        Wait(1);
        EXPECT_FALSE(OrvaneUIManager::CheckUIControl(CashShopService::GetCurrentCashShopUIType()));
        Tap(answer);
        Wait(1);
        Picture(std::string("store_death_") + answer);
        if (text) EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(text)));
        else Tap("Later");
        Me().playerHealth->Rebirth(10);
        Wait(3);
    }
    EXPECT_EQ(Grants(), 1u);
    EXPECT_TRUE(IsOver(Pouch));
}

TEST_F(PurchaseTest, UncreditedPaymentCanBeClaimed) {
    Enter();
    OpenShop();
    ChangeAnswer(Protocol::REAL_CASH_SHOP, [fails = 1](auto&, auto&, auto&) mutable {
        if (fails-- > 0) throw NoAnswer{};
    });
    Tap(Target("buyButton").Nth(0));
    Wait(0.5);
    Tap("Pay");
    Wait(0.5);
    Return();
    OpenShop();
    Picture("store_sync");
    Tap("Claim");
    Wait(1);
    EXPECT_THAT(PopupMessages(), Contains(cText::GetText(269853))); // the first request had reached the server
    EXPECT_EQ(Grants(), 1u);
    EXPECT_TRUE(IsOver(Pouch));
}

TEST_F(PurchaseTest, ConnectionLostBeforePayingLeavesTheStoreUsable) {
    Enter();
    PayAtOnce();
    ChangeAnswer(Protocol::REQUEST_ITEMSHOP_LIMIT_LIST, [fails = 1](auto&, auto&, auto&) mutable {
        if (fails-- > 0) throw NoAnswer{};
    });
    // so that the limits are requested when they are next needed
    AccountDataManager::Instance()->AccountLimitInfo().Reset();
    CashShopData limited = Row(Pouch);
    limited.limit_count = 5;
    EXPECT_EQ(End(Store().Purchase(limited, false)), "pending");
    Return();
    EXPECT_TRUE(Store().IsEnable());
    EXPECT_EQ(End(Store().Purchase(limited, false)), "done");
}

TEST_F(PurchaseTest, RefusalsBeforeThePaymentCostNothing) {
    Enter();
    PayAtOnce();
    const auto age = [&](uint8_t age) { OnServer([=](::User& user) { user.account->Of<Payments>().age = age; }); };
    age(0);
    EXPECT_EQ(Buy(Pouch), "error 2"); // the player is also asked for their age
    Back();
    Wait(0.5);
    age(1);
    OnServer([](::User& user) { user.account->Of<Payments>().all.push_back({0, 0, user.world.Now(), 50'000}); });
    EXPECT_EQ(Buy(Pouch), "error 2");
    Tap("OK");
    age(3);
    EXPECT_EQ(Buy(Offer), "error 3"); // the server hasn't offered this package
    store->moods[Purchase] = Fails;
    EXPECT_EQ(Buy(Pouch), "error 9");
    EXPECT_EQ(Sync(Pouch), "error 12");
    EXPECT_EQ(Grants(), 0u);
    EXPECT_TRUE(IsOver(Pouch));
}

TEST_F(PurchaseTest, ServerCreditsOnlyThePaidProduct) {
    Enter();
    PayAtOnce();
    ChangeAnswer(Protocol::REAL_CASH_SHOP, [](auto&, auto&, auto&) {});
    const auto changed = [&](auto change) {
        server.Do([&](World& world) {
            Answer& answer = world.answers[Protocol::REAL_CASH_SHOP];
            answer = [before = answer, change, once = true](::User& user, const Request& request,
                                                            GSObject& reply) mutable {
                Request forged = request;
                if (std::exchange(once, false)) change(forged);
                before(user, forged, reply);
            };
        });
    };
    changed([](GSObject& request) { request.PutString("8", "forged"); });
    EXPECT_EQ(Buy(Pouch), "error 5");
    changed([](GSObject& request) { request.PutInt("1", 401); });
    EXPECT_EQ(Sync(Pouch), "error 5");
    EXPECT_EQ(store->Owned().size(), 1u); // the payment stays in the store after a refusal
    EXPECT_EQ(Buy(Pouch), "done");        // the store doesn't sell the pouch again, but has the first payment credited
    EXPECT_EQ(Grants(), 1u);
    EXPECT_TRUE(IsOver(Pouch));
}

TEST_F(PurchaseTest, PaymentIsFoundEvenIfTheStoreReportsAnError) {
    Enter();
    PayAtOnce();
    store->moods[Purchase] = ChargesAndFails;
    EXPECT_EQ(Buy(Pouch), "done");
    EXPECT_EQ(Grants(), 1u);
    store->moods[QueryInventory] = Fails;
    OpenShop();
    Tap(Target("buyButton").Nth(0));
    Wait(1);
    // the message must not say that nothing was charged
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(936023)));
    Tap("OK");
    Wait(0.5);
    store->moods.clear();
    Tap(Target("buyButton").Nth(0));
    Wait(1);
    Tap("Later");
    EXPECT_EQ(Grants(), 2u);
    EXPECT_TRUE(IsOver(Pouch));
}

TEST_F(PurchaseTest, StoreThatNeverRepliesDoesNotBlockTheShop) {
    Enter();
    PayAtOnce();
    store->moods[Consume] = Hangs;
    OpenShop();
    Tap(Target("buyButton").Nth(0));
    Wait(20);
    EXPECT_FALSE(CanTap("CloseButton"));
    Wait(12);
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(269856)));
    Tap("OK");
    Wait(0.5);
    Picture("store_not_consumed");
    EXPECT_TRUE(Store().IsEnable());
    EXPECT_EQ(Letters(), 3u);
    store->moods.clear();
    Tap("Claim");
    Wait(1);
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(262476)));
    EXPECT_EQ(Grants(), 1u);
    EXPECT_TRUE(IsOver(Pouch));
}

TEST_F(PurchaseTest, StarterPackageGoesToTheCharacterThatOrderedIt) {
    Enter();
    PayAtOnce();
    int other = 0;
    OnServer([&](::User& user) { other = Belongings::Of(user).AddCharacter(user.world, "Other", 1, 1).cid; });
    server.Do([&](World& world) {
        Answer& answer = world.answers[Protocol::REAL_CASH_SHOP];
        answer = [before = answer, other](::User& user, const Request& request, GSObject& reply) {
            for (auto& [number, order] : user.world.Of<PaymentOrders>().byNumber) order.cid = other;
            before(user, request, reply);
        };
    });
    EXPECT_EQ(Buy(10002), "done");
    EXPECT_EQ(Own().packagePurchaseInfoVal & 1, 0);
    OnServer([&](::User& user) {
        EXPECT_EQ(PlayedBy(user).Of<CollectedSteps>().bought, 0);
        EXPECT_EQ(Belongings::Of(user).Character(other).Of<CollectedSteps>().bought, 1);
    });
}

struct OneStoreTest : PurchaseTest {
    OneStoreTest() : PurchaseTest(ProjectType::Tessary_KR_OneStore) {}
};

TEST_F(OneStoreTest, UsesItsOwnProductIdsAndShowsTheLegalNotice) {
    Enter();
    OpenShop();
    Tap("Warning");
    Wait(0.5);
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_PACKAGE_WARNNING));
    Back();
    Wait(0.5);
    std::string bought;
    store->OnPurchased.Add(nullptr, [&](const GooglePurchase& purchase) { bought = purchase.productId; });
    Tap(Target("buyButton").Nth(0));
    Wait(0.5);
    Tap("Pay");
    Wait(1);
    Tap("Later");
    Wait(0.5);
    EXPECT_EQ(bought, "diamonds_100_one");
    EXPECT_EQ(Grants(), 1u);
    EXPECT_TRUE(IsOver(Pouch));
}

// Whatever goes wrong between the store and the server, a payment is credited exactly once.

struct Break {
    friend void PrintTo(const Break& each, std::ostream* out) { *out << each.name; }
    const char* name;
    std::string bought, synced; // how the purchase ends, and how crediting it later ends; empty if that isn't necessary
};

class BrokenPurchaseTest : public PurchaseTest, public testing::WithParamInterface<Break> {
protected:
    /// Buys the product while something goes wrong.
    std::string BuyBroken(int product) {
        const std::string_view name = GetParam().name;
        if (name == "NoCacheFile")
            store->showSheet = [=](const auto& pay, const auto&) {
                pay();
                PurchaseCache::Delete(IapUtility::GetStoreProductId(Row(product)));
            };
        const std::string key = Net().AES_KEY();
        if (name == "NotSent" || name == "NoCacheFile") Net().SetAES_KEY("");
        isReplyLost = name == "ReplyLost";
        if (name == "NotConsumed") store->moods[Consume] = Fails;
        const Promise<> purchase = Store().Purchase(Row(product), false);
        if (isReplyLost) {
            Wait(0.5);
            Return();
            isReplyLost = false;
        }
        const std::string end = End(purchase);
        Net().SetAES_KEY(key);
        store->moods.clear();
        return end;
    }
    std::atomic<bool> isReplyLost = false;
};

TEST_P(BrokenPurchaseTest, PaymentIsCreditedByASync) {
    Enter(60);
    PayAtOnce();
    ChangeAnswer(Protocol::REAL_CASH_SHOP, [this](auto&, auto&, auto&) {
        if (isReplyLost) throw NoAnswer{};
    });
    OnServer([](::User& user) { StartLimitedOffer(user, Offer, 1); });
    size_t payments = 0;
    for (const int product : {Pouch, 401, Offer, 10002, 10003, 10004, 10005}) {
        SCOPED_TRACE(product);
        EXPECT_EQ(BuyBroken(product), GetParam().bought);
        Return();
        if (!GetParam().synced.empty()) {
            ASSERT_EQ(Store().GetProductPurchaseState(Row(product)), ProductPurchaseState::NeedSyncPurchase);
            EXPECT_EQ(Sync(product), GetParam().synced);
        }
        EXPECT_EQ(Grants(), ++payments);
        EXPECT_TRUE(IsOver(product));
    }
}

INSTANTIATE_TEST_SUITE_P(At, BrokenPurchaseTest,
                         testing::Values(Break{"NotSent", "error 6", "done"}, Break{"NoCacheFile", "error 6", "done"},
                                         Break{"ReplyLost", "error 6", "error 5"},
                                         Break{"NotConsumed", "error 11", ""}),
                         [](const auto& info) { return std::string(info.param.name); });

// The game is closed during a purchase, and credits the payment at its next start.

struct OneRun : PurchaseTest {
    void TestBody() override {}
    using PurchaseTest::Buy, PurchaseTest::End, PurchaseTest::Enter, PurchaseTest::Grants, PurchaseTest::IsOver;
    using PurchaseTest::PayAtOnce, PurchaseTest::Row, PurchaseTest::Store, PurchaseTest::Sync, PurchaseTest::Net;
    using PurchaseTest::ChangeAnswer, PurchaseTest::OnServer, PurchaseTest::StartPlaying;
    using PurchaseTest::folder, PurchaseTest::server, PurchaseTest::store;

    /// Continues after a run that ended during a purchase: the phone keeps its files, and the server its records of
    /// payments. The account has a new id.
    void Resume(const std::string& files, const PaymentOrders& orders, const Ledger& ledger) {
        std::filesystem::copy(files, folder, std::filesystem::copy_options::recursive |
                                                 std::filesystem::copy_options::overwrite_existing);
        SignIn();
        server.Do([&](World& world) {
            world.Of<StoreKey>().key = SampleStore::KeyOf(folder + "/store");
            world.Of<Ledger>() = ledger;
            world.Of<PaymentOrders>() = orders;
            for (auto& [number, order] : world.Of<PaymentOrders>().byNumber)
                order.account = world.users.back().account->id;
        });
    }
};

struct EndedRun {
    friend void PrintTo(const EndedRun& each, std::ostream* out) { *out << each.point << each.product; }
    const char* point;
    int product;
};

class EndedRunTest : public testing::TestWithParam<EndedRun> {};

TEST_P(EndedRunTest, PaymentIsCreditedAtTheNextStart) {
    const std::string_view point = GetParam().point;
    const int product = GetParam().product;
    const std::string files = testing::TempDir() + "EndedRun" + std::to_string(getpid());
    PaymentOrders orders;
    Ledger ledger;
    {
        OneRun run;
        run.Enter(60);
        run.OnServer([](::User& user) { StartLimitedOffer(user, Offer, 1); });
        if (point != "SheetOpen") run.PayAtOnce();
        else run.store->showSheet = [](auto&&...) {};
        const std::string key = run.Net().AES_KEY();
        if (point == "NotSent" || point == "NoCacheFile") run.Net().SetAES_KEY("");
        if (point == "ReplyLost")
            run.ChangeAnswer(Protocol::REAL_CASH_SHOP, [](auto&, auto&, auto&) { throw NoAnswer{}; });
        if (point == "NotConsumed") run.store->moods[Consume] = Hangs;
        GooglePurchase paid;
        run.store->OnPurchased.Add(nullptr, [&](const GooglePurchase& purchase) { paid = purchase; });
        run.Buy(product);
        if (point == "NoCacheFile") PurchaseCache::Delete(paid.productId);
        if (point == "FileNotDeleted") PurchaseCache::Write(paid);
        std::filesystem::create_directories(files);
        for (const char* each : {"/store", "/CacheR"})
            if (std::filesystem::exists(run.folder + each))
                std::filesystem::copy(run.folder + each, files + each, std::filesystem::copy_options::recursive);
        run.server.Do([&](World& world) {
            orders = world.Of<PaymentOrders>();
            ledger = world.Of<Ledger>();
        });
    }
    OneRun run;
    run.Resume(files, orders, ledger);
    std::filesystem::remove_all(files);
    run.StartPlaying();
    const bool isPaid = point != "SheetOpen";
    EXPECT_EQ(run.Store().IsNotConsumed(run.Row(product)), isPaid);
    if (isPaid) EXPECT_EQ(run.Sync(product), ledger.granted.empty() ? "done" : "error 5");
    EXPECT_EQ(run.Grants(), isPaid ? 1u : 0u);
    EXPECT_TRUE(run.IsOver(product));
}

INSTANTIATE_TEST_SUITE_P(At, EndedRunTest,
                         testing::Values(EndedRun{"SheetOpen", Pouch}, EndedRun{"NoCacheFile", Pouch},
                                         EndedRun{"NotSent", Pouch}, EndedRun{"ReplyLost", Pouch},
                                         EndedRun{"NotConsumed", Pouch}, EndedRun{"FileNotDeleted", Pouch},
                                         // each kind of package
                                         EndedRun{"NoCacheFile", 401}, EndedRun{"NotSent", Offer},
                                         EndedRun{"FileNotDeleted", 10002}, EndedRun{"ReplyLost", 10003},
                                         EndedRun{"NotConsumed", 10004}, EndedRun{"NotSent", 10005}),
                         [](const auto& info) { return info.param.point + std::to_string(info.param.product); });

TEST_F(PurchaseTest, RandomFailuresNeverLoseOrRepeatAPayment) {
    Enter();
    size_t payments = 0;
    store->OnPurchased.Add(nullptr, [&](const GooglePurchase&) { payments++; });
    std::mt19937 random(11);
    const auto oneIn = [&](unsigned count) { return random() % count == 0; };
    store->showSheet = [&](const auto& pay, const auto& cancel) { oneIn(4) ? cancel() : pay(); };
    std::atomic<int> mishap = 0;
    ChangeAnswer(Protocol::REAL_CASH_SHOP, [&](auto&, auto&, GSObject& reply) {
        // the server refuses, although it has credited the payment
        if (mishap == 1) throw Refused{ResultCode::NOT_VALUE};
        if (mishap == 2) reply.PutString("2", "broken");
    });
    ExpectError("granted purchase");
    const std::string key = Net().AES_KEY();
    for (int deed = 0; deed < 60; deed++) {
        mishap = static_cast<int>(random() % 5);
        store->moods[Purchase] = oneIn(6) ? Fails : Works;
        store->moods[Consume] = oneIn(4) ? Fails : Works;
        Net().SetAES_KEY(oneIn(5) ? "" : key);
        const int product = oneIn(2) ? Pouch : 401;
        Store().IsNotConsumed(Row(product)) ? Sync(product) : Buy(product);
        if (deed % 20 == 19) Return();
    }
    mishap = 0;
    store->moods.clear();
    Net().SetAES_KEY(key);
    for (const int product : {Pouch, 401}) {
        if (Store().IsNotConsumed(Row(product))) Sync(product);
        EXPECT_TRUE(IsOver(product));
    }
    EXPECT_GE(payments, 10u);
    EXPECT_EQ(Grants(), payments);
}

} // namespace
