#pragma once
#include "features/housing/editing/HousingEditingWindow.h"

/// The owner picks furniture to upgrade it, or to finish its upgrade.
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
