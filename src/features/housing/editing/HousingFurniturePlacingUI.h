#pragma once
#include "features/housing/editing/HousingPlacingWindow.h"

/// Lets the owner arrange the furniture. The whole layout is saved when the window closes.
class HousingFurniturePlacingUI : public HousingPlacingWindow {
public:
    void NameFields(Fields& f) override;
    void OnFrame() override;
    bool OnClickBackBtn() override;

private:
    void StartToShow() override;
    void TryCloseUI() override;
    std::vector<std::string> TabNames() const override;
    void StartLookingMode() override;
    void RefreshInventory() override;
    Nodes PlacedNodes() const override { return house->GetPlacedFurniNodeList(); }
    void OnSlotClicked(const CommonSlot::Showable& slot) override;
    void ShowPopup(FObject& node) override { popup->Show(node, Placed, PopupDistance()); }
    void FillPopup(FObject& node) override;
    HousingLayerType ChooseLayer() const override;
    void Repaint() override;
    float PopupDistance() const override { return 0.7f; }

    bool HasInvalidFurniture() const;
    bool IsFloorFull(int floor) const;
    void MoveFurniture();
    void PlaceFurniture();
    void GetFurnitureToInven(); // removes the selected piece from the house
    void ShowTime(int left);

    void RefreshFurnitureCount();
    void OpenInvenExpansionUI();

    Ref<CustomTextMesh> invenCount;
    Ref<SceneObject> remainTimeIcon;
    float time = 0; // animation time of the highlight colour
    bool nowApplying = false;
    RequestGuard expansion;
};
