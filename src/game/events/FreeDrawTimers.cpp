/*
 * Turns the waiting times passed to the setters into moments on the device's clock, and those
 * moments back into whole seconds when a getter asks. Because a moment is stored rather than a
 * countdown, nothing has to tick. Each positive wait also queues one refresh of the badge, and
 * NoticeFreeGacha then works out the badge afresh from the getters.
 */
#include "game/events/FreeDrawTimers.h"

#include "engine/Format.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/data/tables/constants/BasisDataManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/badges/InducingObject.h"
#include "user/requests/GachaShopService.h"

COMPONENT(FreeDrawTimers);

/// Rounds up, because the server doesn't allow the draw before the last second is over.
int64_t FreeDrawTimers::SecondsUntil(DateTime ready) {
    // With 0.2 seconds left this gives 1, and at exactly 0 it gives 0. A moment that has passed
    // isn't rounded up.
    const int64_t ticks = (ready - DateTime::UtcNow()).Ticks();
    return (ticks > 0 ? ticks + TimeSpan::PerSecond - 1 : ticks) / TimeSpan::PerSecond;
}

/// Returns the time when the next free draw is ready. The badge appears at that time, even if no shop is open.
DateTime FreeDrawTimers::After(int64_t milliseconds) {
    const TimeSpan left(std::max<int64_t>(milliseconds, 0) * TimeSpan::PerMillisecond);
    // The extra 0.1 seconds make the job run after the moment has passed. Any earlier, the
    // rounding up would still give 1 and leave the badge off.
    const TimeSpan then = left + TimeSpan::FromSeconds(0.1);
    if (milliseconds > 0) GlobalDispatchTimer::Instance()->PushTimerJob([this] { NoticeFreeGacha(); }, then, this);
    return DateTime::UtcNow() + left;
}

void FreeDrawTimers::ResetNormalPet() {
    FreeNormalPetCnt = static_cast<uint8_t>(BasisType::FREE_NORMAL_PET_COUNT->GetInt());
    FreeNormalItemCnt = static_cast<uint8_t>(BasisType::FREE_NORMAL_ITEM_COUNT->GetInt());
    NoticeFreeGacha();
}

void FreeDrawTimers::ResetNormalPetTime() {
    SetFreeNormalPetLeftTime(BasisDataManager::Instance()->GetInt(BasisType::FREE_NORMAL_PET_COOLTIME));
    NoticeFreeGacha();
}

void FreeDrawTimers::NoticeFreeGacha() {
    const bool withNormalOnes = GachaShopService::GetCurrentGachaShopUIType() == UIControlType::WINDOW_GACHA_SHOP;
    // In these two editions a free item draw alone doesn't light the badge.
    const bool petsOnly = Project::ContainProjectType(ProjectType::Castor_Global, ProjectType::Halden_Japan);
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::GACHA, IsPetGachaActive() || (!petsOnly && IsItemGachaActive()) ||
                                                               (withNormalOnes && IsNormalPetGachaAvail()));
}

std::string FreeDrawTimers::HoursText(int64_t seconds) {
    // 3725 seconds become 01:02:05. The hours don't wrap at a day.
    const int64_t left = std::max<int64_t>(seconds, 0);
    return Format("{0:D2}:{1:D2}:{2:D2}", left / 3600, left / 60 % 60, left % 60);
}

std::string FreeDrawTimers::GetNormalPetLeftTime() const {
    const int64_t left = std::max<int64_t>(FreeNormalPetLeftTime(), 0);
    return Format("{0:D2}:{1:D2}", left / 60 % 60, left % 60);
}
