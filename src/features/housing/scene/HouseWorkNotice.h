#pragma once
#include "engine/DateTime.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"

#include <optional>

/// Tells the player, away from home, that work there is done. He leaves the house with work under way: once that is
/// done, by the server's clock, the HUD tells of it. The device keeps the date under this account's key. Each join sees
/// to it that it watches.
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
