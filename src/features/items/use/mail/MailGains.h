#pragma once
#include "engine/net/GSObject.h"
#include "ground/data/tables/items/GiftData.h"

class UserItemData;
class UserPetData;

/// Something that the player has received by mail, for the notice: an item, a pet, or another gift.
struct MailItemData {
    explicit MailItemData(const Record& goods);
    E_GIFT_TYPE type;
    GiftData giftData;
    std::shared_ptr<UserPetData> userPetData;
    std::shared_ptr<UserItemData> dCharItem;
};

/// Combines amounts of the same currency, and stacks of the same item. Stacks come last.
std::vector<MailItemData> ConvertToMailItemData(const std::vector<Record>& goods);

void OnMail(GiftData& letter); // marks the letter as received, and shows the mail badge
