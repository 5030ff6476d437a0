#pragma once
#include "engine/Crypto.h"
#include "user/services/AppStore.h"

/// Stands in for the phone's app store, and takes no money. It signs receipts, and keeps the purchases in a folder that
/// outlives the client, like a real store.
class SampleStore : public AppStore {
public:
    explicit SampleStore(std::string folder);

    Promise<> Start() override;
    Promise<StoreInventory> QueryInventory(const std::vector<std::string>& productIds) override;
    Promise<GooglePurchase> Purchase(const std::string& productId, const std::string& payload) override;
    Promise<GooglePurchase> Consume(const std::string& productId) override;
    std::vector<GooglePurchase> Owned() const;

    // For tests
    enum class Call { Start, QueryInventory, Purchase, Consume };
    enum class Mood { Works, Fails, Hangs, ChargesAndFails };
    std::map<Call, Mood> moods;
    /// Replaces the popup that asks whether to pay.
    std::function<void(std::function<void()> pay, std::function<void()> cancel)> showSheet;

    /// The signature with which the game server checks a receipt. The folder's key is created on first use.
    static std::string Sign(const Bytes& key, const std::string& receipt);
    static Bytes KeyOf(const std::string& folder);

private:
    /// The promise to return right away if a test makes this call fail or hang.
    template <class T>
    std::optional<Promise<T>> Trouble(Call call);
    void Keep(const std::vector<GooglePurchase>& owned) const;
    GooglePurchase Issue(const std::string& productId, const std::string& payload);
    std::string folder;
};
