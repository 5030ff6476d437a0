#include "features/shop/billing/PurchaseFiles.h"

#include "engine/device/AppFolders.h"
#include "ground/data/db/BinarySerializeHelper.h"
#include "ground/net/AuthServerList.h"

namespace {

struct PurchaseSaveData {
    std::vector<IAPPurchaseInfo> purchaseInfo;
    void NameFields(Fields& f) { f("purchaseInfo", purchaseInfo); }
};

// In the persistent folder, since receipts must survive when temporary files are deleted.
std::string ReceiptPath() { return AppFolders::Persistent() + "/purchasedata.bin"; }
std::string CachePath() { return AppFolders::Persistent() + "/inventoryCache.bin"; }

PurchaseSaveData Saved() {
    return BinarySerializeHelper::DeserializeBinary<PurchaseSaveData>(ReceiptPath()).value_or(PurchaseSaveData());
}
auto IsOfPurchase(const IAPPurchaseInfo& info) {
    return [&](const IAPPurchaseInfo& each) { return each.ReceiptORSignedData == info.ReceiptORSignedData; };
}

} // namespace

void IAPPurchaseInfo::NameFields(Fields& f) {
    f("ServerKey", ServerKey);
    f("StoreType", StoreType);
    f("shopID", shopID);
    f("ProductID", ProductID);
    f("ReceiptORSignedData", ReceiptORSignedData);
    f("Signature", Signature);
}

void ReceiptHandler::SaveReceipt(const IAPPurchaseInfo& info) {
    PurchaseSaveData data = Saved();
    if (std::ranges::any_of(data.purchaseInfo, IsOfPurchase(info))) return;
    data.purchaseInfo.push_back(info);
    BinarySerializeHelper::SerializeBinary(ReceiptPath(), data);
}

std::optional<IAPPurchaseInfo> ReceiptHandler::ReadReceipt() const {
    const PurchaseSaveData data = Saved();
    const auto found =
        std::ranges::find(data.purchaseInfo, AuthServerList::defaultUserSeq(), &IAPPurchaseInfo::ServerKey);
    return found == data.purchaseInfo.end() ? std::nullopt : std::optional(*found);
}

void ReceiptHandler::ClearReceipt(const IAPPurchaseInfo& info) {
    PurchaseSaveData data = Saved();
    if (std::erase_if(data.purchaseInfo, IsOfPurchase(info)))
        BinarySerializeHelper::SerializeBinary(ReceiptPath(), data);
}

void InventoryCacheHandler::InventoryCacheData::NameFields(Fields& f) {
    f("shopID", shopID);
    f("productID", productID);
}
void InventoryCacheHandler::Write(int shopID, const std::string& productID) {
    BinarySerializeHelper::SerializeBinary(CachePath(), InventoryCacheData{shopID, productID});
}
InventoryCacheHandler::InventoryCacheData InventoryCacheHandler::Read() const {
    return BinarySerializeHelper::DeserializeBinary<InventoryCacheData>(CachePath()).value_or(InventoryCacheData());
}
