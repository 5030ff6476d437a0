#pragma once
#include "engine/net/GSObject.h"
#include "ground/data/tables/items/GiftData.h"

class UserItemData;
class UserPetData;

/// One thing that letters brought, for the notice: an item, a pet, or any other gift.
struct MailItemData {
    explicit MailItemData(const Record& goods);
    E_GIFT_TYPE type;
    GiftData giftData;
    std::shared_ptr<UserPetData> userPetData;
    std::shared_ptr<UserItemData> dCharItem;
};

/// The same currency counts as one gain, and so does the same stack of items, which stand last.
std::vector<MailItemData> ConvertToMailItemData(const std::vector<Record>& goods);

void OnMail(GiftData& letter); // marks it as received, and lights the mail's badge
