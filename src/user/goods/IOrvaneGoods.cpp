#include "user/goods/IOrvaneGoods.h"

#include "ground/data/tables/items/GiftNames.h"
#include "user/badges/Notices.h"

std::string IOrvaneGoods::GetName() const {
    const auto gift = ToGiftData();
    return gift ? CommonUtil::GetGiftDataToName(*gift) : "";
}

Goods IOrvaneGoods::ShowNotification(const std::string& msg) {
    if (const auto gift = ToGiftData()) ShowGain(*gift, msg, NotificationSeconds);
    return shared_from_this();
}

Goods IOrvaneGoods::PutNotificationItem() {
    PutGain(shared_from_this());
    return shared_from_this();
}

Goods IOrvaneGoods::If(bool condition) { return condition ? shared_from_this() : std::make_shared<NothingGoods>(); }

Goods IOrvaneGoods::Execute(const std::function<void()>& action) {
    Goods self = shared_from_this(); // keeps this object alive, as the action may remove it from its list
    if (action) action();
    return self;
}

std::string NothingGoods::GetLog() const {
    return "[ReceiveGoods] Can't Gain NothingGoods, Just use for nothing monad";
}
