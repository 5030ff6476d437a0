#include "features/marriage/ui/MarryDivorcePopupUI.h"

#include "engine/Text.h"
#include "features/marriage/ceremony/Steps.h"
#include "features/marriage/service/WeddingManager.h"
#include "features/marriage/ui/AppearingProcess.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/CustomInputText.h"

COMPONENT(MarryDivorcePopupUI);
COMPONENT(MarryDivorceResultUI);

static constexpr int OblivionPotion = 43009, TooLong = 30, LengthText = 263867;

// Before the divorce.

void MarryDivorcePopupUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("divorceInputText", divorceInputText);
    f("divorceButton", divorceButton);
    f("forcedDivorceButton", forcedDivorceButton);
}

void MarryDivorcePopupUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIPopup::Init(data, bInitLocalPos);
    const auto& request = RequestAs<CreateData>(data);
    marryService = request.GetValue<IMarryService*>("MARRAY_SERVICE");
    userInfoService = request.GetValue<IUserInfoService*>("USER_INFO_SERVICE");
    divorceButton->Init(this, &MarryDivorcePopupUI::Divorce);
    forcedDivorceButton->Init(this, &MarryDivorcePopupUI::ForceDivorce);
}

bool MarryDivorcePopupUI::MayBeSent(const std::string& message) const {
    const int refusal = message.empty() || Text::Length(message) >= TooLong                  ? LengthText
                        : CommonUtil::ProhibitedWordExist(message, {ProhibitWordType::Chat}) ? RefusalTexts::BadWord
                                                                                             : 0;
    if (refusal) OrvaneUIManager::YesPopup(refusal);
    return refusal == 0;
}

void MarryDivorcePopupUI::Divorce() {
    const std::string message = divorceInputText->Text();
    if (MayBeSent(message)) marryService->RequestDivorce(message);
}

void MarryDivorcePopupUI::ForceDivorce() {
    const std::string message = divorceInputText->Text();
    const auto own = userInfoService->GetCurrentUserCharacterData();
    if (MayBeSent(message)) marryService->RequestForcedDivorce(message, own->CharItemInfo.GetUserItem(OblivionPotion));
}

// After the divorce.

void MarryDivorceResultUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("card", card);
    f("agreedRoot", agreedRoot);
    f("assertRoot", assertRoot);
    f("closeButton", closeButton);
    f("messageText", messageText);
    f("showHidingCurve", showHidingCurve);
    f("showHidingTime", showHidingTime);
}

void MarryDivorceResultUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIPopup::Init(data, bInitLocalPos);
    const auto& request = RequestAs<CreateData>(data);
    const bool isAgreed = request.Get<bool>("IS_AGREED");
    agreedRoot->SetActive(isAgreed);
    assertRoot->SetActive(!isAgreed);
    messageText->SetText(isAgreed ? "" : "\"" + request.Get<std::string>("MESSAGE") + "\"");
    closeButton->Init(this, &MarryDivorceResultUI::PopOut);
    pe.StopProcess();
    pe.AddProcess(std::make_shared<AppearingProcess>(card, showHidingCurve, showHidingTime, true));
    pe.StartProcess(true);
}

void MarryDivorceResultUI::PopOut() {
    if (pe.IsRunning()) return;
    pe.AddProcess(std::make_shared<AppearingProcess>(card, showHidingCurve, showHidingTime, false));
    pe.AddProcess(Now([this] { Close(); }));
    pe.StartProcess(true);
}

bool MarryDivorceResultUI::OnClickBackBtn() {
    PopOut();
    return false;
}
