#include "features/detail/CommonDetail.h"
#include "features/items/bag/Item_InventoryUI.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "features/items/bag/Item_Inventory_MainUI.h"
#include "features/looks/CostumeBookInvenSlot.h"
#include "features/looks/CostumeCatalogue.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/account/AccountDataManager.h"
#include "user/account/CostumeBookService.h"
#include "user/character/CostumePart.h"
#include "user/records/CostumeData.h"

namespace {

/// A look that the account has registered, shown as the first item with that look.
struct LookSlot : CostumeBookInvenSlot {
    LookSlot(const ItemGameData& item, const CostumeData& look) : CostumeBookInvenSlot(&item, false), look(look) {}
    bool ShowDeco_Equiped() const override {
        return CostumeService::IsEquipedBookCostume(look.appearId, ItemBaseType{look.itemType});
    }
    CostumeData look;
};

std::vector<std::shared_ptr<ISlotShowableData>> SlotsOf(const ICostumeBookRepository::Costumes& looks) {
    std::vector<std::shared_ptr<ISlotShowableData>> slots;
    const CostumeCatalogue catalogue;
    for (const auto& [key, look] : looks)
        if (const auto& items = catalogue.GetItemByAppearId(look.appearId, ItemBaseType{look.itemType}); !items.empty())
            slots.push_back(std::make_shared<LookSlot>(*items[0], look));
    return slots;
}

} // namespace

Routine Item_InventoryUI::RequestCostumeBookList() {
    const int request = ++costumeBookRequest;
    const auto looks = AccountDataManager::Instance()->GetRegisteredCostumeList();
    co_yield looks;
    if (request != costumeBookRequest) co_return; // the player has changed the tab
    if (looks.IsSuccess()) {
        OpenCostumeBookTab(SlotsOf(looks.Response()));
    } else {
        listUI->SelectTab(listUI->CurTabType);
        RefreshUI();
    }
}

void Item_InventoryUI::OpenCostumeBookTab(const std::vector<std::shared_ptr<ISlotShowableData>>& looks) {
    InitList(false);
    listUI->SelectTab(TabType::COSTUME_BOOK);
    listUI->ShowList(looks, false);
    TurnOnDetailView(false);
}

void Item_InventoryUI::SelectLook(const std::shared_ptr<ISlotShowableData>& slot) {
    if (DoubleTap::IsSecondHalf()) return;
    const auto before = std::exchange(selectedLook, nullptr);
    if (before) listUI->SelectSlot(before, false);
    const auto look = std::dynamic_pointer_cast<LookSlot>(slot);
    if (!look || before == slot) return TurnOnDetailView(false);
    selectedLook = slot;
    listUI->SelectSlot(slot, true);
    OpenSkinPreview(look->ItemData, look->look.color);
}

int16_t Item_InventoryUI::RegisteredColor(const ItemGameData& look) {
    const auto looks = AccountDataManager::Instance()->GetRegisteredCostumeList();
    const auto found = looks.Response().find(CostumeBookService::AppearKey(look.m_nItemAppear, look.m_nItemType));
    return found == looks.Response().end() ? 0 : found->second.color;
}

void Item_InventoryUI::OpenSkinPreview(const ItemGameData* costume, int16_t color) {
    const auto panel = CommonDetail::Instance();
    CostumePreviewSetting preview;
    preview.EquipItem = costume;
    preview.Color = color;
    preview.OnClick = [panel](E_COSTUME_CHANGE_ORDER order, int16_t appearId, uint8_t itemType) {
        if (order == E_COSTUME_CHANGE_ORDER::Equip) panel->EquipSkinEventHandler(appearId, itemType);
        else panel->UnequipSkinEventHandler(appearId, itemType);
    };
    const auto ended = [this](const CommonDetailEvent& event) {
        if (event.eventType == CommonDetailEvent::UserCustom) return;
        if (const auto look = std::exchange(selectedLook, nullptr)) listUI->SelectSlot(look, false);
        listUI->Refresh();
        TurnOnDetailView(false);
    };
    panel->Show(costume, {}, Bound(this, ended), preview);
    mainUI->Hide();
}
