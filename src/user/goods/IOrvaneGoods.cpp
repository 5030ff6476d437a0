#include "user/goods/IOrvaneGoods.h"

#include "game/hud/NotificationUI.h"
#include "game/hud/notices/WindowAnswers.h"
#include "user/slots/CommonUtilRewards.h"

std::string IOrvaneGoods::GetName() const {
    const auto gift = ToGiftData();
    return gift ? CommonUtil::GetGiftDataToName(*gift) : "";
}

Goods IOrvaneGoods::ShowNotification(const std::string& msg) {
    if (const auto gift = ToGiftData()) WindowAnswers::ShowItems(*gift, msg, NotificationSeconds);
    return shared_from_this();
}

Goods IOrvaneGoods::PutNotificationItem() {
    if (const auto box = NotificationUI::OfField()) box->PutItem(shared_from_this());
    return shared_from_this();
}

Goods IOrvaneGoods::If(bool condition) { return condition ? shared_from_this() : std::make_shared<NothingGoods>(); }

Goods IOrvaneGoods::Execute(const std::function<void()>& action) {
    Goods self = shared_from_this(); // the action may take it out of its list
    if (action) action();
    return self;
}

std::string NothingGoods::GetLog() const {
    return "[ReceiveGoods] Can't Gain NothingGoods, Just use for nothing monad";
}
