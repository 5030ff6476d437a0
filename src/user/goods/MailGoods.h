#pragma once
#include "user/badges/InducingObject.h"
#include "user/goods/IOrvaneGoods.h"

/// An item or currency that the server has sent to the mailbox instead.
class MailGoods final : public IOrvaneGoods {
public:
    explicit MailGoods(GiftData giftData) : giftData(std::move(giftData)) {}

    E_GIFT_TYPE GetOrvaneGoodsType() const override { return E_GIFT_TYPE::MAIL; }
    std::optional<GiftData> ToGiftData() const override { return giftData; }
    std::string GetLog() const override { return "[ReceiveGoods - MailGoods] " + giftData.ToString(); }
    void OnGain(bool) override { InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL); }

private:
    GiftData giftData;
};
