/*
 * Lets the player pick an item, shows its grinding and uses the reset item on it. SetScreen starts
 * with the list, OnSelectItem switches to the confirmation, and OnConfirmButton uses the reset
 * item and closes without waiting for an answer. GrindingResetItemConsumer reports the outcome.
 */
#include "features/items/improve/grinding/ResetGridingItemPopup.h"

#include "features/detail/CommonDetail.h"
#include "features/items/improve/ItemPickList.h"
#include "game/Window.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"
#include "user/slots/lists/SlotListUI.h"

COMPONENT(ResetGridingItemPopup);

static constexpr int NothingText = 260486;

void ResetGridingItemPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("slotListUI", slotListUI);
    f("targetSelectScene", targetSelectScene);
    f("confirmScene", confirmScene);
    f("currentGridingTMesh", currentGridingTMesh);
    f("currentGridingCountTMesh", currentGridingCountTMesh);
    f("btnConfirm", btnConfirm);
    f.Action("OnConfirmButton", &ResetGridingItemPopup::OnConfirmButton);
}

void ResetGridingItemPopup::SetScreen(const OpenRequest& data) {
    resetItem = RequestAs<Window_Item_Reset_Griding>(data).resetItem;
    // Clearing the earlier choice and blocking the button prevents a confirmation until
    // OnSelectItem has run.
    targetItem = nullptr;
    targetSelectScene->SetActive(true);
    confirmScene->SetActive(false);
    btnConfirm->SetBlock(true);
    slotListUI->SetActiveCloseButton(false);
    ShowItemsToPick(*slotListUI, &UserItemData::m_bCanResetGrinding, [this](const Item& item) { OnSelectItem(item); });
}

void ResetGridingItemPopup::OnSelectItem(const Item& item) {
    targetItem = item;
    targetSelectScene->SetActive(false);
    confirmScene->SetActive(true);
    // The first text shows the number of grindings, the second the durability as current/maximum,
    // for example 3/10.
    currentGridingTMesh->SetText(FilledText(ValueTexts::Times, {{ReplacingValueType::COUNT, item->m_nGrindingCount}}));
    currentGridingCountTMesh->SetText(
        Format("{0}/{1}", int{item->m_nGrindingDurability_Cur()}, int{item->m_nGrindingDurability_Max()}));
    // The list uses the same condition; checking again blocks the button if the item has changed
    // since it was listed.
    btnConfirm->SetBlock(!item->m_bCanResetGrinding());
}

void ResetGridingItemPopup::OnConfirmButton() {
    if (!resetItem) return OrvaneUIManager::YesPopup(NothingText);
    if (!targetItem) return;
    resetItem->ItemConsumer->Use(targetItem);
    Close();
}

void ResetGridingItemPopup::Close() {
    // Overridden so that closing also sets the buttons of an open detail panel. A missing or
    // hidden panel is left alone.
    OrvaneUIPopup::Close();
    if (const auto panel = CommonDetail::Instance(); panel && panel->IsShowing()) panel->SetUIToggleButtonGroup();
}
