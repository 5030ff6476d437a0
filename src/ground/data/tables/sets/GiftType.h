#pragma once
#include "ground/core/EnumBaseType.h"
#include "ground/data/tables/sets/E_GIFT_TYPE.h"

struct PayType;

/// The key is the E_GIFT_TYPE with the same name.
#define GIFT_TYPES(ROW) \
    ROW(NONE, "NONE") \
    ROW(ITEM, "아이템") \
    ROW(PETS, "펫(복수형)") \
    ROW(PET, "펫(단수형)") \
    ROW(HP_POTION, "HP포션") \
    ROW(DIA, "다이아") \
    ROW(MILEAGE, "마일리지") \
    ROW(GOLD, "골드") \
    ROW(BUDDY_POINT, "우정포인트") \
    ROW(PET_TICKET, "펫 티켓") \
    ROW(ITEM_TICKET, "아이템 티켓") \
    ROW(FURNI_ITEM, "가구 아이템") \
    ROW(HOUSE_SKIN, "하우스 스킨") \
    ROW(HOUSE_BG_SKIN, "하우스 배경 스킨") \
    ROW(COSTUME, "코스튬") \
    ROW(BUFF, "버프") \
    ROW(USE_ITEM, "사용 아이템") \
    ROW(CHOICE_PET, "선택 펫 티켓") \
    ROW(CHOICE_ITEM, "선택 아이템 티켓") \
    ROW(REAL_CASH, "현금 다이아") \
    ROW(SKILL_ENCHANTPOINT, "스킬강화포인트") \
    ROW(EVERYDAY_GOODS, "매일 지급 상품") \
    ROW(PAY_MAIN_QUEST_GOODS, "유료 메인 퀘스트 상품") \
    ROW(PAY_LEVEL_GOODS, "유료 레벨 달성 상품") \
    ROW(PAY_INVEN_EXPAND, "인벤 최대 확장 상품") \
    ROW(BLUE_DIA, "블루 다이아") \
    ROW(GUILD_COIN, "길드코인") \
    ROW(GUILD_POINT, "길드포인트") \
    ROW(MORPH_SEED, "모프의 씨앗") \
    ROW(EXP, "경험치")

/// The type of a gift or reward.
struct GiftType : EnumBaseTypeDic<GiftType, uint8_t, std::string_view> {
    ENUM_ROWS(GiftType, GIFT_TYPES)

    static const GiftType* GetGiftType(int key);
    E_GIFT_TYPE Kind() const { return static_cast<E_GIFT_TYPE>(Key); }
    /// The type of payment with the same currency; PayType::NONE if there is none, and also for morph seeds and paid
    /// diamonds.
    const PayType* ConvertToPayType() const;
};
