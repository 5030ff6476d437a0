#pragma once
#include "ground/data/tables/items/GiftData.h"

#include <functional>
#include <memory>
#include <optional>

class IOrvaneGoods;
using Goods = std::shared_ptr<IOrvaneGoods>;

/// Anything a player can receive: an item, a pet, a currency, mail, or nothing. Always create it with std::make_shared.
/// The calls that show it can be chained, and work for all kinds:
///     account->GainGoods(record)->SetNewIcon(true)->If(isWanted)->ShowNotification(title);
/// Without a HUD, no notifications are shown.
class IOrvaneGoods : public std::enable_shared_from_this<IOrvaneGoods> {
public:
    static constexpr float NotificationSeconds = 3;
    virtual ~IOrvaneGoods() = default;

    virtual E_GIFT_TYPE GetOrvaneGoodsType() const = 0;
    virtual std::optional<GiftData> ToGiftData() const = 0;
    virtual std::string GetLog() const = 0;
    /// Adds this object to the user's data. If `isNew` is false, it doesn't get a "new" mark.
    virtual void OnGain(bool isNew) = 0;

    virtual int64_t GetSequence() const { return -1; } // serial number of an owned item or pet
    virtual std::string GetName() const;               // name of its gift record
    virtual int GetIcon() const { return 0; }
    virtual bool NeedRecord() const { return true; }
    /// Only compares items with items, pets with pets and currencies with currencies: don't sort a mixed list with it.
    virtual int CompareTo(const IOrvaneGoods* other) const { return 0; }

    // Calls for chains. Each returns this object, except If(false), which returns an object that ignores all further
    // calls.

    virtual Goods ShowNotification(const std::string& msg); // shows its gift record in the acceptance box, with a title
    // shows its gift record later, together with those of the next ShowGains (badges/Notices.h)
    virtual Goods PutNotificationItem();
    virtual Goods ShowBottomNotification(bool forced) { return shared_from_this(); }
    virtual Goods CreateGachaEffect() { return shared_from_this(); }
    virtual Goods SetNewIcon(bool showNewIcon) { return shared_from_this(); }
    virtual Goods ReplaceGainedItem() { return shared_from_this(); } // for a stack: the received amount, not the total
    virtual Goods If(bool condition);
    virtual Goods Execute(const std::function<void()>& action);

protected:
    /// -1, 0 or 1, for CompareTo.
    static int Compare(int64_t a, int64_t b) { return (a > b) - (a < b); }
};

/// Nothing was received: all calls work but do nothing.
class NothingGoods final : public IOrvaneGoods {
public:
    E_GIFT_TYPE GetOrvaneGoodsType() const override { return E_GIFT_TYPE::NOTHING; }
    std::optional<GiftData> ToGiftData() const override { return {}; }
    std::string GetLog() const override;
    void OnGain(bool) override {}
    Goods If(bool) override { return shared_from_this(); }
    Goods Execute(const std::function<void()>&) override { return shared_from_this(); }
};

namespace OrvaneGoods {
inline std::vector<Goods> CreateGoodsList(std::initializer_list<Goods> goodsParams = {}) { return goodsParams; }
} // namespace OrvaneGoods
