#include "features/items/use/looks/RandomItemPopupUI.h"

#include "engine/Fields.h"
#include "features/looks/FittingModel.h"
#include "game/character/model/preview/UICharacterBuildData.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

COMPONENT(RandomItemPopupUI);

namespace {

/// The differences between hair and face.
struct Words {
    int title, word, takenTitle, takenText;
    uint8_t keep; // the server's number for keeping the new look
};
constexpr Words Hair{260504, 260508, 260514, 260515, 1}, Face{260505, 260507, 260512, 260513, 2};
constexpr int AskForAnotherText = 260506, CancelText = 260509, KeepText = 260510, WarningText = 260511,
              UseTicketText = 262387;
constexpr uint8_t KeepTheOld = 0;

const Words& WordsOf(RandomItem kind) { return kind == RandomItem::Face ? Face : Hair; }
void WearLook(UserCharacterData& character, RandomItem kind, int number) {
    kind == RandomItem::Face ? character.SetFace(number) : character.SetHair(number);
}

} // namespace

void RandomItemPopupUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("titleTMesh", titleTMesh);
    f("cancelTMesh", cancelTMesh);
    f("confirmTMesh", confirmTMesh);
    f("warningTMesh", warningTMesh);
    f("cancelButton", cancelButton);
    f("confirmButton", confirmButton);
    f("figure", figure);
    f("modelHeight", modelHeight);
}

void RandomItemPopupUI::OnWake() {
    cancelButton->OnClick.Add(this, &RandomItemPopupUI::OnClickCancle);
    confirmButton->OnClick.Add(this, &RandomItemPopupUI::OnClickConfirm);
}

void RandomItemPopupUI::SetScreen(const OpenRequest& data) {
    uiData = std::dynamic_pointer_cast<Window_Random_Item>(data);
    if (!uiData) throw ArgumentError("this popup wants a Window_Random_Item", "data");
    figure->Show(OwnData(), modelHeight);
    figure->Figure()->ShowWeapon(false);
    figure->ShowHat(false);
    isDrawn = uiData->isReconnect;
    rhf = uiData->rhf;
    if (isDrawn) WearLook(figure->Wearer(), uiData->randItemKind, rhf);
    titleTMesh->SetText(cText::GetText(WordsOf(uiData->randItemKind).title));
    warningTMesh->SetText(cText::GetText(WarningText));
    if (const auto& item = uiData->randomItem) {
        ItemConsumer& use = *item->ItemConsumer;
        use.OnUseRandomHairItem.RemoveOwner(this);
        use.OnUseRandomFaceItem.RemoveOwner(this);
        use.OnError.RemoveOwner(this);
        use.OnUseRandomHairItem.Add(this, &RandomItemPopupUI::OnDrawn);
        use.OnUseRandomFaceItem.Add(this, &RandomItemPopupUI::OnDrawn);
        use.OnError.Add(this, [this] { CloseIfNotDestoried(); });
    }
    Repaint();
}

void RandomItemPopupUI::Repaint() {
    warningTMesh->Object().SetActive(isDrawn);
    cancelTMesh->SetText(cText::GetText(CancelText));
    confirmTMesh->SetText(cText::GetText(isDrawn ? KeepText : UseTicketText));
}

void RandomItemPopupUI::OnDrawn(int number) {
    isDrawn = true;
    rhf = number;
    WearLook(figure->Wearer(), uiData->randItemKind, number);
    Repaint();
}

void RandomItemPopupUI::OnClickConfirm() {
    const Words& words = WordsOf(uiData->randItemKind);
    if (!isDrawn) {
        const std::string question = Format(cText::GetText(AskForAnotherText), cText::GetText(words.word));
        // Keep this consumer: the item may get another one when the player receives items.
        return void(OrvaneUIManager::YesNoPopup(question, [use = uiData->randomItem->ItemConsumer] { use->Use(); }));
    }
    Answer(words.keep, [this, &words](const RequestGuard::Answer& answer) {
        if (!answer) return;
        constexpr Color gold{0.9725f, 0.7568f, 0.1686f, 1};
        OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INFOR_POPUP,
                                       std::make_shared<CommonPopup_Infor>(cText::GetText(words.takenTitle), gold,
                                                                           cText::GetText(words.takenText), 1));
        CloseIfNotDestoried();
    });
}

void RandomItemPopupUI::OnClickCancle() {
    if (!isDrawn) return Close();
    Answer(KeepTheOld, [this](const RequestGuard::Answer&) { CloseIfNotDestoried(); });
}

bool RandomItemPopupUI::OnClickBackBtn() {
    OnClickCancle();
    return false;
}

void RandomItemPopupUI::Answer(uint8_t keep, std::function<void(const RequestGuard::Answer&)> answered) {
    const auto taken = [keep, kind = uiData->randItemKind, number = rhf](const Record&) {
        if (keep != KeepTheOld) WearLook(OwnData(), kind, number);
    };
    guard.Ask(Protocol::REQUEST_CONFIRM_HAIR_FACE, Keys({{"1", static_cast<uint8_t>(rhf)}, {"2", keep}}), taken,
              std::move(answered));
}
