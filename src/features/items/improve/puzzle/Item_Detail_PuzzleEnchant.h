#pragma once
#include "engine/Component.h"

#include <functional>
#include <memory>
#include <set>
#include <vector>

class CheckBox;
class CommonButton;
class CommonSlot;
class CustomTextMesh;
class ISlotShowableData;
class Item_Detail_PuzzleInfo;
class SceneObject;
class SlotListUI;
class UserItemData;
class UserItemSlot;

/// The pieces that fit an item's sockets, with the chosen one's chances.
class Item_Detail_PuzzleEnchant_ListUI : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    std::function<void(std::shared_ptr<ISlotShowableData>)> OnClickSlot;
    std::function<void(bool needWarning)> OnClickEnchantButton;

    void SetData(const std::vector<std::shared_ptr<ISlotShowableData>>& pieces);
    void ChangeSelection(const std::shared_ptr<ISlotShowableData>& slot, bool value);
    void SetSelectedPuzzle(const Item& targetItem, const Item& puzzleItem); // which may be absent
    bool DisableAnimation() const;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    Ref<SlotListUI> slotList;
    Ref<CommonButton> enchantButton;
    Ref<SceneObject> enchantInfoPanelRoot;
    std::vector<Ref<CustomTextMesh>> optionTexts, probabilityTexts;
    Ref<CustomTextMesh> totalProbText;
    Ref<CheckBox> disableAnimationCheckBox;
    bool needWarning = false;
};

/// The detail panel's page of sockets that grow: the player uses up pieces on them.
class Item_Detail_PuzzleEnchant : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    void Init(Item userItem, bool puzzleEnchantEnabled);
    void Release();
    void NameFields(Fields& f) override;

private:
    void Refresh(int64_t selectedPuzzleItemNo);
    bool IsCandidate(const UserItemData& piece) const;
    void Select(std::shared_ptr<UserItemSlot> slot);
    void ShowSelected();
    void Enchant(bool needWarning);
    void DoPuzzleEnchant(const Item& puzzleItem);
    Ref<Item_Detail_PuzzleEnchant_ListUI> ListUI();

    Item curUserItem;
    std::shared_ptr<UserItemSlot> curSelected;
    std::set<int> onceEnchanted; // pieces whose warning was accepted, during this showing

    Ref<Item_Detail_PuzzleInfo> puzzleInfo;
    Ref<SceneObject> slotRoot, selectedPuzzlePanel;
    std::vector<Ref<CustomTextMesh>> optionTexts; // what the chosen piece can bring
    Ref<CommonSlot> slot;
    Ref<Item_Detail_PuzzleEnchant_ListUI> listUI;
};
