#pragma once
#include "features/craft/MakeService.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CommonButton;
class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIToggleButtonGroup;
class MaterialSlots;

/// A row of the list: one recipe.
struct ItemCraftSlotData {
    MakeInfo Info;
    bool IsSelected = false;
    std::function<void(const MakeData&)> onTouch;
};

enum class E_MAKABLE_STATUS : int { POSSIBLE, LEVEL_LIMIT, MATERIAL_LIMIT, IMPOSSIBLE, COUNT_LIMIT };

class ItemCraftSlot : public Component, public IWrapContentChild<ItemCraftSlotData> {
public:
    static E_MAKABLE_STATUS CheckCraftable(const MakeInfo& info);
    void SetData(const ItemCraftSlotData& newData) override;
    void OnFrame() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void OnTouch();
    void MakableRefresh();
    std::string RemainPeriod() const;

    ItemCraftSlotData SlotData;
    Ref<SceneObject> makeItemGO, Block, Select, EndTimeIcon;
    Ref<CustomTextMesh> Name, LimitLevel, PossibleMessage, LimitCount, EndTime, blockTMesh;
    Ref<Kit2dSprite> QuestIcon; // blinks while a quest asks for this item
    Ref<CommonSlot> commonSlot;
};

/// Crafting at an NPC such as a smith, cook or tailor, with the player's materials.
class NPCItemCraftUI : public OrvaneUIWindow {
public:
    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void OnLoadMakeInfos(const std::vector<MakeInfo>& infos);
    void OnTabChanged();
    void ShowRecipes(bool fromTheTop);
    void SetTarget(const MakeData* recipe); // null clears the selection
    std::string Describe(const MakeData& recipe) const;
    void UpdateCraftButtonActivation();
    void ShowMileage();
    void OnCraftButtonClicked();
    void OnClickClose();
    void MakeItem();
    MakeInfo* Target();
    bool HasEnded() const;
    void DropEnded();
    bool IsLocked() const { return !guard.IsOpen(); }

    std::vector<MakeInfo> makeInfos;
    std::vector<int> tabs;
    int preIndex = 0;
    const MakeData* targetItem = nullptr;
    RequestGuard guard;
    IWrapContentHelper<ItemCraftSlot, ItemCraftSlotData> list;

    Ref<Kit2dUIToggleButtonGroup> tabMenu;
    Ref<WrapContent> slotWrapContent;
    Ref<SceneObject> targetItemSlotGO, targetInfo, mileageInfo, textMsg;
    Ref<CommonSlot> targetItemSlot;
    Ref<CustomTextMesh> targetItemName, targetItemDescripts, craftElly, craftMileage;
    Ref<MaterialSlots> materials;
    Ref<CommonButton> craftButton;
};
