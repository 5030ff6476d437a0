#pragma once
#include "engine/DateTime.h"
#include "ground/data/db/Record.h"

/// A product of a map's housing shop, and when it is sold.
struct HouseShopData {
    enum GoodsType : int { Furniture = 0, Skin = 1, Background = 2, TheHouse = 4 };
    int shop_id, shop_desc_id, sell_map_index;
    int goods_type;  // a GoodsType
    int goods_index; // id in the table that belongs to goods_type
    int need_gold, need_cash;
    int ui_hot, ui_new, ui_sale; // the last one is the discount shown, in percent
    std::string start_time, end_time;
    COLUMNS(shop_id, shop_desc_id, sell_map_index, goods_type, goods_index, need_gold, need_cash, ui_hot, ui_new,
            ui_sale, start_time, end_time)

    bool IsCash() const { return need_cash > 0; }
    bool IsHot() const { return ui_hot > 0; }
    bool IsNew() const { return ui_new > 0; }
    bool IsSale() const { return ui_sale > 0; }
    int CaculatedPrice() const { return need_cash + need_gold; } // in diamonds if IsCash(), otherwise in gold

    // If one of the texts isn't a valid date, both functions return the earliest date: the product is never on sale.
    DateTime Start_Time() const { return SaleWindow().first; }
    DateTime End_Time() const { return SaleWindow().second; }

private:
    std::pair<DateTime, DateTime> SaleWindow() const {
        DateTime start, end;
        if (!DateTime::TryParse(start_time, start) || !DateTime::TryParse(end_time, end)) return {};
        return {start, end};
    }
};
