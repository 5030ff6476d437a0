/*
 * Sends the requests that make a pet grow and, when one succeeds, brings the local account into
 * line with it. Each success handler counts the deed, settles the gold, changes the pets and calls
 * PetServices::FollowPets last, when the account is already up to date. The payloads name pets by
 * serial number. The handlers run later and therefore hold their own copies of what they need, so
 * the caller may clear its list of materials meanwhile.
 */
#include "features/pet/growth/PetGrowthServices.h"

#include "features/pet/window/PetServices.h"
#include "game/Window.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/EventManager.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/net/Protocol.h"
#include "user/account/Balance.h"
#include "user/account/Gains.h"
#include "user/character/WholeGold.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/saved/SaveDataManager.h"

using Enchant = AchieveDataManager::EnchantType;

static AccountPetInfo& OwnedPets() { return AccountDataManager::Instance()->AccountPet(); }

static std::vector<int64_t> SerialsOf(const PetGrowthServices::Pets& pets) {
    std::vector<int64_t> serials;
    for (const auto& pet : pets) serials.push_back(pet->m_nSeq);
    return serials;
}

// One successful request counts once, however many materials it used.
static void Count(Enchant deed, const AchieveContentType* goal) {
    AchieveDataManager::Instance()->PetEnchantCheck(deed);
    EventManager::Instance()->CheckGoalEventCount(goal, 1);
}

static void PayGold(int price) { DeductPrice(PayType::ELLY, price); }

bool PetGrowthServices::LevelUp(RequestGuard& guard, const Pet& pet, const Pets& materials, int price,
                                Answered answered) {
    const auto grown = [=](const Record& reply) {
        const int gained = RecordReader("a pet's levels", *reply).Get<int>("1");
        Count(Enchant::LevelUp, AchieveContentType::EVENT_PET_ENCHANT);
        PayGold(price);
        OwnedPets().LevelUpPet(pet, materials, gained);
        PetServices::FollowPets();
    };
    const Record payload = Keys({{"1", pet->m_nSeq}, {"2", SerialsOf(materials)}, {"3", price}});
    return guard.Ask(Protocol::REQUEST_PET_LEVEL_UP, payload, grown, std::move(answered));
}

bool PetGrowthServices::ImproveSkill(RequestGuard& guard, const Pet& pet, const Pets& materials, int price,
                                     Answered answered) {
    const auto improved = [=](const Record& record) {
        const RecordReader reply("a pet's skill", *record);
        const int skill = reply.Get<int>("2"), exp = reply.Get<int>("3");
        Count(Enchant::Upgrade, AchieveContentType::EVENT_PET_SKILL_ENCHANT);
        PayGold(price);
        // UpgradePet takes the experience before the skill, the reverse of how they are read
        // above. Both are narrowed to 16 bits.
        OwnedPets().UpgradePet(pet, materials, static_cast<int16_t>(exp), static_cast<int16_t>(skill));
        PetServices::FollowPets();
    };
    const Record payload = Keys({{"1", pet->m_nSeq}, {"2", SerialsOf(materials)}, {"3", price}});
    return guard.Ask(Protocol::REQUEST_PET_UPGRADE, payload, improved, std::move(answered));
}

bool PetGrowthServices::Transcend(RequestGuard& guard, const Pet& pet, const Pet& material, int price,
                                  Answered answered) {
    // The content of the reply isn't read, because the pet's own object is raised in place. Unlike
    // the other requests, this one sends no price; the amount is only deducted here.
    const auto transcended = [=](const Record&) {
        Count(Enchant::SuperLevelUp, AchieveContentType::EVENT_PET_SUPER);
        PayGold(price);
        pet->UpgradePet();
        // Must follow UpgradePet, so that the book gets the level the pet has after it.
        SaveDataManager::Instance()->AddPetBookDic(pet->m_nId, pet->m_nLevel());
        OwnedPets().DeletePet(material, true);
        PetServices::FollowPets();
    };
    return guard.Ask(Protocol::REQUEST_PET_SUPER_UPGRADE, Keys({{"1", pet->m_nSeq}, {"2", material->m_nSeq}}),
                     transcended, std::move(answered));
}

bool PetGrowthServices::Evolve(RequestGuard& guard, const Pet& pet, const Pets& materials, int price,
                               Answered answered) {
    const auto evolved = [=](const Record& record) {
        const RecordReader reply("a pet's evolution", *record);
        const int kind = reply.Get<int16_t>("1"), gold = reply.Get<int>("4");
        Count(Enchant::Evolution, AchieveContentType::EVENT_PET_EVOL);
        // The reply carries the whole balance, which replaces the local one, so the price must not
        // be deducted as well.
        SetWholeGold(gold);
        // EvolvePet returns the object that replaces the old pet. If it is null, only the book
        // entry is skipped.
        if (const Pet next = OwnedPets().EvolvePet(pet, materials, kind))
            SaveDataManager::Instance()->AddPetBookDic(next->m_nId, next->m_nLevel());
        PetServices::FollowPets();
    };
    const Record payload = Keys({{"1", pet->m_nSeq}, {"2", SerialsOf(materials)}, {"3", price}});
    return guard.Ask(Protocol::REQUEST_PET_EVOLVE, payload, evolved, std::move(answered));
}
