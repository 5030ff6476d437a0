#pragma once
#include "engine/Component.h"

#include <functional>
#include <memory>
#include <vector>

class CommonButton;
class CommonSlot;
class CustomTextMesh;
class Kit2dUIScrollableArea;
class OrvaneUIDropDownMenu;
class SceneObject;
class UserItemData;
struct PetGradeData;

/// The socket pieces in the bag, shown next to the page of an item's single socket.
class Item_Puzzle_MaterialUI : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    std::function<void(const Item& equipmentItem, const Item& puzzleItem)> onUserRequestEquip;

    void Show(const Item& equipmentItem); // resets the sort order
    void RemoveItem();
    void OnWake() override;
    void OnDestroy() override { RemoveItem(); }
    void NameFields(Fields& f) override;

private:
    enum class SORT_TYPE : int { GET, GRADE, LEVEL };
    void GenerateItemSlotList();
    void OnSelectItem(const Item& puzzleItem);

    Item equipmentItem;
    SORT_TYPE currentListSortType = SORT_TYPE::GET;
    std::vector<Ref<CommonSlot>> itemSlotList;
    Ref<Kit2dUIScrollableArea> itemListScrollArea;
    Ref<OrvaneUIDropDownMenu> sortDropDownMenu;
    Ref<CustomTextMesh> itemListOwnCount;
};

/// The detail panel's page for editions where items have one socket. It sends the player's choices to the panel's
/// window.
class Item_Detail_Equipment_Puzzle : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    std::function<void(Item, const PetGradeData*)> onUserReqExtract;
    std::function<void(Item, Item puzzle)> onUserReqEquip;

    void Init(Item item, bool enablePuzzle);
    void Refresh(); // call after a change
    void Release();
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void SetDisplay();
    void AskToExtract();
    Ref<Item_Puzzle_MaterialUI> PuzzleMaterialUI();

    Item data;
    bool puzzleHandlingEnabled = false;
    Ref<SceneObject> puzzleItemGO, nonEquipGO, equipGO;
    Ref<CustomTextMesh> pieceText;
    Ref<CommonButton> ExtractButton;
    Ref<CommonSlot> puzzleItemSlot;
    Ref<Item_Puzzle_MaterialUI> puzzleMaterialUI;
};
