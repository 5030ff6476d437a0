#pragma once
#include "features/housing/editing/HousingEditingWindow.h"

/// Lets the owner select furniture to upgrade it or to complete its upgrade.
class HousingFurnitureEditUI : public HousingEditingWindow {
public:
    void NameFields(Fields& f) override;

private:
    enum class FurniState : int { NotUpgrading, Upgrading, Upgraded };

    void StartToShow() override;
    void ShowPopup(FObject& node) override;
    void FillPopup(FObject& node) override;
    void SetTime(int left);

    void StartFurnitureUpgrade();
    void FinishEarlyFurnitureUpgrade();
    void FinishFurnitureUpgrade();
};
