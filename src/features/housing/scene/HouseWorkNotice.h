#pragma once
#include "engine/DateTime.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <optional>

/// Tells a player outside the house that an upgrade or a growing pet there is finished. While the player is in the
/// house, the time at which it will be finished is kept on the device, under this account's key. When the server's
/// clock reaches that time, the HUD shows a notification. Created at the first join.
class HouseWorkNotice : public SingletonGameObject<HouseWorkNotice> {
public:
    static std::string UpgradeDateKey();
    void SetNotRequiredDate(DateTime time) { notificationRequiredDate = time; }
    void ResetNotRequiredDate() { notificationRequiredDate = std::nullopt; }

    void OnFrame() override;

private:
    PerAccount<std::optional<DateTime>> notificationRequiredDate;
    PerAccount<bool> wasDateRead = false;
};
