#include "features/shop/store/AppStore.h"

#include "engine/PerRun.h"

static PerRun<std::shared_ptr<AppStore>> installed;

void AppStore::Install(std::shared_ptr<AppStore> store) { *installed = std::move(store); }
AppStore& AppStore::Instance() {
    if (!*installed) *installed = std::make_shared<AppStore>();
    return **installed;
}

static StoreError Unsupported() {
    return {StoreError::BILLING_RESPONSE_RESULT_BILLING_UNAVAILABLE, "Billing is not supported"};
}
Promise<> AppStore::Start() { return Promise<>::Rejected(Unsupported()); }
Promise<StoreInventory> AppStore::QueryInventory(const std::vector<std::string>&) {
    return Promise<StoreInventory>::Rejected(Unsupported());
}
Promise<GooglePurchase> AppStore::Purchase(const std::string&, const std::string&) {
    return Promise<GooglePurchase>::Rejected(Unsupported());
}
Promise<GooglePurchase> AppStore::Consume(const std::string&) {
    return Promise<GooglePurchase>::Rejected(Unsupported());
}
