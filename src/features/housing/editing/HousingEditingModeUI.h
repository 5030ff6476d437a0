#pragma once
#include "features/housing/editing/HousingPlacingWindow.h"

class UserPetData;

/// Lets the owner place pets in the house, move them, send them back, and collect their experience. Each change is sent
/// to the server immediately.
class HousingEditingModeUI : public HousingPlacingWindow {
public:
    void NameFields(Fields& f) override;

private:
    using Pet = std::shared_ptr<UserPetData>;

    void StartToShow() override;
    void TryCloseUI() override;
    std::vector<std::string> TabNames() const override;
    void StartLookingMode() override;
    void RefreshInventory() override;
    Nodes PlacedNodes() const override { return house->GetPlacedPetNodeList(); }
    void OnSlotClicked(const CommonSlot::Showable& slot) override;
    void ShowPopup(FObject& node) override;
    void FillPopup(FObject& node) override;
    HousingLayerType ChooseLayer() const override;
    void Repaint() override;
    float PopupDistance() const override { return 1.3f; }

    void StartPetPlacingMode(const Pet& pet);
    void ShowTime(int left);
    bool HasGrown(int64_t seq) const;
    void MovePet();
    void GetEXPOfPet(); // collects the selected pet's experience
    void PlacePet();
    void GetPetToInven(); // removes the selected pet from the house
    void SendBack(const Ref<FObject>& node);

    std::vector<Pet> wholePetList;
    Ref<SceneObject> expGuage, expTimeAlarm;
};
