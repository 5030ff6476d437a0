#include "features/items/use/result/ResultUI.h"

#include "game/Window.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(ResultUI);
COMPONENT(TreasureBoxResult);

void ResultUI::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("place", place);
    f.Optional("itemDyeingUIPrefab", itemDyeingUIPrefab);
    f("itemTreasureBoxUIPrefab", itemTreasureBoxUIPrefab);
    f.Action("OnClickCloseButton", &ResultUI::OnClickCloseButton);
}

void ResultUI::SetScreen(const OpenRequest& data) {
    currCreateData = std::dynamic_pointer_cast<Game_Popup_Common_Result>(data);
    if (shown) Destroy(std::exchange(shown, nullptr));
    const UIScreen* screen = data ? data->screen : nullptr;
    const auto from = screen == UIScreen::GAME_POPUP_COMMON_RESULT_ITEM_DYEING        ? itemDyeingUIPrefab
                      : screen == UIScreen::GAME_POPUP_COMMON_RESULT_ITEM_TREASUREBOX ? itemTreasureBoxUIPrefab
                                                                                      : nullptr;
    if (!from) return;
    shown = Instantiate(from, place);
    shown->Get<OrvaneUIBase>()->Init(data, true);
}

void ResultUI::OnClickCloseButton() {
    if (const auto told = currCreateData ? std::exchange(currCreateData->OnCloseAction, {}) : PopupAction()) told();
    Close();
}

Game_Popup_Common_Result_ItemTreasureBox::Game_Popup_Common_Result_ItemTreasureBox(stTreasureBoxResultData result,
                                                                                   PopupAction onClose)
    : Game_Popup_Common_Result(UIScreen::GAME_POPUP_COMMON_RESULT_ITEM_TREASUREBOX), m_ResultData(std::move(result)) {
    OnCloseAction = std::move(onClose);
}

void TreasureBoxResult::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("slotPlace", slotPlace);
    f("nameText", nameText);
    f("mailedText", mailedText);
}

void TreasureBoxResult::SetScreen(const OpenRequest& data) {
    const auto& [type, item, pet, isFull] = RequestAs<Game_Popup_Common_Result_ItemTreasureBox>(data).m_ResultData;
    ReleaseSlot(slot);
    mailedText->SetActive(isFull);
    nameText->SetText(item ? item->GetName() : pet ? pet->m_PetData()->m_strName : "");
    if (!item && !pet) return;
    if (item) SlotIn(slot, slotPlace).Init(item);
    else SlotIn(slot, slotPlace).Init(pet);
}

void TreasureBoxResult::OnDestroy() {
    ReleaseSlot(slot);
    OrvaneUIBase::OnDestroy();
}
