/*
 * Collects the offers in order during the join and then decides in Finish whether the window is
 * worth showing.
 */
#include "game/events/HotPackageManager.h"

#include "ground/core/settings/UserGameSettings.h"
#include "ground/core/time/ServerTime.h"
#include "ground/core/time/Times.h"

bool HotPackageItem::IsNews() const {
    // An endless offer is news only if its first day, in local time, is later than the day stored
    // in the settings.
    return !always ||
           UserGameSettings::DateOf(Times::TranslateUTCToLocalTime(startTime)) > UserGameSettings::HotPackageDateTime();
}

TimeSpan HotPackageItem::Left() const { return CommonUtil::LongToDateTime(endTime) - ServerTime(); }

void HotPackageManager::AddHotPackageList(HotPackageItem item) {
    if (!item.always && item.Left().Ticks() <= 0) return;
    // Offers with an equal seq stay in the order in which they arrived.
    const auto after = std::ranges::upper_bound(*HotPackageList, item.seq, {}, &HotPackageItem::seq);
    HotPackageList->insert(after, std::move(item));
}

void HotPackageManager::Finish() { reserved = std::ranges::any_of(*HotPackageList, &HotPackageItem::IsNews); }

bool HotPackageManager::skipShowing() const {
    // The stored day must be today as well, so the player's choice lapses by itself on the next
    // day.
    return UserGameSettings::HotPackageNotSeenToday() &&
           UserGameSettings::HotPackageDateTime() == UserGameSettings::Today();
}

void HotPackageManager::NotSeenToday(bool value) {
    UserGameSettings::SetHotPackageNotSeenToday(value);
    UserGameSettings::SetHotPackageDateTime(UserGameSettings::Today());
    UserGameSettings::SaveSettings();
}
