#include "user/services/AppStore.h"

#include "engine/PerRun.h"

static PerRun<std::shared_ptr<AppStore>> installedStore;

void AppStore::Install(std::shared_ptr<AppStore> store) { *installedStore = std::move(store); }
AppStore& AppStore::Instance() {
    if (!*installedStore) *installedStore = std::make_shared<AppStore>();
    return **installedStore;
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
