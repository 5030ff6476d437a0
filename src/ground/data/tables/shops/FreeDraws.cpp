/*
 * Tracks the free draws of the gacha shops and tells the player when one is ready. A remaining
 * time is stored as a UTC moment, so it keeps counting down without updates, and a coroutine waits
 * for that moment. Counters and cooldown restart from the game's constants, and both resets then
 * refresh the hint on the gacha shortcut.
 */
#include "engine/Format.h"
#include "features/gacha/GachaShopService.h"
#include "game/hud/InducingObject.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/BasisDataManager.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

int64_t CashShopDataManager::SecondsUntil(DateTime ready) {
    // Fractions are cut off: 1.9 seconds give 1. A moment more than a second ago gives a negative
    // number.
    return (ready - DateTime::UtcNow()).Ticks() / TimeSpan::PerSecond;
}

DateTime CashShopDataManager::After(int64_t milliseconds) {
    return DateTime::UtcNow() + TimeSpan(std::max<int64_t>(milliseconds, 0) * TimeSpan::PerMillisecond);
}

void CashShopDataManager::SetFreeNormalPetLeftTime(int64_t left) {
    // Set the date before starting the coroutine, which reads the remaining time to decide how
    // long to wait.
    freeNormalPetLeftTimeDate = After(left);
    CoroutineManager::Instance()->AddCoroutine(this, AlertNormalPet());
}

Routine CashShopDataManager::AlertNormalPet() {
    const int64_t left = FreeNormalPetLeftTime();
    // The extra second makes up for a cut-off fraction: 1.9 seconds counted as 1 still wait 2.
    // With nothing left, the alert comes without a wait.
    if (left > 0) co_yield CoroutineManager::Wait(static_cast<float>(left + 1));
    OnAvailNormalPetGacha();
}

void CashShopDataManager::ResetNormalPet() {
    // The counts are narrowed to a byte, so the constants must stay within 0 to 255.
    FreeNormalPetCnt = static_cast<uint8_t>(BasisType::FREE_NORMAL_PET_COUNT->GetInt());
    FreeNormalItemCnt = static_cast<uint8_t>(BasisType::FREE_NORMAL_ITEM_COUNT->GetInt());
    NoticeFreeGacha();
}

void CashShopDataManager::ResetNormalPetTime() {
    // The constant is passed on unchanged, so it must be in milliseconds.
    SetFreeNormalPetLeftTime(BasisDataManager::Instance()->GetInt(BasisType::FREE_NORMAL_PET_COOLTIME));
    NoticeFreeGacha();
}

void CashShopDataManager::NoticeFreeGacha() {
    const bool withNormalOnes = GachaShopService::GetCurrentGachaShopUIType() == UIControlType::WINDOW_GACHA_SHOP;
    const bool petsOnly = Project::ContainProjectType(ProjectType::Castor_Global, ProjectType::Halden_Japan);
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::GACHA,
                             IsPetGachaActive() || (!petsOnly && IsItemGachaActive()) ||
                                 (withNormalOnes && IsNormalPetGachaAvail()));
}

std::string CashShopDataManager::HoursText(int64_t seconds) {
    // Hours aren't wrapped into days: 3725 seconds give 01:02:05 and 90000 give 25:00:00.
    const int64_t left = std::max<int64_t>(seconds, 0);
    return Format("{0:D2}:{1:D2}:{2:D2}", left / 3600, left / 60 % 60, left % 60);
}

std::string CashShopDataManager::GetNormalPetLeftTime() const {
    const int64_t left = std::max<int64_t>(FreeNormalPetLeftTime(), 0);
    // Hours are left out, so the text only suits countdowns below one hour.
    return Format("{0:D2}:{1:D2}", left / 60 % 60, left % 60);
}
