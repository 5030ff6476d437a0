#pragma once
#include "engine/DateTime.h"
#include "ground/data/db/Record.h"

/// What the housing shop of a map sells, and when.
struct HouseShopData {
    enum GoodsType : int { Furniture = 0, Skin = 1, Background = 2, TheHouse = 4 };
    int shop_id, shop_desc_id, sell_map_index;
    int goods_type;  // a GoodsType
    int goods_index; // the id in the table of its type
    int need_gold, need_cash;
    int ui_hot, ui_new, ui_sale; // the last is the percentage shown
    std::string start_time, end_time;
    COLUMNS(shop_id, shop_desc_id, sell_map_index, goods_type, goods_index, need_gold, need_cash, ui_hot, ui_new,
            ui_sale, start_time, end_time)

    bool IsCash() const { return need_cash > 0; }
    bool IsHot() const { return ui_hot > 0; }
    bool IsNew() const { return ui_new > 0; }
    bool IsSale() const { return ui_sale > 0; }
    int CaculatedPrice() const { return need_cash + need_gold; } // IsCash tells in which currency

    // If either text is no date, both are the earliest moment: the goods are never for sale.
    DateTime Start_Time() const { return SaleWindow().first; }
    DateTime End_Time() const { return SaleWindow().second; }

private:
    std::pair<DateTime, DateTime> SaleWindow() const {
        DateTime start, end;
        if (!DateTime::TryParse(start_time, start) || !DateTime::TryParse(end_time, end)) return {};
        return {start, end};
    }
};
