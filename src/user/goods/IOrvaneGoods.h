#pragma once
#include "ground/data/tables/items/GiftData.h"

#include <functional>
#include <memory>
#include <optional>

class IOrvaneGoods;
using Goods = std::shared_ptr<IOrvaneGoods>;

/// Anything that the player gains: an item, a pet, a currency, a letter, nothing. Always made with std::make_shared.
/// Whoever applies a gain announces it in a chain, without knowing what it was:
///     account->GainGoods(record)->SetNewIcon(true)->If(isWanted)->ShowNotification(title);
/// Without a field display the notifications are skipped.
class IOrvaneGoods : public std::enable_shared_from_this<IOrvaneGoods> {
public:
    static constexpr float NotificationSeconds = 3;
    virtual ~IOrvaneGoods() = default;

    virtual E_GIFT_TYPE GetOrvaneGoodsType() const = 0;
    virtual std::optional<GiftData> ToGiftData() const = 0;
    virtual std::string GetLog() const = 0;
    /// Applies the gain to the user's data. What isn't new is only put in its place, without the mark.
    virtual void OnGain(bool isNew) = 0;

    virtual int64_t GetSequence() const { return -1; } // the serial of an owned item or pet
    virtual std::string GetName() const;               // that of its gift record
    virtual int GetIcon() const { return 0; }
    virtual bool NeedRecord() const { return true; }
    /// An ordering only among items, among pets or among currencies: never sort a mixed list with it.
    virtual int CompareTo(const IOrvaneGoods* other) const { return 0; }

    // The chain. Each call gives this object back, except If(false), which gives goods that ignore everything.

    virtual Goods ShowNotification(const std::string& msg); // its gift record in the acceptance box, under a title
    virtual Goods PutNotificationItem();                    // the same without a title: it waits for the next one
    virtual Goods ShowBottomNotification(bool forced) { return shared_from_this(); }
    virtual Goods CreateGachaEffect() { return shared_from_this(); }
    virtual Goods SetNewIcon(bool showNewIcon) { return shared_from_this(); }
    virtual Goods ReplaceGainedItem() { return shared_from_this(); } // a stack shows what was gained, not its total
    virtual Goods If(bool condition);
    virtual Goods Execute(const std::function<void()>& action);

protected:
    /// -1, 0 or 1, for CompareTo.
    static int Compare(int64_t a, int64_t b) { return (a > b) - (a < b); }
};

/// No gain: it answers every call and does nothing.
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
