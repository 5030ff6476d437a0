/*
 * Keeps a set of marked pieces and, apart from it, one piece whose details are shown; either can
 * be sold. Tapping a slot changes both through OnSlotSelected, while ShowSelection derives the
 * total and the sell button from the marks. ShowList rebuilds the slots for the current tab, so
 * marks live in selectedFurnitures and not in the slots. A successful sale ends in DeselectAll,
 * which resets the marks and details and draws the list again.
 */
#include "features/housing/windows/HousingFurnitureSellingUI.h"

#include "features/housing/scene/GameScene_House.h"
#include "features/housing/scene/HouseCommands.h"
#include "features/housing/windows/HousingSlots.h"
#include "game/Window.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/house/FurnitureInvenData.h"
#include "user/slots/BasicFurniture.h"
#include "user/slots/lists/SlotListUI.h"

COMPONENT(HousingFurnitureSellingUI);

using UsingType = FurnitureInvenData::UsingType;

static constexpr int NotForSaleText = 240092, SellText = 262694;
static constexpr eFurnitureLayer SellingTabs[] = {eFurnitureLayer::Wall, eFurnitureLayer::Ceiling,
                                                  eFurnitureLayer::Curtain, eFurnitureLayer::Floor,
                                                  eFurnitureLayer::Rug}; // starting with tab 1

void HousingFurnitureSellingUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("listShower", listShower);
    f("totalPrice", totalPrice);
    f("sellWholeButton", sellWholeButton);
    f("descRoot", descRoot);
    f("slotPos", slotPos);
    f("itemName", itemName);
    f("furnitureType", furnitureType);
    f("decoPoint", decoPoint);
    f("desc", desc);
    f("price", price);
    f.Action("Reset", &HousingFurnitureSellingUI::DeselectAll);
    f.Action("SellWhole", &HousingFurnitureSellingUI::SellWhole);
    f.Action("SellShown", &HousingFurnitureSellingUI::SellShown);
    f.Action("HideDescription", &HousingFurnitureSellingUI::HideDescription);
}

void HousingFurnitureSellingUI::OnWake() {
    commonSlot = SlotAt(slotPos);
    std::vector<std::string> tabs;
    // Tab 0 shows every layer and the other five follow SellingTabs, so names and layers must keep
    // the same order.
    for (const int text : {261032, 262186, 262182, 262183, 262184, 262185}) tabs.push_back(cText::GetText(text));
    listShower->SetActiveCloseButton(false);
    listShower->SetTabViews(tabs);
    listShower->onChangeTab = [this](int index) {
        tab = index;
        listShower->SetTab(tab);
        ShowList();
    };
    listShower->onClickSlot = [this](const CommonSlot::Showable& slot) { OnSlotSelected(slot); };
    // This already calls ShowList, which does nothing until the inventory has been received; the
    // callback below fills the list after that.
    DeselectAll();
    if (const auto house = GameScene_House::Shown())
        house->GetHousingInven(Bound(this, [this](FurnitureInven&) { ShowList(); }));
}

// List.

void HousingFurnitureSellingUI::ShowList() {
    if (!OwnHouse().IsInvenDataListReceived()) return;
    const auto room = static_cast<size_t>(OwnHouse().InvenCount());
    std::vector<CommonSlot::Showable> slots;
    for (const Piece& piece : *OwnHouse().furnitureInvenDataList) {
        // The limit counts pieces that passed the tab filter, because skipped ones never reach
        // slots.
        if (slots.size() == room) break;
        // Tab 0 has no entry in SellingTabs, hence the shift by one: tab 3 reads index 2, Curtain.
        if (tab > 0 && eFurnitureLayer{piece->furniData->furni_layer} != SellingTabs[tab - 1]) continue;
        slots.push_back(std::make_shared<BasicFurniture>(piece, true, true));
        // The slots are new objects on each call, so the mark is restored by looking for the same
        // shared piece. Pieces marked under another tab stay marked and are sold by SellWhole too.
        slots.back()->IsSelected = std::ranges::count(selectedFurnitures, piece) > 0;
    }
    listShower->SetShowingSlots(slots, static_cast<int>(room));
}

void HousingFurnitureSellingUI::OnSlotSelected(const CommonSlot::Showable& slot) {
    const auto furniture = std::dynamic_pointer_cast<BasicFurniture>(slot);
    // The second tap of a double tap would otherwise undo the mark set by the first.
    if (!furniture || DoubleTap::IsSecondHalf()) return;
    const Piece piece = furniture->invenData;
    if (piece->usingType != UsingType::None) return OrvaneUIManager::YesPopup(NotForSaleText);
    // Erasing reports how many entries it removed: 0 means the piece wasn't marked and gets marked
    // now, 1 means it has just been unmarked.
    const bool selects = std::erase(selectedFurnitures, piece) == 0;
    if (selects) selectedFurnitures.push_back(piece);
    slot->IsSelected = selects;
    listShower->ChangeSelection(slot, selects);
    // Marking A and then B shows B. Unmarking A leaves B's details open, while tapping B again
    // hides them.
    if (piece == nowShowingData) HideDescription();
    else if (selects) ShowDescription(piece);
    ShowSelection();
}

void HousingFurnitureSellingUI::ShowSelection() {
    int total = 0;
    for (const Piece& piece : selectedFurnitures) total += piece->furniData->sell_gold;
    totalPrice->SetText(Format("{0:n0}", total));
    sellWholeButton->SetText(
        FilledText(SellText, {{ReplacingValueType::COUNT, static_cast<int>(selectedFurnitures.size())}}));
    sellWholeButton->SetBlock(selectedFurnitures.empty());
}

void HousingFurnitureSellingUI::DeselectAll() {
    selectedFurnitures.clear();
    HideDescription();
    ShowSelection();
    ShowList();
}

void HousingFurnitureSellingUI::ShowDescription(Piece piece) {
    // Null has to be stored before the early return, since SellShown and OnSlotSelected read this
    // field to learn what is shown.
    nowShowingData = std::move(piece);
    descRoot->SetActive(nowShowingData != nullptr);
    if (!nowShowingData) return;
    const FurniData& kind = *nowShowingData->furniData;
    itemName->SetText(kind.furni_name());
    furnitureType->SetText(FurnitureLayerName(kind));
    price->SetText(Format("{0:n0}", kind.sell_gold));
    decoPoint->SetText(DecoPointsText(kind));
    desc->SetText(cText::GetText(kind.furni_desc_id));
    commonSlot->Init(std::make_shared<BasicFurniture>(nowShowingData, true, true));
}

// Selling.

void HousingFurnitureSellingUI::SellFurnitures(const std::vector<Piece>& pieces) {
    // Copies the serials out first, because pieces may refer to selectedFurnitures, which
    // DeselectAll clears. SellShown passes a null piece when no details are open; it is dropped
    // here.
    std::vector<int64_t> serials;
    for (const Piece& piece : pieces)
        if (piece) serials.push_back(piece->seq);
    HouseCommands::OnRequestSellFurniture(guard, serials, [this](const RequestGuard::Answer& answer) {
        // After a failed request the marks and details stay as they were.
        if (answer) DeselectAll();
    });
}
