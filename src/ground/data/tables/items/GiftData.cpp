#include "ground/data/tables/items/GiftData.h"

#include "ground/core/Debugs.h"
#include "ground/data/tables/quests/MailContentsDataManager.h"

bool GiftData::IsTradableType() const {
    return Kind() == E_GIFT_TYPE::ITEM || Kind() == E_GIFT_TYPE::PET || Kind() == E_GIFT_TYPE::FURNI_ITEM;
}

const MailContentsData* GiftData::MailContentsData() const {
    const auto* row = MailContentsDataManager::Instance()->GetMailContentsData(contents_id);
    if (!row) Debugs::LogError("NOT FOUND MAIL CONTENTS DATA : ", contents_id);
    return row;
}

std::string GiftData::ToString() const {
    return Format("[GiftData] Type:{0}, GIft:{1}, Count:{2}", Kind(), gift, item_count);
}
