/*
 * Sends requests to equip, unequip or destroy an item or to enlarge the bag, and applies the
 * answers to the player's local data. Each method gives guard.Ask a function for the answer's
 * record and passes on the caller's own callback. Local data changes only in that function, so the
 * bag stays as it was until the server has replied. The item is captured as a shared pointer,
 * which keeps it alive until then.
 */
#include "features/items/bag/ItemServices.h"

#include "engine/Clock.h"
#include "game/character/player/UIInputManager.h"
#include "game/party/PartyMsgBar.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Gains.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/character/WholeGold.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/PetWeaponHelperExtensions.h"
#include "user/pets/UserPetData.h"
#include "user/services/PushNotificationManager.h"

using Item = std::shared_ptr<UserItemData>;

static constexpr int PetUnsuitedText = 262499;

/// Warns about equipped pets that are weaker with this weapon.
static void WarnOfPets(const ItemGameData& weapon) {
    if (Lessons::isPlayingTutorial()) return; // the tutorial told the player to do this
    for (const auto& pet : AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList()) {
        if (!pet || !pet->m_PetData()) continue;
        if (PetWeaponHelperExtensions::ContainWeaponType(*pet->m_PetData(), weapon.m_eWeaponType)) continue;
        // The first unsuited pet ends the search, so several of them cause just one message.
        return PartyMsgBar::Show(3, PetUnsuitedText);
    }
}

static bool IsOwnAnswer(const RecordReader& reply) {
    // The answer counts only if "0" isn't zero and "1" is the player's own character.
    return reply.Get<uint8_t>("0") != 0 && IsOwnCharacter(reply.Get<int>("1"));
}

bool ItemEquipmentService::EquipItemReq(RequestGuard& guard, Item item, Answered answered) {
    const auto worn = [item](const Record& record) {
        const RecordReader reply("putting on", *record);
        if (item->m_Data && item->m_Data->IsWeapon()) WarnOfPets(*item->m_Data);
        // The id in "2" only has to exist in the item tables; the item equipped is the one from
        // the request.
        if (!IsOwnAnswer(reply) || !ItemDataManager::Instance()->GetItemData(reply.Get<int>("2"))) return;
        OwnData().CharItemInfo.EquipItem(item);
        UIInputManager::Instance()->SetPetIconEffect();
    };
    return guard.Ask(Protocol::REQUEST_EQUIP_ITEM, Keys({{"1", item->m_nNo}}), worn, std::move(answered));
}

bool ItemEquipmentService::UnequipItemReq(RequestGuard& guard, Item item, Answered answered) {
    const auto takenOff = [item](const Record& record) {
        if (!IsOwnAnswer({"taking off", *record})) return;
        OwnData().CharItemInfo.UnEquipItem(item);
        UIInputManager::Instance()->SetPetIconEffect();
    };
    return guard.Ask(Protocol::REQUEST_UNEQUIP_ITEM, Keys({{"1", item->m_nNo}}), takenOff, std::move(answered));
}

bool ItemInventoryService::ExpandInventory(RequestGuard& guard, int price, Answered answered) {
    const auto expanded = [](const Record& record) {
        using enum PushNotificationManager::PushNotificationType;
        const RecordReader reply("the bag's expansion", *record);
        UserCharacterData& own = OwnData();
        reply("1", own.inven_count)("2", own.inven_remain_milli);
        // The remaining time is a duration, so it needs the moment of its arrival to be counted
        // down from.
        own.inven_remain_milli_rcv_time = Clock::RealTime();
        // The reply may omit the gold. If present, it is the new total and not a difference.
        if (reply.Has("3")) SetWholeGold(reply.Get<int>("3"));
        // Once no time is left there is nothing to announce, so a pending alarm is cancelled;
        // otherwise it is set for the time that remains.
        if (own.inven_remain_milli <= 0) PushNotificationManager::Cancel(ITEM_INVENTORY_EXPAND);
        else PushNotificationManager::SendPushAlarm(ITEM_INVENTORY_EXPAND, own.inven_remain_milli);
    };
    return guard.Ask(Protocol::INVEN_EXPAND, Keys({{"1", price}}), expanded, std::move(answered));
}

bool ItemDestroyService::DestroyItem(RequestGuard& guard, Item item, Answered answered) {
    // This request takes a list of item numbers, so the single number is wrapped in a vector.
    return guard.Ask(Protocol::REQUEST_DESTROY_ITEM, Keys({{"1", std::vector<int64_t>{item->m_nNo}}}),
                     [item](const Record&) { OwnData().CharItemInfo.RemoveUserItemData(item); }, std::move(answered));
}
