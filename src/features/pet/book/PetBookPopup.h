#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

#include <map>

class CommonSlot;
class CustomTextMesh;
class Kit2dUIScrollableArea;
class Kit2dUIToggleButtonGroup;
struct PetGameData;

/// The pet book: all pets at their lowest grade, by element and tier. Pets that the account has never had are dimmed.
class PetBookPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnWake() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void CollectPets();
    void SetDisplay();

    std::map<std::pair<int, int>, std::vector<const PetGameData*>> pets; // by element and tier
    std::vector<Ref<CommonSlot>> slots;
    Ref<Kit2dUIScrollableArea> scrollableArea;
    Ref<CustomTextMesh> petCountTMesh, emptyText;
    Ref<Kit2dUIToggleButtonGroup> typeMenuToggleButtonGroup, gradeMenuToggleButtonGroup;
};
