#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dUIScrollableArea;
class UserItemData;

/// The pet weapons in the hero's bag, best first, with the selected one next to them.
class PetItemListUI : public OrvaneUIPopup {
public:
    using Weapon = std::shared_ptr<UserItemData>;
    std::function<void(const Weapon&)> onUserSelectItem; // called when the player wants to equip the weapon

    void SetScreen(const OpenRequest& data) override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void Choose(Ref<CommonSlot> slot);
    void HideDesc();
    void OnClickEquipButton();

    static constexpr int defaultSlotCount = 20;
    Weapon chosen;
    std::vector<Ref<CommonSlot>> nowShowingList, descPanelSlot;
    Ref<Kit2dUIScrollableArea> scroll;
    Ref<SceneObject> descPanel, descPanelSlotPos;
    Ref<CustomTextMesh> nameText, damageText, optionText;
};
