/*
 * Changes the hero's name in steps, by an item, a free change or a payment, and has a separate
 * alert that leads to the character window. OnClickNext checks the input and stores it in newName;
 * OnClickConfirm checks that stored name again, sends it and moves on. The request object decides
 * in RequestNameChange whether the item's consumer or the CharacterManager sends it.
 */
#include "features/growth/identity/NameChangePopup.h"

#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "user/character/CharacterNames.h"
#include "user/items/ItemConsumer.h"
#include "user/services/InAppTracker.h"
#include "user/slots/CommonUtilRewards.h"

COMPONENT(NameChangePopup);
COMPONENT(NameChangeAlertUI);

static constexpr int SameNameText = 269535, CurrentNameText = 269598;

Popup_Name_Change::Popup_Name_Change(bool useItem, std::shared_ptr<ItemConsumer> consumableItem)
    : ScreenRequest(UIScreen::POPUP_NAME_CHANGE), useItem(useItem), consumableItem(std::move(consumableItem)) {}

// Returns the text of the fault, or an empty string if none was found.
std::string NameChangePopup::ValidateName(const std::string& nickname) {
    const int fault = CharacterNames::Fault(nickname);
    if (fault) return cText::GetText(fault);
    return nickname == OwnData().Name() ? cText::GetText(SameNameText) : "";
}

void NameChangePopup::NameFields(Fields& f) {
    StepPopup::NameFields(f);
    f("nameInput", nameInput);
    f("currentNameText", currentNameText);
    f("payTypeSprite", payTypeSprite);
    f("payCostText", payCostText);
    f("nextBtn", nextBtn);
    f("nameText", nameText);
    f("okBtn", okBtn);
}

void NameChangePopup::OnWake() {
    nextBtn->OnClick.Add(this, &NameChangePopup::OnClickNext);
    okBtn->OnClick.Add(this, &NameChangePopup::OnClickConfirm);
}

void NameChangePopup::SetScreen(const OpenRequest& request) {
    data = std::dynamic_pointer_cast<Popup_Name_Change>(request);
    // Any other kind of request, or none, means a change without an item.
    if (!data) data = std::make_shared<Popup_Name_Change>(false, nullptr);
    // The item itself is the payment, so the price shows 0, as it does for a free change.
    const bool isFree = data->useItem || CharacterManager::Instance()->IsAvailableFreeNameChange();
    CommonUtil::SetGiftDataToSprite(payTypeSprite,
                                    GiftData(static_cast<uint8_t>(BasisType::CHANGE_NAME_PAY_TYPE->GetInt()), 0, 0));
    payCostText->SetText(Format("{0:n0}", isFree ? 0 : BasisType::CHANGE_NAME_PAY->GetInt()));
    currentNameText->SetText(
        Format("{0}: {1}", cText::GetText(CurrentNameText), CustomTextMesh::StripSymbols(OwnData().Name())));
    nameInput->SetText("");
    GoToStep(0);
}

// Back works only in the first step, before a name has been accepted.
bool NameChangePopup::OnClickBackBtn() { return curIdx == 0 && StepPopup::OnClickBackBtn(); }

void NameChangePopup::OnClickNext() {
    const std::string name = nameInput->Text(), fault = ValidateName(name);
    if (!fault.empty()) {
        nameInput->SetText("");
        return void(OrvaneUIManager::YesPopup(fault));
    }
    // Kept apart from the input field, so that the name shown for confirmation is the one that
    // gets sent.
    newName = name;
    // Symbols are stripped for display only; newName is sent unchanged.
    nameText->SetText(CustomTextMesh::StripSymbols(newName));
    MoveNextStep();
}

void NameChangePopup::OnClickConfirm() {
    const std::string fault = ValidateName(newName); // the hero may already have this name by now
    if (!fault.empty()) return void(OrvaneUIManager::YesPopup(fault, Bound(this, [this] { CloseIfNotDestoried(); })));
    RequestNameChange();
    // The step changes at once, without waiting here for the reply.
    MoveNextStep();
}

void NameChangePopup::RequestNameChange() {
    // With useItem set, consumableItem must not be null. The name goes into the context before
    // Use, because the item's SendRequest reads it from there.
    if (data->useItem) data->consumableItem->Context.Put(ContextType::NEW_NAME, newName).Use();
    else CharacterManager::Instance()->RequestChangeCharName(newName);
}

void NameChangeAlertUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("closeBtn", closeBtn);
    f("nextBtn", nextBtn);
}

void NameChangeAlertUI::OnWake() {
    closeBtn->OnClick.Add(this, [this] {
        InAppTracker::NameChangeGuideCancel();
        Close();
    });
    // Only leads to the character window; the rename itself isn't started here.
    nextBtn->OnClick.Add(this, [this] {
        InAppTracker::NameChangeClick();
        Close();
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_CHARACTER_INFO);
    });
}
