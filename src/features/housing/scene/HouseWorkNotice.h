#pragma once
#include "engine/DateTime.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <optional>

/// Tells the player outside the house that an upgrade or a growing pet there is finished. When the player leaves the
/// house, the time is saved on the device under this account's key; at that time (by the server's clock), the HUD shows
/// a notification. Created at the first join.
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
