#pragma once
#include "engine/DateTime.h"
#include "ground/data/db/Record.h"

#include <optional>

struct PayType;

/// A product of the cash shop, the package shops, the gacha shops or the beauty shop.
struct CashShopData {
    enum class PackageType : int {
        NotPackage = 0, TongKun = 10001, Start = 10002, IlIlDia = 10003, Scenario = 10004, LevelDalseong = 10005,
        GwangLev = 10006, HwanSang = 10007, DoubleElly = 10008, PetSeongJang = 10009, PremiumPet = 10010,
        JangBeeGangHwa = 10011, Moheomga = 10012, PremiumMoheomga = 10013,
    };

    int id;
    int desc_id, goods_explain_id; // text ids of the name and the explanation
    int gender, job;               // 0: any
    uint8_t goods_type, shop_tab;
    int tab_order;
    uint8_t pay_type; // an ePayType
    int pay;          // price in one of the game's currencies
    int mileage;      // mileage that the buyer gets
    int add_currency;
    int limit_count; // below 1: unlimited
    uint8_t limit_day_type, limit_id;
    int sale;                     // in percent
    uint8_t state;                // bits: hot, best, new
    int drop_list_id, drop_value; // the product's content, and its count or variant
    std::string timeout;          // end of the sale
    int price;                    // in Korean won
    float local_price, usd_price;
    std::string dia_shop_code, google_product_id, apple_product_id, tstore_product_id;
    uint8_t visable;                           // 0: hidden; 2: a costume that is only sold until `timeout`
    int first_day_type, first_pos, first_rate; // bonus for the first purchase
    int realcash_goods_guroup_id;              // rows of CashPaymentGoodsData, for a package
    std::string icon;
    uint8_t packageBuyType;
    int pay_back_event_value;
    std::string ExtraIcon;
    uint8_t trade_flag;
    uint8_t not_sell_item_flag; // 1: in the Japanese edition, only sold as part of a set
    NAMED_COLUMNS("id, desc_id, goods_explain_id, gender, job, goods_type, shop_tab, tab_order, pay_type, pay, "
                  "mileage, add_currency, limit_count, limit_day_type, limit_id, sale, state, drop_list_id, "
                  "drop_value, timeout, price, local_price, usd_price, dia_shop_code, google_product_id, "
                  "apple_product_id, tstore_product_id, visable, first_day_type, first_pos, first_rate, "
                  "realcash_goods_guroup_id, icon, packageBuyType, pay_back_event_value, extra_icon, trade_flag, "
                  "not_sell_item_flag",
                  id, desc_id, goods_explain_id, gender, job, goods_type, shop_tab, tab_order, pay_type, pay, mileage,
                  add_currency, limit_count, limit_day_type, limit_id, sale, state, drop_list_id, drop_value, timeout,
                  price, local_price, usd_price, dia_shop_code, google_product_id, apple_product_id, tstore_product_id,
                  visable, first_day_type, first_pos, first_rate, realcash_goods_guroup_id, icon, packageBuyType,
                  pay_back_event_value, ExtraIcon, trade_flag, not_sell_item_flag)

    mutable std::optional<DateTime> cachedTimeOut;

    static constexpr bool IsAndroid() { return true; }
    static bool IsKorea();
    static bool IsUsingKRW() { return IsKorea(); }

    bool IsRewardPackage() const { return goods_type == 50; }
    PackageType GetPackageType() const { return IsRewardPackage() ? PackageType(id) : PackageType::NotPackage; }
    /// The mileage that the buyer gets in total; during an event, a package may give more.
    int MileageInAll() const { return mileage + (realcash_goods_guroup_id > 0 ? pay_back_event_value : 0); }
    bool IsMorphGoodsType() const { return goods_type >= 40 && goods_type <= 42; }
    bool IsSetItem() const;

    const PayType* payType() const;
    /// The icon and text of the price. For real money, they use the edition's currency.
    static std::string PayIconOf(int payTypeKey);
    std::string PayIcon() const { return PayIconOf(pay_type); }
    std::string FinalPayPrice() const;

    /// Without a `timeout`, returns the server's time of the first call. Throws if `timeout` isn't a valid date.
    DateTime TimeOut() const;
    bool CanBuyCostume() const;
};
