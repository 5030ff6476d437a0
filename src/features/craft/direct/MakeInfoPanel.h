#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "features/craft/MakeService.h"

class CommonButton;
class CommonSlot;
class CustomTextMesh;
class MaterialSlots;
struct ItemGameData;

enum class CanCraftResult : int { Success, LevelLimit, CountLimit, NotEnoughMat, NotEnoughElly, DateOver };

/// The selected recipe: its product, and the price and materials for the chosen number.
class MakeInfoPanel : public Component {
public:
    Signal<> OnCraft;

    void SetData(const MakeInfo& info, int count); // clears the items picked for groups
    void SetActiveQuestNoticeMark(bool on) { questNoticeMark->SetActive(on); }
    CanCraftResult CanCraft(int count) const;
    CustomUtils::GatheredMats Materials() const;

    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void DescribeItem(const ItemGameData& item);
    void UpdateCraftButton();

    MakeInfo curMakeInfo{};
    int count = 1;
    Ref<CommonSlot> slot;
    Ref<SceneObject> slotRoot, questNoticeMark, needs; // needs: background of the required level and ability
    Ref<CustomTextMesh> nameText, typeText, equipLevelLimitText, abilityText, craftLevelLimitText, craftPriceText;
    Ref<MaterialSlots> materials;
    Ref<CommonButton> craftButton;
};
