#pragma once
#include "engine/DataAsset.h"
#include "user/services/AppStore.h"

/// What was paid for and not consumed yet, in a file for each product. It outlives the app's runs, for a purchase that
/// the store no longer lists is still the player's. A file that can't be written or read is passed over.
class PurchaseCache {
public:
    /// The same in every version, else files written earlier aren't found.
    struct StoreSetting : DataAsset {
        std::string obscuredKey;
        void NameFields(Fields& f) override;
    };

    static void Write(const GooglePurchase& purchase);
    static std::optional<GooglePurchase> Read(const std::string& productId);
    static bool Exists(const std::string& productId);
    static bool Delete(const std::string& productId); // false if there was none
    static std::vector<GooglePurchase> ReadAll(const std::vector<std::string>& productIds);

private:
    static std::string Obscure(std::string text); // twice gives the text again
    static std::string PathOf(const std::string& productId);
};
