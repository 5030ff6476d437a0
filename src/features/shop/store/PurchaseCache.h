#pragma once
#include "engine/DataAsset.h"
#include "user/services/AppStore.h"

/// Keeps purchases that are paid for but not consumed in files, one per product. They survive a restart, because the
/// player must get a purchase even if the store no longer lists it. Files that can't be read or written are ignored.
class PurchaseCache {
public:
    struct StoreSetting : DataAsset {
        std::string obscuredKey; // never change its value: files of earlier versions wouldn't be found
        void NameFields(Fields& f) override;
    };

    static void Write(const GooglePurchase& purchase);
    static std::optional<GooglePurchase> Read(const std::string& productId);
    static bool Exists(const std::string& productId);
    static bool Delete(const std::string& productId); // false if there was no such file
    static std::vector<GooglePurchase> ReadAll(const std::vector<std::string>& productIds);

private:
    static std::string Obscure(std::string text); // calling it twice returns the original text
    static std::string PathOf(const std::string& productId);
};
