#pragma once
#include "engine/Promise.h"
#include "engine/Signal.h"

/// A paid product as the store records it. It stays the store's until it is consumed.
struct GooglePurchase {
    std::string productId;
    std::string receipt, signature; // for the game server, byte for byte
    std::string token;
    int64_t purchaseTime = 0;
    bool isWaiting = false; // the store hasn't finished taking the money
};

struct StoreProduct {
    std::string productId, currencyCode;
    int64_t microUnits = 0;
    std::string price; // as it is shown
};

struct StoreInventory {
    std::vector<GooglePurchase> purchases; // paid, but not consumed
    std::vector<StoreProduct> products;
};

/// Why the store refused, with one of its response codes.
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

/// The phone's app store. Each answer settles the call that asked for it and no other; there is no time-out here, as
/// paying may take minutes. This one stands where a device has none: billing isn't supported.
class AppStore : public Mortal {
public:
    virtual ~AppStore() = default;
    virtual Promise<> Start();
    virtual Promise<StoreInventory> QueryInventory(const std::vector<std::string>& productIds);
    virtual Promise<GooglePurchase> Purchase(const std::string& productId, const std::string& payload);
    virtual Promise<GooglePurchase> Consume(const std::string& productId);

    // For those who only watch.
    Signal<const StoreInventory&> OnInventory;
    Signal<const GooglePurchase&> OnPurchased, OnConsumed;

    static AppStore& Instance();
    /// The platform's layer gives the device's own, for this run.
    static void Install(std::shared_ptr<AppStore> store);
};
