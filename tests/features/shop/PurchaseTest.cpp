#include "features/shop/cash/CashShopUI.h"
#include "features/shop/store/PurchaseCache.h"
#include "game/user/account/AccountDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Mailbox.h"
#include "tests/features/shop/StoreTest.h"
#include "tests/support/Popups.h"

using testing::Contains;
using testing::ElementsAre;
using enum SampleStore::Call;
using enum SampleStore::Mood;

namespace {

constexpr int Pouch = 301, Offer = 402;

class PurchaseTest : public StoreTest {
protected:
    Ref<CashShopUI> OpenShop() {
        const auto shop = As<CashShopUI>(OrvaneUIManager::OpenUIControl(CashShopService::GetCurrentCashShopUIType()));
        shop->ReserveGoToTab(ShopTabType::CashShop_Dia), Wait(1);
        return shop;
    }
    size_t Letters() {
        size_t count = 0;
        OnServer([&](::User& user) { count = user.account->Of<Mailbox>().letters.size(); });
        return count;
    }
    /// How a payment or its grant ended.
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

TEST_F(PurchaseTest, APaymentInTheCashShopComesByMailAndCanBeCancelled) {
    Enter();
    OpenShop();
    Tap(Target("buyButton").Nth(0)), Wait(0.5);
    Picture("store_sheet");
    EXPECT_FALSE(CanTap("CloseButton"));
    Tap("Cancel"), Wait(0.5);
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(262610)));
    Tap("OK"), Wait(0.5);
    EXPECT_EQ(Grants(), 0u);

    Tap(Target("buyButton").Nth(0)), Wait(0.5), Tap("Pay"), Wait(1);
    Picture("store_notice");
    EXPECT_EQ(Grants(), 1u);
    EXPECT_EQ(Letters(), 2u); // the second is the bonus of a first purchase
    EXPECT_TRUE(IsOver(Pouch));
    Tap("Later"), Wait(0.5);
    EXPECT_TRUE(Sees("Bonus again in 1d") || Sees("Bonus again in 24h"));
}

TEST_F(PurchaseTest, WhatWasPaidButNotGrantedOffersItsCredit) {
    Enter();
    OpenShop();
    ChangeAnswer(Protocol::REAL_CASH_SHOP, [fails = 1](auto&, auto&, auto&) mutable {
        if (fails-- > 0) throw NoAnswer{};
    });
    Tap(Target("buyButton").Nth(0)), Wait(0.5), Tap("Pay"), Wait(0.5);
    Return();
    OpenShop();
    Picture("store_sync");
    Tap("Credit it"), Wait(1);
    EXPECT_THAT(PopupMessages(), Contains(cText::GetText(269853))); // the first request had been heard
    EXPECT_EQ(Grants(), 1u);
    EXPECT_TRUE(IsOver(Pouch));
}

TEST_F(PurchaseTest, RefusalsBeforeThePaymentTakeNothing) {
    Enter();
    PayAtOnce();
    const auto age = [&](uint8_t age) { OnServer([=](::User& user) { user.account->Of<Payments>().age = age; }); };
    age(0);
    EXPECT_EQ(Buy(Pouch), "error 2"); // and the age is asked for
    Back(), Wait(0.5), age(1);
    OnServer([](::User& user) { user.account->Of<Payments>().all.push_back({0, 0, user.world.Now(), 50'000}); });
    EXPECT_EQ(Buy(Pouch), "error 2");
    Tap("OK"), age(3);
    EXPECT_EQ(Buy(Offer), "error 3"); // nobody offered it
    store->moods[Purchase] = Fails;
    EXPECT_EQ(Buy(Pouch), "error 9");
    EXPECT_EQ(Sync(Pouch), "error 12");
    EXPECT_EQ(Grants(), 0u);
    EXPECT_TRUE(IsOver(Pouch));
}

TEST_F(PurchaseTest, TheServerGrantsOnlyWhatItsOwnerPaidFor) {
    Enter();
    PayAtOnce();
    ChangeAnswer(Protocol::REAL_CASH_SHOP, [](auto&, auto&, auto&) {});
    const auto changed = [&](auto change) {
        server.Do([&](World& world) {
            Answer& answer = world.answers[Protocol::REAL_CASH_SHOP];
            answer = [before = answer, change, once = true](::User& user, const GSObject& request, GSObject& reply) mutable {
                GSObject forged = request;
                if (std::exchange(once, false)) change(forged);
                before(user, forged, reply);
            };
        });
    };
    changed([](GSObject& request) { request.PutString("8", "forged"); });
    EXPECT_EQ(Buy(Pouch), "error 5");
    changed([](GSObject& request) { request.PutInt("1", 401); });
    EXPECT_EQ(Sync(Pouch), "error 5");
    EXPECT_EQ(store->Owned().size(), 1u); // a refusal leaves the payment where it is
    EXPECT_EQ(Buy(Pouch), "error 9");     // and the store sells it no second time
    EXPECT_EQ(Sync(Pouch), "done");
    EXPECT_EQ(Grants(), 1u);
    EXPECT_TRUE(IsOver(Pouch));
}

// ---- Whatever breaks in the chain, a payment is granted once

struct Break {
    friend void PrintTo(const Break& each, std::ostream* out) { *out << each.name; }
    const char* name;
    std::string bought, synced; // how the purchase ends, then its sync; empty where there is none
};

class BrokenPurchaseTest : public PurchaseTest, public testing::WithParamInterface<Break> {
protected:
    /// Buys, with something that goes wrong on the way.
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
        if (isReplyLost) Wait(0.5), Return(), isReplyLost = false;
        const std::string end = End(purchase);
        Net().SetAES_KEY(key);
        store->moods.clear();
        return end;
    }
    std::atomic<bool> isReplyLost = false;
};

TEST_P(BrokenPurchaseTest, IsMendedByASync) {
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
        ASSERT_EQ(Store().GetProductPurchaseState(Row(product)), ProductPurchaseState::NeedSyncPurchase);
        EXPECT_EQ(Sync(product), GetParam().synced);
        EXPECT_EQ(Grants(), ++payments);
        EXPECT_TRUE(IsOver(product));
    }
}

INSTANTIATE_TEST_SUITE_P(At, BrokenPurchaseTest,
                         testing::Values(Break{"NotSent", "error 6", "done"}, Break{"NoCacheFile", "error 6", "done"},
                                         Break{"ReplyLost", "error 6", "error 5"},
                                         Break{"NotConsumed", "error 11", "error 5"}),
                         [](const auto& info) { return std::string(info.param.name); });

} // namespace
