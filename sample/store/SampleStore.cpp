/*
 * Plays the part of an app store with two files in a folder: the list of unconsumed purchases and
 * the key that signs receipts. A purchase asks the player, is issued and signed, goes to the list
 * and stays there until it is consumed; meanwhile the same product can't be bought again. The list
 * is read afresh for each call, so nothing is lost when the client restarts. Each store function
 * first looks at the mood that a test may have set for it, and the event handlers run before the
 * promise is resolved.
 */
#include "sample/store/SampleStore.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/device/Files.h"
#include "features/shop/store/PurchaseRecord.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "sample/services/SampleSheet.h"
#include "user/services/IapPrice.h"

#include <filesystem>

SampleStore::SampleStore(std::string folder) : folder(std::move(folder)) {}

// An empty result means that the caller should go on. A hanging call gets a promise that nobody
// settles. ChargesAndFails counts as working here, because Purchase has to charge before it fails.
template <class T>
std::optional<Promise<T>> SampleStore::Trouble(Call call) {
    const auto mood = moods.find(call);
    if (mood == moods.end() || mood->second == Mood::Works || mood->second == Mood::ChargesAndFails) return {};
    if (mood->second == Mood::Hangs) return Promise<T>();
    return Promise<T>::Rejected(StoreError(StoreError::BILLING_RESPONSE_RESULT_ERROR, "The sample store is closed"));
}

// Purchases

std::vector<GooglePurchase> SampleStore::Owned() const {
    std::vector<GooglePurchase> owned;
    const std::string text = ReadFile(folder + "/owned.json");
    // Before the first purchase there is no text to parse.
    if (text.empty()) return owned;
    for (const Json& each : Json::Parse(text).Items()) owned.push_back(PurchaseRecord::FromJson(each));
    return owned;
}

// Writes the whole list, so callers have to pass everything that is still owned, not just what
// changed.
void SampleStore::Keep(const std::vector<GooglePurchase>& owned) const {
    Json list = Json::List();
    for (const GooglePurchase& each : owned) list.Add(PurchaseRecord::ToJson(each));
    WriteFile(folder + "/owned.json", list.Dump(true));
}

Bytes SampleStore::KeyOf(const std::string& folder) {
    const std::string path = folder + "/key";
    // An existing key is never replaced, as receipts signed with it could no longer be checked.
    if (!std::filesystem::exists(path)) {
        std::filesystem::create_directories(folder);
        WriteFile(path, TextFrom(Crypto::RandomBytes(32)));
    }
    const std::string key = ReadFile(path);
    return {key.begin(), key.end()};
}

// Hashes the key with the receipt, then the key with that raw hash, and returns the second hash as
// Base64. Whoever checks a receipt has to repeat exactly these steps.
std::string SampleStore::Sign(const Bytes& key, const std::string& receipt) {
    const std::string secret = TextFrom(key);
    const std::string inner = secret + TextFrom(Crypto::Sha256(BytesOf(secret + receipt)));
    return Crypto::ToBase64(Crypto::Sha256(BytesOf(inner)));
}

// The signature covers the receipt's text as dumped here. The same JSON with other spacing or
// order would not match it. The purchase is in the file before OnPurchased runs, so handlers
// already find it in Owned.
GooglePurchase SampleStore::Issue(const std::string& productId, const std::string& payload) {
    GooglePurchase purchase{productId};
    purchase.token = Crypto::ToHex(Crypto::RandomBytes(16));
    purchase.purchaseTime = Clock::UtcMilliseconds();
    purchase.receipt = Json(Json::Map{{"productId", productId}, {"purchaseToken", purchase.token},
                                      {"purchaseTime", purchase.purchaseTime}, {"developerPayload", payload}})
                           .Dump();
    purchase.signature = Sign(KeyOf(folder), purchase.receipt);
    auto owned = Owned();
    owned.push_back(purchase);
    Keep(owned);
    OnPurchased(purchase);
    return purchase;
}

// The store's functions

Promise<> SampleStore::Start() { return Trouble<Unit>(Call::Start).value_or(Promise<>::Resolved()); }

// Compares the ids that the store uses, not the keys of the table. The result points into the
// table, and is null for an unknown product.
static const CashShopData* ProductOf(const std::string& productId) {
    for (const CashShopData& each : CashShopDataManager::Instance()->CashShopDataList())
        if (IapUtility::GetStoreProductId(each) == productId) return &each;
    return nullptr;
}

// A price of 1100 is written "₩1,100" in Korea, and 0.99 is written "$0.99" elsewhere.
static std::string PriceOf(const CashShopData& product) {
    return CashShopData::IsKorea() ? Format("₩{0:n0}", product.price) : Format("${0:F2}", product.usd_price);
}

Promise<StoreInventory> SampleStore::QueryInventory(const std::vector<std::string>& productIds) {
    if (const auto trouble = Trouble<StoreInventory>(Call::QueryInventory)) return *trouble;
    StoreInventory inventory;
    for (const GooglePurchase& each : Owned())
        if (std::ranges::count(productIds, each.productId)) inventory.purchases.push_back(each);
    // Ids that the shop's table doesn't know are left out without an error.
    for (const std::string& id : productIds)
        if (const CashShopData* product = ProductOf(id)) {
            const double price = CashShopData::IsKorea() ? product->price : product->usd_price;
            // The amount is in millionths of the currency. Rounding to hundredths first removes
            // the error of the floating point number: 0.99 gives 99, then 990,000.
            inventory.products.push_back(
                {id, CashShopData::IsKorea() ? "KRW" : "USD", std::llround(price * 100) * 10'000, PriceOf(*product)});
        }
    OnInventory(inventory);
    return Promise<StoreInventory>::Resolved(inventory);
}

Promise<GooglePurchase> SampleStore::Purchase(const std::string& productId, const std::string& payload) {
    if (const auto trouble = Trouble<GooglePurchase>(Call::Purchase)) return *trouble;
    // A purchase has to be consumed before the same product can be bought again.
    if (std::ranges::count(Owned(), productId, &GooglePurchase::productId))
        return Promise<GooglePurchase>::Rejected(
            StoreError(StoreError::BILLING_RESPONSE_RESULT_ITEM_ALREADY_OWNED, "This is paid for already"));
    // The lambdas hold copies of this promise, and settle it after this method has returned.
    const Promise<GooglePurchase> result;
    const auto pay = Bound(this, [=, this] {
        // Issued before the mood is looked at: with ChargesAndFails the purchase is owned although
        // the caller gets an error, and the next QueryInventory for it reports it.
        const GooglePurchase purchase = Issue(productId, payload);
        // A call without an entry gets one here, with the value Works.
        if (moods[Call::Purchase] != Mood::ChargesAndFails) return result.Resolve(purchase);
        result.Reject(StoreError(StoreError::BILLING_RESPONSE_RESULT_ERROR, "The answer got lost"));
    });
    const auto cancel = [result] {
        result.Reject(StoreError(StoreError::BILLING_RESPONSE_RESULT_USER_CANCELED, "Cancelled"));
    };
    // With a test's sheet neither the product table nor the game's windows are needed.
    if (showSheet) {
        showSheet(pay, cancel);
        return result;
    }
    // A product that isn't in the table can still be bought; the question then shows its id and no
    // price.
    const CashShopData* product = ProductOf(productId);
    const auto say = SampleSheet::InPlayersLanguage;
    const std::string question =
        Format("{0}\n{1}: {2}\n{3}", say("Sample store"), product ? cText::GetText(product->desc_id) : productId,
               product ? PriceOf(*product) : "", say("No money is taken."));
    // This popup is in front of the game's windows, and stays when they are closed. If the game connects again, the
    // popup disappears without an answer.
    OrvaneUIManager::YesNoPopup(question, pay, cancel, say("Pay"), say("Cancel"), OrvaneUIManager::system)
        ->OnClose.Add(nullptr, [cancel] { Engine::Post(cancel); });
    return result;
}

Promise<GooglePurchase> SampleStore::Consume(const std::string& productId) {
    if (const auto trouble = Trouble<GooglePurchase>(Call::Consume)) return *trouble;
    auto owned = Owned();
    const auto found = std::ranges::find(owned, productId, &GooglePurchase::productId);
    if (found == owned.end())
        return Promise<GooglePurchase>::Rejected(
            StoreError(StoreError::BILLING_RESPONSE_RESULT_ITEM_NOT_OWNED, "There is nothing to consume"));
    // Copied first, because erasing makes the iterator invalid.
    const GooglePurchase purchase = *found;
    owned.erase(found);
    Keep(owned);
    OnConsumed(purchase);
    return Promise<GooglePurchase>::Resolved(purchase);
}
