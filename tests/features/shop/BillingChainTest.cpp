#include "features/shop/billing/InAppPurchaseManager.h"
#include "tests/features/shop/StoreTest.h"
#include "user/account/AccountDataManager.h"

using testing::ElementsAre;
using enum TaskResult;

namespace {

constexpr int ChainPouch = 301;

template <class System, ProjectType edition>
class ChainTest : public StoreTest {
protected:
    ChainTest() : StoreTest(edition) {
        store->showSheet = [](const auto& pay, const auto&) { pay(); };
    }
    void Start() {
        Enter();
        Chains().SetBillingSystem(std::make_unique<System>(Chains()));
    }
    static InAppPurchaseManager& Chains() { return *InAppPurchaseManager::Instance(); }
    IAPReuslt Buy(int product) {
        std::optional<IAPReuslt> ended;
        Chains().PurchaseCashItem(Row(product), [&](const IAPReuslt& result) { ended = result; });
        Wait(1);
        EXPECT_TRUE(ended && Chains().IsIAPValid());
        return ended.value_or(IAPReuslt());
    }
    IAPReuslt PayWhatIsOwed() {
        std::optional<IAPReuslt> ended;
        Chains().InAppPurchaseLoad([&](const IAPReuslt& result) { ended = result; });
        Wait(1);
        EXPECT_TRUE(ended);
        return ended.value_or(IAPReuslt());
    }
    bool IsKept() { return ReceiptHandler().ReadReceipt().has_value(); }

    void ExpectAnInterruptedPaymentToBeGrantedOnce() {
        Start();
        const std::string key = Net().AES_KEY();
        Net().SetAES_KEY(""); // so that nothing reaches the server
        EXPECT_EQ(Buy(ChainPouch).purchaseTaskResult, Error);
        Tap("OK");
        Wait(0.5);
        EXPECT_TRUE(IsKept());
        Net().SetAES_KEY(key);
        const IAPReuslt result = PayWhatIsOwed();
        EXPECT_EQ(result.payingUnexpectedTaskResult, Success);
        EXPECT_THAT(result.payedProductList, ElementsAre(ChainPouch));
        EXPECT_FALSE(IsKept());
        EXPECT_EQ(Grants(), 1u);
        EXPECT_EQ(PayWhatIsOwed().payingUnexpectedTaskResult, TaskResult::None);
    }
};

using GoogleChainTest = ChainTest<AndroidBillingSys, ProjectType::Tessary_ENG>;
using OneStoreChainTest = ChainTest<OneStoreBillingSys, ProjectType::Tessary_KR_OneStore>;

TEST_F(GoogleChainTest, BuysAndConsumes) {
    Start();
    for (size_t bought = 1; bought <= 2; bought++) {
        const IAPReuslt result = Buy(ChainPouch);
        EXPECT_EQ(result.purchaseTaskResult, Success);
        EXPECT_THAT(result.payedProductList, ElementsAre(ChainPouch));
        EXPECT_EQ(Grants(), bought);
        EXPECT_TRUE(store->Owned().empty());
        EXPECT_FALSE(IsKept());
    }
    bool isDone = false;
    Chains().QueryAllProducts([&](bool done) { isDone = done; });
    Wait(1);
    EXPECT_TRUE(isDone);
    EXPECT_EQ(IapPrice::GetFormattedPrice(Row(ChainPouch)), "$0.99");
}

TEST_F(GoogleChainTest, RefusalEndsThePurchaseWithItsResult) {
    Start();
    OnServer([](::User& user) { user.account->Of<Payments>().age = 0; });
    EXPECT_EQ(Buy(ChainPouch).purchaseTaskResult, Error);
    Back();
    Wait(0.5);
    OnServer([](::User& user) { user.account->Of<Payments>().age = 3; });
    AccountDataManager::Instance()->SetIsDailyPurchase(true);
    EXPECT_EQ(Buy(10003).purchaseTaskResult, AcceptedError);
    store->moods[SampleStore::Call::Purchase] = SampleStore::Mood::Fails;
    EXPECT_EQ(Buy(ChainPouch).purchaseTaskResult, Error);
    EXPECT_EQ(Grants(), 0u);
}

TEST_F(GoogleChainTest, AnInterruptedPaymentIsGrantedOnce) { ExpectAnInterruptedPaymentToBeGrantedOnce(); }
TEST_F(OneStoreChainTest, AnInterruptedPaymentIsGrantedOnce) { ExpectAnInterruptedPaymentToBeGrantedOnce(); }

} // namespace
