#pragma once
#include "engine/Fields.h"

#include <optional>

/// A payment to which the game server hasn't replied yet.
struct IAPPurchaseInfo {
    int ServerKey = 0; // the account that paid
    uint8_t StoreType = 0;
    int shopID = 0;
    std::string ProductID, ReceiptORSignedData, Signature;
    void NameFields(Fields& f);
};

/// Saves payments before they are consumed, and keeps them until the game server has processed them.
class ReceiptHandler {
public:
    void SaveReceipt(const IAPPurchaseInfo& info);      // ignores duplicates
    std::optional<IAPPurchaseInfo> ReadReceipt() const; // the first receipt of the current account
    void ClearReceipt(const IAPPurchaseInfo& info);     // removes only this receipt
};

/// Remembers the product that is being bought, to ask the store about it after an interruption.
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
