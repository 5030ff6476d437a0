/*
 * Runs the window with the storage in one half and the hero's things in the other. Each
 * StoragePane draws its entries and reports taps, tabs and sort orders to StorageUI, which fetches
 * the lists and fills the panes. A tap selects an entry and opens its details, whose button leads
 * to Move and from there to StorageDataManager; a successful reply redraws both halves. At most
 * one entry is selected in the whole window, remembered by touched together with touchedPane.
 */
#include "features/items/bag/storage/StorageUI.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Pixels.h"
#include "features/detail/CommonDetail.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"
#include "ground/ui/widgets/controls/PriceButton.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/OwnBag.h"
#include "user/pets/AccountPetInfo.h"
#include "user/slots/UserItemSlot.h"
#include "user/slots/UserPetSlot.h"
#include "user/slots/lists/SlotListUI.h"

COMPONENT(StoragePane);
COMPONENT(StorageUI);

using Kind = StorageDataManager::Kind;

static constexpr int AllText = 261032, ItemsText = 260055, StoreText = 260336, TakeOutText = 260337,
                     BuySlotsText = 260449, FullSoBuyText = 260447, BoughtText = 260450, LargestText = 260451,
                     FullAndLargestText = 264053;

// Half of the window.

void StoragePane::NameFields(Fields& f) {
    f("list", list);
    f("count", count);
}

void StoragePane::OnWake() {
    sorting = Object().GetInChildren<OrvaneUIDropDownMenu>(true); // the window adds a sort menu to each half
    list->onClickSlot = [this](const Slot& slot) {
        // Passes on a copy and returns at once, because the handler may lead to Show, which clears
        // the vector that this loop walks through.
        for (const auto& [each, entry] : shown)
            if (each == slot) return onTouch(StorageData(entry));
    };
    list->onChangeTab = [this](int chosen) {
        // The new tab is stored before SetTab is called, so if that reports the same tab again,
        // the call ends here. Choosing the open tab does nothing.
        if (!onArrange || std::exchange(tab, chosen) == chosen) return;
        list->SetTab(chosen);
        onArrange(true);
    };
    sorting->OnChangeSelectIndex.Add(this, [this](int chosen) {
        if (onArrange && std::exchange(order, chosen) != chosen) onArrange(false);
    });
}

void StoragePane::Open(const std::vector<int>& tabNames) {
    std::vector<std::string> names;
    for (const int text : tabNames) names.push_back(cText::GetText(text));
    // Set before the widgets are reset below. If these report the choice of 0, it equals the
    // stored value and causes no redraw.
    tab = order = 0;
    list->SetActiveCloseButton(false);
    list->SetTabViews(names);
    list->SetTab(0);
    sorting->SelectIndex(0);
}

void StoragePane::Show(const std::vector<StorageData>& entries, int size, bool keepPlace) {
    shown.clear();
    std::vector<Slot> slots;
    // Only as many entries as there are slots are drawn, but the count names them all: 52 entries
    // in 50 slots show 50 things and the text 52/50.
    for (const StorageData& entry : std::span(entries).first(std::min<size_t>(entries.size(), size))) {
        if (entry.userPet) slots.push_back(std::make_shared<UserPetSlot>(entry.userPet));
        else
            slots.push_back(
                std::make_shared<UserItemSlot>(entry.charItem, UserItemSlot::ViewSetting{.showEquiped = true}));
        // Remembers which entry each slot stands for, since a tap reports only the slot.
        shown.emplace_back(slots.back(), entry);
    }
    list->SetShowingSlots(slots, size, keepPlace);
    count->SetText(Format("{0}/{1}", std::ssize(entries), size));
}

// Finds the slot by serial number and sort of thing, as the caller's entry is a copy. Does nothing
// if the entry isn't shown, for example on another tab.
void StoragePane::Select(const StorageData& entry, bool value) {
    for (const auto& [slot, each] : shown)
        if (each.IsSame(entry)) list->ChangeSelection(slot, value);
}

// The window.

void StorageUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("storage", storage);
    f("inventory", inventory);
    f("expandButton", expandButton);
}

void StorageUI::OnWake() {
    // The storage goes back to its start after a new tab and a new order alike. The inventory does
    // so only for a new tab and keeps its place when it is sorted anew.
    storage->onArrange = [this](bool) {
        HideDetails();
        ShowStorage(false);
    };
    inventory->onArrange = [this](bool isNewTab) {
        HideDetails();
        ShowInventory(!isNewTab);
    };
    storage->onTouch = [this](const StorageData& entry) { Touch(*storage, entry); };
    inventory->onTouch = [this](const StorageData& entry) { Touch(*inventory, entry); };
    expandButton->Init(this, &StorageUI::OnStorageExpand);
    const auto owned = [] {
        return std::pair(OwnBagState(), AccountDataManager::Instance()->AccountPet().UserPetList.size());
    };
    // Redraws the inventory when the bag or the number of pets changes.
    Follow(this, owned, [this] {
        ShowInventory(true);
        // Show has made new slots, so the selection must be set again.
        if (touched) touchedPane->Select(*touched, true);
    });
}

void StorageUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIWindow::Init(data, bInitLocalPos);
    // The tabs must be in the order of Kind, because ShowStorage turns the tab's number straight
    // into one: 0 is All, 1 Items and 2 Pets.
    storage->Open({AllText, ItemsText, ThingTexts::Pets});
    inventory->Open({ItemsText, ThingTexts::Pets});
    // Both halves are drawn when the list has arrived. The panes are opened before that, so that
    // their tab and order are already reset.
    StorageDataManager::Instance()->REQUEST_STORAGE_LIST(Bound(this, [this] { SetDisplay(); }));
}

void StorageUI::Close() {
    HideDetails();
    OrvaneUIWindow::Close();
}

void StorageUI::SetDisplay() {
    ShowStorage(true);
    ShowInventory(true);
}

void StorageUI::ShowStorage(bool keepPlace) {
    // The index in the sort menu is used as the enum's value, so the menu's entries must follow
    // the order of StoredOrder. The same goes for the inventory and OwnedOrder.
    const auto stored = StorageLists::Stored(Kind{storage->Tab()}, StorageLists::StoredOrder{storage->Order()});
    storage->Show(stored, StorageDataManager::GetStorageSize(), keepPlace);
    // At the maximum size there is nothing left to buy, so the button disappears.
    expandButton->Object().SetActive(!StorageDataManager::IsMax());
    expandButton->SetPrice(PayType::DIA, StorageDataManager::GetStorageExpandPrice());
}

void StorageUI::ShowInventory(bool keepPlace) {
    const bool isPets = inventory->Tab() == 1;
    const auto owned =
        StorageLists::Owned(isPets ? Kind::Pets : Kind::Items, StorageLists::OwnedOrder{inventory->Order()});
    inventory->Show(owned, isPets ? OwnData().TotalPetInvenSlotCount() : OwnData().TotalInventorySlotCount(),
                    keepPlace);
}

void StorageUI::Touch(StoragePane& pane, const StorageData& entry) {
    if (DoubleTap::IsSecondHalf()) return; // the second tap would close the details that the first one opened
    // Must be worked out before HideDetails, which forgets the touched entry. Touching the same
    // entry again therefore only closes its details.
    const bool isSame = touched && touchedPane == &pane && touched->IsSame(entry);
    HideDetails();
    if (isSame) return;
    touched = entry;
    touchedPane = &pane;
    pane.Select(entry, true);

    const bool isStored = &pane == storage.Get();
    CommonDetailViewSetting setting;
    setting.showUsage = true;
    constexpr float abovePlace = 17 / PixelsPerUnit; // distance of the panel's origin from its centre
    // The details cover the opposite half, so the touched entry stays in view.
    setting.SetPosition((isStored ? inventory : storage)->Object().Matrix().Point({0, -abovePlace, 0}));
    setting.AddButton(false, setting.Text, true, cText::GetText(isStored ? TakeOutText : StoreText));
    // Keeps its own copy of the entry, because the button may be pressed long after this call has
    // ended.
    const auto heard = Bound(this, [this, entry, from = Ref(&pane)](const CommonDetailEvent& event) {
        if (event.eventType == CommonDetailEvent::Close) HideDetails();
        if (event.eventType == CommonDetailEvent::UserCustom) Move(*from, entry);
    });
    const auto details = CommonDetail::Instance();
    entry.userPet ? details->Show(entry.userPet, setting, heard) : details->Show(entry.charItem, setting, heard);
}

void StorageUI::HideDetails() {
    // With nothing touched there are no details of this window to close, and touchedPane may not
    // be set yet.
    if (!touched) return;
    touchedPane->Select(*touched, false);
    // Forgotten before the panel is hidden. If hiding it reports a Close event, the handler calls
    // this method again and stops at the first line.
    touched.reset();
    CommonDetail::Instance()->Hide();
}

void StorageUI::Move(const StoragePane& from, const StorageData& entry) {
    const bool isStored = &from == storage.Get();
    if (!isStored && !MayStore(entry)) return;
    // Only taking out is checked here; MayStore has already done so for storing. A refusal is the
    // id of the text to show, and 0 means that the thing may move.
    if (const int refusal = isStored ? StorageLists::WhyNotTaken(entry) : 0) return OrvaneUIManager::YesPopup(refusal);
    // Only redraws the window. The manager itself updates the storage and the hero's things when
    // the reply comes.
    const auto done = Bound(this, [this] {
        HideDetails();
        SetDisplay();
    });
    using enum E_SOUND_PLAY_CONDITION;
    SoundManager::Instance()->PlayUISE(isStored ? UI_ITEM_UNEQUIP : UI_ITEM_EQUIP);
    const auto manager = StorageDataManager::Instance();
    isStored ? manager->Take(entry, done) : manager->Put(entry, done);
}

bool StorageUI::MayStore(const StorageData& owned) {
    // Comes before the check for room, so that nobody is offered slots for a thing that can't be
    // stored anyway.
    if (const int refusal = StorageLists::WhyNotStored(owned)) {
        OrvaneUIManager::YesPopup(refusal);
        return false;
    }
    if (StorageLists::HasRoomFor(owned)) return true;
    // A full storage leads to an offer of more slots. The thing isn't stored after the purchase;
    // the player has to choose it again.
    OfferRoom();
    HideDetails();
    return false;
}

// Buying more slots, with the storage's button or when the storage is full.

void StorageUI::OnStorageExpand() {
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_SLOT_EXTEND);
    if (StorageDataManager::IsMax()) return TellBriefly(LargestText, 1);
    const int price = StorageDataManager::GetStorageExpandPrice();
    // Asks only if the player can pay. OfferRoom asks in any case and leaves this check to the
    // moment of buying.
    if (IsBuyable(PayType::DIA, price, true)) AskToExpand(BuySlotsText, price);
}

void StorageUI::OfferRoom() {
    if (StorageDataManager::IsMax()) return OrvaneUIManager::YesPopup(FullAndLargestText);
    AskToExpand(FullSoBuyText, StorageDataManager::GetStorageExpandPrice());
}

void StorageUI::AskToExpand(int question, int price) {
    const PopupAction buy = Bound(this, [this, price] {
        // Checked again on agreement, because the diamonds may have been spent while the question
        // was open.
        if (!IsBuyable(PayType::DIA, price, true)) return;
        StorageDataManager::Instance()->STORAGE_EXPAND(Bound(this, [this] {
            TellBriefly(BoughtText, 1);
            // Shows the new size and the price of the next step, and hides the button if the
            // maximum has been reached.
            SetDisplay();
        }));
    });
    AskWithPrice(question, price, PayType::DIA, buy);
}
