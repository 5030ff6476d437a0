#pragma once
#include "ground/core/EnumBaseType.h"
#include "ground/core/NamedEnum.h"
#include "ground/core/edition/ProjectType.h"

NAMED_ENUM(ePayType, int,
    NONE = 0,
    DIA = 1,
    BUDDY = 2,
    MILEAGE = 3,
    ELLY = 4,
    MONEY = 5,
    FREE_GATCHA = 6,
    GUILD_COIN = 7,
    MORPH_SEED = 8,
    BLUE_DIA = 10,
    GACHA_ITEM = 81,
    REVIVE_ITEM = 98,
    MONSTER_CARD = 99,
)

/// Name and key, description, unit, icons, and different icons for certain editions.
#define PAY_TYPES(ROW) \
    ROW(NONE, "-", "", {"", ""}) \
    ROW(DIA, "다이아", "", {"scene_icon_176", "Shop_icon_2"}, {{ProjectType::Halden_Japan, {"jpn_dia", "jpn_dia"}}}) \
    ROW(BUDDY, "우정포인트", "", {"scene_icon_175", "Shop_icon_10"}) \
    ROW(MILEAGE, "마일리지", "", {"scene_icon_173", "Shop_icon_9"}) \
    ROW(ELLY, "엘리", "", {"scene_icon_174", "Shop_icon_4"}) \
    ROW(MONEY, "현금", "", {"scene_icon_177", "AOS Price"}) \
    ROW(BLUE_DIA, "블루다이아", "", {"bluedia", "bluedia"}, {{ProjectType::Halden_Japan, {"jpn_Lcoin", "jpn_Lcoin"}}}) \
    ROW(MONSTER_CARD, "몬스터카드", "장", {"scene_icon_184", ""}) \
    ROW(REVIVE_ITEM, "부활아이템", "장", {"scene_icon_179", ""}) \
    ROW(FREE_GATCHA, "무료 뽑기", "", {"", ""}) \
    ROW(MORPH_SEED, "모프의 씨앗", "", {"scene_icon_172", "Shop_icon_13"}) \
    ROW(GUILD_COIN, "길드코인", "", {"scene_icon_172", "Shop_icon_13"}) \
    ROW(GACHA_ITEM, "가챠아이템", "", {"etc_471", "etc_471"})

/// The currency of a price.
struct PayType : EnumBaseTypeDic<PayType, ePayType, std::string_view> {
    struct Icons {
        std::string_view SceneResourceIconName, CashShopResourceIconName;
    };
    std::string_view payUnit; // of an amount; not shown anywhere
    Icons icons;
    std::vector<std::pair<ProjectType, Icons>> editionIcons;
    ENUM_ROWS(PayType, PAY_TYPES)

    static const PayType* GetPayType(ePayType key) { return GetBaseByKey(key); }
    static const PayType* GetPayType(int key) { return GetBaseByKey(static_cast<ePayType>(key)); }

    /// The icon in this edition: imgId for scenes and windows, imgId2 for the cash shop.
    std::string imgId() const;
    std::string imgId2() const;
};
