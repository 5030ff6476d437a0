#include "features/items/use/mail/MailGains.h"

#include "ground/net/wire/RecordReader.h"
#include "user/badges/InducingObject.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"

using enum E_GIFT_TYPE;

MailItemData::MailItemData(const Record& goods) {
    const RecordReader read("a letter's gift", *goods);
    type = E_GIFT_TYPE{read.Get<uint8_t>("1")};
    switch (type) {
    case ITEM:
        if (read.Has("m")) { // there was no room for the item, so it is in the mailbox again
            giftData = GiftData(ITEM, read.Get<int>("5"), 1);
            type = MAIL;
            return;
        }
        dCharItem = std::make_shared<UserItemData>(read.Get<Record>("5"));
        if (!dCharItem->IsCostume()) dCharItem->m_nItemCount = static_cast<int16_t>(read.Get<int>("55"));
        return;
    case PET:
        userPetData = std::make_shared<UserPetData>(0, read.Get<int>("2"), read.Get<int64_t>("3"),
                                                    read.Get<uint8_t>("4"), read.Get<uint8_t>("f"));
        return;
    case HP_POTION: giftData = GiftData(type, 0, read.Get<int16_t>("5")); return;
    case FURNI_ITEM:
        if (read.Has("m")) {
            giftData = GiftData(type, read.Get<int>("8"), 1);
            type = MAIL;
            return;
        }
        giftData = GiftData(type, RecordReader("furniture", *read.Get<Record>("8")).Get<int16_t>("3"), 1);
        return;
    default: giftData = GiftData(type, 0, read.Get<int>("6"));
    }
}

std::vector<MailItemData> ConvertToMailItemData(const std::vector<Record>& goods) {
    static constexpr E_GIFT_TYPE merged[] = {GOLD,        DIA,        BLUE_DIA,    MILEAGE,   HP_POTION,
                                             BUDDY_POINT, GUILD_COIN, GUILD_POINT, MORPH_SEED};
    std::vector<MailItemData> gains, stacks;
    const auto purse = [](E_GIFT_TYPE kind) { return kind == REAL_CASH ? DIA : kind; }; // both are diamonds
    for (const Record& each : goods) {
        MailItemData gain(each);
        if (gain.dCharItem && gain.dCharItem->m_Data && gain.dCharItem->m_Data->m_nMaxCount > 1) {
            const auto same =
                std::ranges::find_if(stacks, [&](auto& stack) { return stack.dCharItem->IsSame(*gain.dCharItem); });
            if (same == stacks.end()) stacks.push_back(std::move(gain));
            else same->dCharItem->m_nItemCount += gain.dCharItem->m_nItemCount;
            continue;
        }
        const auto same =
            std::ranges::find_if(gains, [&](auto& other) { return purse(other.type) == purse(gain.type); });
        if (same != gains.end() && std::ranges::count(merged, purse(gain.type)))
            same->giftData.item_count += gain.giftData.item_count;
        else gains.push_back(std::move(gain));
    }
    gains.insert(gains.end(), stacks.begin(), stacks.end());
    return gains;
}

void OnMail(GiftData& letter) {
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    letter.isMailReceived = true;
}
