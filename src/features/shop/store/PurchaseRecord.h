#pragma once
#include "engine/Json.h"
#include "user/services/AppStore.h"

/// The file format of a purchase.
namespace PurchaseRecord {

inline Json ToJson(const GooglePurchase& purchase) {
    return Json::Map{{"productId", purchase.productId}, {"receipt", purchase.receipt},
                     {"signature", purchase.signature}, {"token", purchase.token},
                     {"purchaseTime", purchase.purchaseTime}};
}
inline GooglePurchase FromJson(const Json& json) {
    return {json["productId"].AsText(), json["receipt"].AsText(), json["signature"].AsText(), json["token"].AsText(),
            json["purchaseTime"].AsLong()};
}

} // namespace PurchaseRecord
