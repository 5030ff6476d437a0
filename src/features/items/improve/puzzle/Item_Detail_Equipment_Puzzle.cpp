#include "features/items/improve/puzzle/Item_Detail_Equipment_Puzzle.h"

#include "features/items/improve/ItemPickList.h"
#include "features/items/improve/puzzle/CommonPopupItemEnchant.h"
#include "game/Window.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/pets/PetGradeData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "user/account/Balance.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(Item_Puzzle_MaterialUI);
COMPONENT(Item_Detail_Equipment_Puzzle);

static constexpr int ExtractText = 261499;

// List.

void Item_Puzzle_MaterialUI::NameFields(Fields& f) {
    f("itemListScrollArea", itemListScrollArea);
    f("sortDropDownMenu", sortDropDownMenu);
    f("itemListOwnCount", itemListOwnCount);
}

void Item_Puzzle_MaterialUI::OnWake() {
    sortDropDownMenu->OnChangeSelectIndex.Add(this, [this](int index) {
        const SORT_TYPE chosen{index};
        if (index < 0 || chosen > SORT_TYPE::LEVEL || std::exchange(currentListSortType, chosen) == chosen) return;
        GenerateItemSlotList();
    });
}

void Item_Puzzle_MaterialUI::Show(const Item& equipment) {
    equipmentItem = equipment;
    currentListSortType = SORT_TYPE::GET;
    sortDropDownMenu->SelectIndex(0);
    GenerateItemSlotList();
}

void Item_Puzzle_MaterialUI::RemoveItem() { ReleaseSlots(itemSlotList); }

void Item_Puzzle_MaterialUI::GenerateItemSlotList() {
    auto pieces = OwnData().CharItemInfo.GetUserItemListByType(ItemType::ITEM_PUZZLE);
    const auto rank = [this](const Item& piece) -> int {
        if (currentListSortType == SORT_TYPE::GET) return piece->m_nItemId();
        return currentListSortType == SORT_TYPE::GRADE ? piece->m_Data->m_nItemGrade : piece->m_Data->m_nLevel;
    };
    std::ranges::stable_sort(pieces, std::greater(), rank);
    const int count = std::ssize(pieces);
    RefillSlotGrid(*itemListScrollArea, itemSlotList, std::max(count, LeastItemSlots), {}, [&](int i) {
        const auto slot = TakeCommonSlot();
        if (i < count)
            slot->Init(pieces[i], CommonSlot::OnSlot(Bound(
                                      this, [this](Ref<CommonSlot> touched) { OnSelectItem(touched->m_Data_Item); })));
        else slot->Init_TempSlot();
        return slot;
    });
    itemListOwnCount->SetText(FilledText(ValueTexts::CountInBrackets, {{ReplacingValueType::COUNT, count}}));
}

void Item_Puzzle_MaterialUI::OnSelectItem(const Item& puzzleItem) {
    const auto agreed = [this, equipment = equipmentItem, puzzleItem] { onUserRequestEquip(equipment, puzzleItem); };
    OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_ITEM_ENCHANT,
        std::make_shared<CommonPopup_ItemEnchant>(puzzleItem, equipmentItem->m_Puzzle,
                                                  CommonPopup_ItemEnchant::itemType::puzzle, Bound(this, agreed)));
}

// Page.

void Item_Detail_Equipment_Puzzle::NameFields(Fields& f) {
    f("puzzleItemGO", puzzleItemGO);
    f("nonEquipGO", nonEquipGO);
    f("equipGO", equipGO);
    f("pieceText", pieceText);
    f("ExtractButton", ExtractButton);
}

void Item_Detail_Equipment_Puzzle::OnWake() { ExtractButton->Init(this, &Item_Detail_Equipment_Puzzle::AskToExtract); }

void Item_Detail_Equipment_Puzzle::Init(Item item, bool enablePuzzle) {
    data = std::move(item);
    puzzleHandlingEnabled = enablePuzzle;
    auto& changed = OwnData().CharItemInfo.OnEquipPuzzle;
    changed.RemoveOwner(this);
    changed.Add(this, [this] { SetDisplay(); });
    Refresh();
}

void Item_Detail_Equipment_Puzzle::Refresh() {
    SetDisplay();
    if (puzzleMaterialUI) puzzleMaterialUI->Object().SetActive(puzzleHandlingEnabled);
    if (!data || !puzzleHandlingEnabled) return;
    PuzzleMaterialUI()->Object().SetActive(true);
    puzzleMaterialUI->Show(data);
}

void Item_Detail_Equipment_Puzzle::SetDisplay() {
    if (!data) return;
    const ItemGameData* piece = data->m_Puzzle;
    SlotIn(puzzleItemSlot, puzzleItemGO).Init(piece);
    equipGO->SetActive(piece != nullptr);
    nonEquipGO->SetActive(!piece);
    ExtractButton->SetActive(puzzleHandlingEnabled && piece);
    pieceText->SetText(piece ? piece->m_strName + "\n" + piece->m_ItemRandOption->GetOptionString(false) : "");
}

Ref<Item_Puzzle_MaterialUI> Item_Detail_Equipment_Puzzle::PuzzleMaterialUI() {
    if (puzzleMaterialUI) return puzzleMaterialUI;
    const auto from = BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI,
                                                                                 "Item_Puzzle_MaterialUI");
    puzzleMaterialUI = Instantiate(from, &Object())->Get<Item_Puzzle_MaterialUI>();
    puzzleMaterialUI->onUserRequestEquip = [this](const Item& item, const Item& piece) { onUserReqEquip(item, piece); };
    return puzzleMaterialUI;
}

void Item_Detail_Equipment_Puzzle::AskToExtract() {
    const PetGradeData* row =
        data && data->m_Puzzle ? PetDataManager::Instance()->GetPuzzlePetGradeData(data->m_Puzzle) : nullptr;
    if (!row) return;
    const auto agreed = [this, row, asked = data] {
        if (HasEnough(PayType::DIA, row->unequip_puzzle_cash)) onUserReqExtract(asked, row);
    };
    AskWithPrice(ExtractText, row->unequip_puzzle_cash, PayType::DIA, Bound(this, agreed));
}

void Item_Detail_Equipment_Puzzle::Release() {
    ReleaseSlot(puzzleItemSlot);
    if (!puzzleMaterialUI) return;
    puzzleMaterialUI->RemoveItem();
    puzzleMaterialUI->Object().SetActive(false);
}
