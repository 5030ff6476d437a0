/*
 * Sends the pet window's requests and applies successful replies to the account. Each request
 * passes the guard a record with numbered keys and two callbacks: one that changes the account's
 * data, and the caller's `answered`. After equipping, unequipping or destroying a pet, FollowPets
 * brings the hero's stats and skill buttons in line. The price of a new slot is worked out from
 * the waiting time in the last reply and the time passed since then.
 */
#include "features/pet/window/PetServices.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "game/Window.h"
#include "game/autoplay/PlayerAutoSettings.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/UIInputManager.h"
#include "game/party/PartyMsgBar.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/net/Protocol.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/account/Balance.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/PetWeaponHelperExtensions.h"
#include "user/pets/UserPetData.h"
#include "user/services/PushNotificationManager.h"

using ServedPet = PetServices::Pet;

static constexpr int WeaponUnsuitedText = 262500;

static AccountPetInfo& ServedPets() { return AccountDataManager::Instance()->AccountPet(); }

static void WarnOfWeapon(const ServedPet& pet) {
    if (Lessons::isPlayingTutorial()) return; // the tutorial told the player to do this
    const auto weapon = OwnData().CharItemInfo.GetEquippedItem(ITEM_POS::WEAPON);
    if (!weapon || !weapon->m_Data || !pet->m_PetData()) return;
    // Just a hint: it is shown after the pet has been equipped and doesn't undo that.
    if (!PetWeaponHelperExtensions::ContainWeaponType(*pet->m_PetData(), weapon->m_Data->m_eWeaponType))
        PartyMsgBar::Show(3, WeaponUnsuitedText);
}

static void TakeOff(const ServedPet& pet) {
    // Read before the pet is taken off, since they describe the slot it is leaving. Pet slots
    // count from 1 and autoplay slots from 0, so slot 3 becomes 2.
    const int cid = pet->m_nEquipCid, slot = pet->m_nEquipIndex - 1;
    // If the account doesn't take the pet off, the autoplay settings stay as they are.
    if (!ServedPets().UnEpuipUserPet(pet)) return;
    if (IsOwnCharacter(cid) && !Lessons::isPrologTutorial()) PlayerAutoSettings::Instance()->FollowSlot(slot, false);
}

void PetServices::FollowPets() {
    CharacterManager::Instance()->UpdatePetStat();
    UIInputManager::Instance()->ResetSkillButton();
}

bool PetServices::EquipPet(RequestGuard& guard, int position, const ServedPet& pet, int cid, const ServedPet& occupant,
                           Answered answered) {
    const auto index = static_cast<uint8_t>(position);
    const Record payload = Keys({{"1", pet->m_nSeq}, {"2", index}, {"3", cid}});
    // Key 4 is sent only if the slot already holds a pet.
    if (occupant) payload->PutLong("4", occupant->m_nSeq);
    // Captures by value, so the pet and the numbers remain valid until the reply arrives, even if
    // the window has dropped them.
    const auto equipped = [=](const Record&) {
        if (IsOwnCharacter(cid)) WarnOfWeapon(pet);
        ServedPets().GetEquipPetListByCID(cid); // creates the list if this is the hero's first pet
        ServedPets().EquipUserPet(index, pet, cid);
        if (IsOwnCharacter(cid)) PlayerAutoSettings::Instance()->FollowSlot(index - 1, true);
        FollowPets();
    };
    return guard.Ask(Protocol::REQUEST_EQUIP_PET, payload, equipped, std::move(answered));
}

bool PetServices::UnequipPet(RequestGuard& guard, const ServedPet& pet, Answered answered) {
    const auto takenOff = [pet](const Record& reply) {
        // A 0 in the reply means that the pet stays equipped in the account. FollowPets runs in
        // both cases.
        if (RecordReader("taking a pet off", *reply).Get<uint8_t>("0") != 0) TakeOff(pet);
        FollowPets();
    };
    return guard.Ask(Protocol::REQUEST_UNEQUIP_PET, Keys({{"1", pet->m_nSeq}, {"2", pet->m_nEquipIndex}}), takenOff,
                     std::move(answered));
}

bool PetServices::DestroyPet(RequestGuard& guard, const ServedPet& pet, int cid, Answered answered) {
    const auto destroyed = [=](const Record&) {
        // Must precede DeletePet, because TakeOff needs the pet's hero and slot to switch off the
        // matching autoplay slot.
        if (pet->IsEquipped() && IsOwnCharacter(cid)) TakeOff(pet);
        ServedPets().DeletePet(pet, true);
        FollowPets();
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_PET_DELETE);
    };
    return guard.Ask(Protocol::REQUEST_PET_DESTROY, Keys({{"1", std::vector<int64_t>{pet->m_nSeq}}}), destroyed,
                     std::move(answered));
}

// Buying more slots.

float PetServices::SecondsToFreeExpansion() {
    // The account keeps the wait as it was when received, so the time since then is subtracted.
    // 600000 ms received 100 seconds ago leave 500 seconds; once the wait is over, the result goes
    // negative.
    const AccountDataManager& account = *AccountDataManager::Instance();
    return static_cast<float>(account.pet_inven_remain_milli) * 0.001f -
           (Clock::RealTime() - account.pet_inven_remain_milli_rcv_time);
}

int PetServices::ExpansionPrice() {
    const float left = SecondsToFreeExpansion() * 1000;
    const int unit = BasisType::PET_INVEN_EXPAND_MILLISEC->GetInt();
    // Covers a free slot and also keeps a unit of 0 from becoming a divisor.
    if (left <= 0 || unit <= 0) return 0;
    // A started unit is charged in full: with 500000 ms left, a unit of 60000 ms and 2 diamonds
    // per unit, 8.33 rounds up to 9 and the price is 18.
    return ToInt(std::ceil(left / static_cast<float>(unit))) * BasisType::PET_INVEN_EXPAND_DIA->GetInt();
}

bool PetServices::ExpandInventory(RequestGuard& guard, int price, Answered answered) {
    const auto expanded = [](const Record& record) {
        using enum PushNotificationManager::PushNotificationType;
        const RecordReader reply("the pets' expansion", *record);
        AccountDataManager& account = *AccountDataManager::Instance();
        reply("1", account.pet_inven_count)("2", account.pet_inven_remain_milli);
        // Must be renewed together with the wait. With the old time, SecondsToFreeExpansion would
        // subtract too much and the slot would seem free too early.
        account.pet_inven_remain_milli_rcv_time = Clock::RealTime();
        // Deducts the amount from the reply, not the price that was sent.
        DeductPrice(PayType::DIA, reply.Get<int>("4"));
        const int64_t wait = account.pet_inven_remain_milli;
        // Without a new wait, an alarm set earlier must not go off any more, so it is cancelled.
        if (wait > 0) PushNotificationManager::SendPushAlarm(PET_INVENTORY_EXPAND, wait);
        else PushNotificationManager::Cancel(PET_INVENTORY_EXPAND);
    };
    return guard.Ask(Protocol::PET_INVEN_EXPAND, Keys({{"1", price}}), expanded, std::move(answered));
}
