#include "features/shop/store/PurchaseCache.h"

#include "engine/Crypto.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "features/shop/store/PurchaseRecord.h"
#include "ground/core/Debugs.h"

#include <filesystem>

void PurchaseCache::StoreSetting::NameFields(Fields& f) { f("obscuredKey", obscuredKey); }

std::string PurchaseCache::Obscure(std::string text) {
    const std::string key = Resources::Load<StoreSetting>("DefaultConfig/StoreSetting")->obscuredKey;
    for (size_t i = 0; i < text.size() && !key.empty(); i++) text[i] = static_cast<char>(text[i] ^ key[i % key.size()]);
    return text;
}

/// As hex, since an obfuscated id may contain any byte.
std::string PurchaseCache::PathOf(const std::string& productId) {
    return Format("{0}/CacheR/{1}.g", AppFolders::Persistent(), Crypto::ToHex(BytesOf(Obscure(productId))));
}

void PurchaseCache::Write(const GooglePurchase& purchase) {
    std::error_code ignored;
    std::filesystem::create_directories(AppFolders::Persistent() + "/CacheR", ignored);
    WriteFile(PathOf(purchase.productId), Obscure(Json(Json::List{PurchaseRecord::ToJson(purchase)}).Dump()));
}

std::optional<GooglePurchase> PurchaseCache::Read(const std::string& productId) {
    if (!Exists(productId)) return {};
    try {
        const Json list = Json::Parse(Obscure(ReadFile(PathOf(productId))));
        if (list.Count() > 0) return PurchaseRecord::FromJson(list[0]);
    } catch (const FormatError&) {
        Debugs::Log("A kept purchase can't be read");
    }
    return {};
}

bool PurchaseCache::Exists(const std::string& productId) {
    std::error_code ignored;
    return std::filesystem::exists(PathOf(productId), ignored);
}

bool PurchaseCache::Delete(const std::string& productId) {
    std::error_code ignored;
    return std::filesystem::remove(PathOf(productId), ignored);
}

std::vector<GooglePurchase> PurchaseCache::ReadAll(const std::vector<std::string>& productIds) {
    std::vector<GooglePurchase> all;
    for (const std::string& id : productIds)
        if (auto purchase = Read(id)) all.push_back(std::move(*purchase));
    return all;
}
