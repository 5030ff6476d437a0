/*
 * Pairs a dye from the list with a costume and sends the request to apply it. The panel and the
 * list report taps; the page keeps the selection, marks it in both and previews the colour on the
 * figure. At most one costume is selected at a time, either an equipped one or a look from the
 * book. Dyeing asks for confirmation first, and a successful answer resets the page and lists the
 * dyes again.
 */
#include "features/costume/dye/Item_DyeingUI.h"

#include "features/costume/dye/CostumeDyeingService.h"
#include "features/costume/dye/Item_Dyeing_InfoUI.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "game/Window.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/character/CostumePart.h"
#include "user/items/UserItemData.h"
#include "user/requests/CashShopService.h"

COMPONENT(Item_DyeingUI);

static constexpr int NoDyesText = 262507, ToShopText = 262506, SureText = 260407, NoCostumeText = 262268,
                     DyedText = 261528, SameColorText = 964000;

void Item_DyeingUI::NameFields(Fields& f) {
    IItemUIState::NameFields(f);
    f("infoUI", infoUI);
}

void Item_DyeingUI::OnWake() {
    // The second tap of a double tap is ignored, because tapping the same costume again would
    // deselect it at once.
    infoUI->ClickCostume = [this](const Item& costume) {
        if (!DoubleTap::IsSecondHalf()) ChooseCostume(costume);
    };
    infoUI->ClickBookCostume = [this](const ItemGameData& costume) {
        if (!DoubleTap::IsSecondHalf()) ChooseBookCostume(costume);
    };
    infoUI->ClickDye = [this] { AskToDye(); };
    infoUI->ClickCancel = [this] {
        ClearDye();
        ClearCostume();
        UpdateCharacterColor();
    };
}

static void OpenDyeShop() { CashShopService::Open(ShopTabType::CashShop_Dye); }

void Item_DyeingUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    const auto& common = RequestAs<Window_Item_UIState_Common>(data);
    itemUI = common.itemUI;
    listUI = common.listUI;
    IItemUIState::Init(data, bInitLocalPos);

    const auto request = std::make_shared<Window_Item_Inventory_List>(TabType::CONSUME);
    request->ShowSortingOption = true;
    request->emptyListNotiText = cText::GetText(NoDyesText);
    request->emptyListNotiButtonLabel = cText::GetText(ToShopText);
    request->ClickItem = [this](const auto& slot) {
        const auto owned = std::dynamic_pointer_cast<UserItemSlot>(slot);
        if (owned && !DoubleTap::IsSecondHalf()) ChooseDye(owned->ItemData);
    };
    request->ChangeFilter = [this](SortType sort) {
        listUI->SelectFilter(sort);
        ShowList(false);
    };
    request->EmptyButtonClicked = [this] {
        OpenDyeShop();
        itemUI->Close();
    };
    listUI->Init(request, false);
    // Dropped before ShowList, which would otherwise mark the dye of an earlier opening in the new
    // list.
    selectedDye = nullptr;
    ShowList(false);
    Reset();
    dataReady = false;
    CoroutineManager::Instance()->AddCoroutine(this, RequestCostumeBookList());
}

bool Item_DyeingUI::CheckIfItIsDye(const UserItemData& item) {
    return Item_Dyeing_InfoUI::CheckEnchantable(item) ||
           (item.m_Data && item.m_Data->m_eItemBaseType == ItemBaseType::COSTUME_RANDOM_DYING);
}

void Item_DyeingUI::ShowList(bool saveScrollPos) {
    listUI->ShowOwned(saveScrollPos, CheckIfItIsDye);
    if (selectedDye) listUI->SelectSlot(selectedDye, true);
}

void Item_DyeingUI::Reset() {
    ClearDye();
    ClearCostume();
    infoUI->ShowUI();
    infoUI->RecreateCharacter();
    infoUI->InitInventory();
}

Routine Item_DyeingUI::RequestCostumeBookList() {
    co_yield AccountDataManager::Instance()->GetRegisteredCostumeList();
    dataReady = true; // also set on failure, since equipped costumes can still be dyed
}

// Selection. Tapping the same thing again deselects it.

void Item_DyeingUI::ClearDye() {
    if (selectedDye) listUI->SelectSlot(selectedDye, false);
    selectedDye = nullptr;
    infoUI->SetDye(nullptr);
}

void Item_DyeingUI::ClearCostume() {
    selectedCostume = nullptr;
    selectedBookCostume = nullptr;
    infoUI->Deselect();
}

void Item_DyeingUI::ChooseDye(const Item& dye) {
    // Compared before ClearDye, which sets the selection to null. If A is selected and B is
    // tapped, A loses its new mark and B is selected; tapping B again leaves no dye selected.
    const bool again = selectedDye == dye;
    if (selectedDye && !again) selectedDye->m_bNew = false;
    ClearDye();
    if (!again) {
        selectedDye = dye;
        listUI->SelectSlot(dye, true);
        infoUI->SetDye(dye);
    }
    UpdateCharacterColor();
}

void Item_DyeingUI::ChooseCostume(const Item& costume) {
    const bool again = selectedCostume == costume;
    ClearCostume();
    if (!again) {
        selectedCostume = costume;
        infoUI->SelectCostume(*costume);
    }
    UpdateCharacterColor();
}

void Item_DyeingUI::ChooseBookCostume(const ItemGameData& costume) {
    // Looks are compared by address, so a second tap deselects when it passes the same object as
    // the first.
    const bool again = selectedBookCostume == &costume;
    ClearCostume();
    if (!again) {
        selectedBookCostume = &costume;
        infoUI->SelectBookCostume(costume);
    }
    UpdateCharacterColor();
}

void Item_DyeingUI::UpdateCharacterColor() {
    const ItemGameData* costume = selectedCostume ? selectedCostume->m_Data : selectedBookCostume;
    // The result of a random dye is only known after using it.
    const bool showsColor = selectedDye && costume && Item_Dyeing_InfoUI::CheckEnchantable(*selectedDye);
    // Null makes the figure show its own colours, which covers a random dye as well as a missing
    // dye or costume. The default part type below is thus passed only along with a null dye.
    const ItemGameData* dye = showsColor ? selectedDye->m_Data : nullptr;
    infoUI->SetPartsColor(dye, costume ? costume->m_eItemBaseType : ItemBaseType{}, selectedBookCostume != nullptr);
}

// Dyeing.

int Item_DyeingUI::CurrentColor() const {
    if (selectedCostume) return selectedCostume->m_nItemCount; // a costume's colour is stored in its count
    // One of the two costumes has to be selected by now; AskToDye makes sure of it. A type without
    // a costume part counts as colour 0.
    const CostumePart* part = CostumePart::Of(selectedBookCostume->m_eItemBaseType);
    return part ? part->Chosen(OwnData()).color : 0;
}

void Item_DyeingUI::AskToDye() {
    if (!selectedDye) return;
    if (!selectedCostume && !selectedBookCostume) return OrvaneUIManager::YesPopup(NoCostumeText);
    // A fixed dye carries its colour in m_nMinValue: with 7 there and 7 on the costume, nothing is
    // sent. A random dye skips this comparison.
    if (Item_Dyeing_InfoUI::CheckEnchantable(*selectedDye) && selectedDye->m_Data->m_nMinValue == CurrentColor())
        return OrvaneUIManager::YesPopup(SameColorText);
    OrvaneUIManager::YesNoPopup(cText::GetText(SureText), Bound(this, [this] {
        if (!IsKeptByMotion()) SendUseDyeingItemReq();
    }));
}

void Item_DyeingUI::SendUseDyeingItemReq() {
    // The confirmation comes later than the checks in AskToDye, so the dye is checked again.
    if (!dataReady || !selectedDye || !guard.IsOpen() || !costumeBookService.IsOpen()) return;
    const auto dyed = [this](const RequestGuard::Answer& answer) {
        // A failed request keeps the selection, so the player can try again.
        if (!answer) return;
        Reset();
        ShowList(true);
        OrvaneUIManager::YesPopup(DyedText);
    };
    // An equipped costume is dyed as an item, a look by its appearance and item type. If neither
    // is selected, nothing is sent.
    if (selectedCostume) CostumeDyeingService::RequestToDyeItem(guard, selectedDye, selectedCostume, dyed);
    else if (const ItemGameData* look = selectedBookCostume)
        costumeBookService.RequestDyeCostume(look->m_nItemAppear, look->m_nItemType, selectedDye->m_nNo, dyed);
}
