#pragma once
#include "engine/Crypto.h"
#include "user/services/AppStore.h"

/// Stands in for the phone's app store, and takes no money. It signs receipts and keeps what was paid in a folder that
/// outlasts the client, as a real one would at its owner's.
class SampleStore : public AppStore {
public:
    explicit SampleStore(std::string folder);

    Promise<> Start() override;
    Promise<StoreInventory> QueryInventory(const std::vector<std::string>& productIds) override;
    Promise<GooglePurchase> Purchase(const std::string& productId, const std::string& payload) override;
    Promise<GooglePurchase> Consume(const std::string& productId) override;
    std::vector<GooglePurchase> Owned() const;

    // For tests.
    enum class Call { Start, QueryInventory, Purchase, Consume };
    enum class Mood { Works, Fails, Hangs, ChargesAndFails };
    std::map<Call, Mood> moods;
    /// In place of the popup that asks whether to pay.
    std::function<void(std::function<void()> pay, std::function<void()> cancel)> showSheet;

    /// What the game server checks a receipt with. The folder's key is made on first use.
    static std::string Sign(const Bytes& key, const std::string& receipt);
    static Bytes KeyOf(const std::string& folder);

private:
    /// The promise to give back at once, if the store doesn't work.
    template <class T>
    std::optional<Promise<T>> Trouble(Call call);
    void Keep(const std::vector<GooglePurchase>& owned) const;
    GooglePurchase Issue(const std::string& productId, const std::string& payload);
    std::string folder;
};
