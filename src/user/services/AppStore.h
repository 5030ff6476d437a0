#pragma once
#include "engine/Promise.h"
#include "engine/Signal.h"

/// A purchase that has been paid for. It stays in the store's records until the app consumes it.
struct GooglePurchase {
    std::string productId;
    std::string receipt, signature; // sent unchanged to the game server
    std::string token;
    int64_t purchaseTime = 0;
    bool isWaiting = false; // the payment isn't complete yet
};

struct StoreProduct {
    std::string productId, currencyCode;
    int64_t microUnits = 0;
    std::string price; // a text for the player, with the currency
};

struct StoreInventory {
    std::vector<GooglePurchase> purchases; // paid, but not consumed yet
    std::vector<StoreProduct> products;
};

/// An error from the store, with one of its response codes.
struct StoreError : std::runtime_error {
    enum Code : int {
        BILLING_RESPONSE_RESULT_USER_CANCELED = 1,
        BILLING_RESPONSE_RESULT_BILLING_UNAVAILABLE = 3,
        BILLING_RESPONSE_RESULT_ERROR = 6,
        BILLING_RESPONSE_RESULT_ITEM_ALREADY_OWNED = 7,
        BILLING_RESPONSE_RESULT_ITEM_NOT_OWNED = 8,
        IABHELPER_USER_CANCELLED = -1005,
    };
    StoreError(int code, const std::string& message) : std::runtime_error(message), code(code) {}
    int code;
};

/// The phone's app store. Each promise is settled by the store's reply to that call. There is no timeout, as paying can
/// take minutes. This base class is used on devices without a store: billing isn't supported.
class AppStore : public Mortal {
public:
    virtual ~AppStore() = default;
    virtual Promise<> Start();
    virtual Promise<StoreInventory> QueryInventory(const std::vector<std::string>& productIds);
    virtual Promise<GooglePurchase> Purchase(const std::string& productId, const std::string& payload);
    virtual Promise<GooglePurchase> Consume(const std::string& productId);

    // Events for code that only observes the store.
    Signal<const StoreInventory&> OnInventory;
    Signal<const GooglePurchase&> OnPurchased, OnConsumed;

    static AppStore& Instance();
    /// Called by the platform code with the device's own store, for this run.
    static void Install(std::shared_ptr<AppStore> store);
};
