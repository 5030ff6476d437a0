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

/// The pieces that fit an item's sockets, with the probabilities of the selected one.
class Item_Detail_PuzzleEnchant_ListUI : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    std::function<void(std::shared_ptr<ISlotShowableData>)> OnClickSlot;
    std::function<void(bool needWarning)> OnClickEnchantButton;

    void SetData(const std::vector<std::shared_ptr<ISlotShowableData>>& pieces);
    void ChangeSelection(const std::shared_ptr<ISlotShowableData>& slot, bool value);
    void SetSelectedPuzzle(const Item& targetItem, const Item& puzzleItem); // puzzleItem may be null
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

/// The detail panel's page for editions where the player uses up pieces to raise the levels of sockets.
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
    std::set<int> onceEnchanted; // pieces whose warning the player has accepted since the page was opened

    Ref<Item_Detail_PuzzleInfo> puzzleInfo;
    Ref<SceneObject> slotRoot, selectedPuzzlePanel;
    std::vector<Ref<CustomTextMesh>> optionTexts; // what the selected piece can add
    Ref<CommonSlot> slot;
    Ref<Item_Detail_PuzzleEnchant_ListUI> listUI;
};
