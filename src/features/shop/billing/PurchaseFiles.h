#pragma once
#include "engine/Fields.h"

#include <optional>

/// A payment that the game server hasn't answered for.
struct IAPPurchaseInfo {
    int ServerKey = 0; // whose it is
    uint8_t StoreType = 0;
    int shopID = 0;
    std::string ProductID, ReceiptORSignedData, Signature;
    void NameFields(Fields& f);
};

/// Keeps payments from before they are consumed until the game server has done with them.
class ReceiptHandler {
public:
    void SaveReceipt(const IAPPurchaseInfo& info);      // once
    std::optional<IAPPurchaseInfo> ReadReceipt() const; // the account's first
    void ClearReceipt(const IAPPurchaseInfo& info);     // this one alone
};

/// Keeps the product that is being bought, to ask the store about it after an interruption.
class InventoryCacheHandler {
public:
    struct InventoryCacheData {
        int shopID = 0;
        std::string productID;
        void NameFields(Fields& f);
    };
    void Write(int shopID, const std::string& productID);
    void Clear() { Write(0, ""); }
    InventoryCacheData Read() const;
};
