#include "data/tables/items/GiftData.h"

#include "engine/Format.h"

bool GiftData::IsTradableType() const {
    return Kind() == E_GIFT_TYPE::ITEM || Kind() == E_GIFT_TYPE::PET || Kind() == E_GIFT_TYPE::FURNI_ITEM;
}

std::string GiftData::ToString() const {
    return Format("[GiftData] Type:{0}, GIft:{1}, Count:{2}", Kind(), gift, item_count);
}
