#include "app/title/intro/popups/AccountInputPopups.h"

#include "app/title/intro/IntroUIStateData.h"
#include "app/title/intro/popups/InputPopupLineSpace.h"
#include "engine/Text.h"
#include "game/director/BattleDisplay.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIComponentExtensions.h"

static constexpr int AccountKeysText = 269870;
static constexpr int NoAccountKeyText = 269903, AccountKeyLengthText = 269902, NoPassKeyText = 269901,
                     PassKeyTooLongText = 269900;
static constexpr int EnterIdText = 263069;
static constexpr int EnterPasswordText = 263068;
static constexpr int BadIdText = 263067;
static constexpr int BadPasswordText = 263066;
static constexpr int IdHasBlanksText = 263065;
static constexpr int PasswordHasBlanksText = 263064;
static constexpr int PasswordsDifferText = 263063;

COMPONENT(InputPopup_LoginAccount);
COMPONENT(InputPopup_CreateAccount);
COMPONENT(InputPopup_ChangePassword);
COMPONENT(InputPopup_LoginAccountKey);
COMPONENT(InputPopup_Signature);
COMPONENT(AccountKeyInfoPopup);

void AccountInputPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("popupErrorMsg", popupErrorMsg);
    f("commitBtn_OnEnable", commitBtn_OnEnable);
    f("commitBtn_OnDisable", commitBtn_OnDisable);
    f.Action("OnCommitBtnClicked", &AccountInputPopup::OnCommitBtnClicked);
    f.Action("onCancelBtnClicked", &AccountInputPopup::onCancelBtnClicked);
}

void AccountInputPopup::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIPopup::Init(data, bInitLocalPos);
    uiData = RequestAs<AccountInputRequest>(data);
    lines = Object().GetAllInChildren<InputPopupLineSpace>(true);
    for (const auto& line : lines) {
        const auto input = line->inputText;
        dis.Add(
            FromSignal([input] { return &input->OnTextChange; }).Subscribe(this, &AccountInputPopup::OnTextChanged));
        dis.Add(OnClickAsObservable(input->SelectionBtn()).Subscribe(this, &AccountInputPopup::OnTextChanged));
    }
    BattleDisplay::Instance()->mainCam.ActivateBlurFX(true);
}

void AccountInputPopup::Close() {
    dis.Dispose();
    if (const auto display = BattleDisplay::Instance()) display->mainCam.ActivateBlurFX(false);
    OrvaneUIPopup::Close();
}

void AccountInputPopup::OnTextChanged() {
    const bool canCommit = Check();
    commitBtn_OnEnable->SetActive(canCommit);
    commitBtn_OnDisable->SetActive(!canCommit);
}

void AccountInputPopup::OnCommitBtnClicked() {
    std::vector<std::string> typed;
    for (const auto& line : lines) typed.push_back(line->Text());
    uiData.onCommit(typed);
    CloseIfNotDestoried();
}

void AccountInputPopup::onCancelBtnClicked() {
    if (uiData.onCancel) uiData.onCancel();
    CloseIfNotDestoried();
}

bool AccountInputPopup::OnClickBackBtn() {
    onCancelBtnClicked();
    return false;
}

static std::string GetErrorMsg(eInputPopupErrorType error) {
    switch (error) {
    case eInputPopupErrorType::NONE: return "";
    case eInputPopupErrorType::IS_EMPTY_ID: return cText::GetText(EnterIdText);
    case eInputPopupErrorType::IS_EMPTY_PW: return cText::GetText(EnterPasswordText);
    case eInputPopupErrorType::WRONG_PATTERN_ID: return cText::GetText(BadIdText);
    case eInputPopupErrorType::WRONG_PATTERN_PW: return cText::GetText(BadPasswordText);
    case eInputPopupErrorType::WHITE_SPACE_ID: return cText::GetText(IdHasBlanksText);
    case eInputPopupErrorType::WHITE_SPACE_PW: return cText::GetText(PasswordHasBlanksText);
    case eInputPopupErrorType::ERROR_CONFIRM_PW: return cText::GetText(PasswordsDifferText);
    case eInputPopupErrorType::UNKNOWN: return "ERROR: Unkwnon";
    }
    return "ERROR: Unhandled";
}

bool AccountInputPopup::CheckAccount(bool lastRepeats) {
    using enum eInputPopupErrorType;
    const auto errorOf = [&](size_t i) {
        if (lastRepeats && i + 1 == lines.size())
            return lines[i]->ShowValidationIcon(lines[i]->Text() == lines[i - 1]->Text()) ? NONE : ERROR_CONFIRM_PW;
        i == 0 ? lines[i]->ValidateInputText_ID() : lines[i]->ValidateInputText_PW();
        return lines[i]->errType;
    };
    size_t checked = 1;
    eInputPopupErrorType popupErrorType = errorOf(0);
    while (popupErrorType == NONE && checked < lines.size() && !lines[checked]->Text().empty())
        popupErrorType = errorOf(checked++);
    popupErrorMsg->SetText(GetErrorMsg(popupErrorType));
    return popupErrorType == NONE && checked == lines.size();
}

bool InputPopup_LoginAccount::OnClickBackBtn() {
    return !*IntroUIStateData::isBackBtnBlock && AccountInputPopup::OnClickBackBtn();
}

bool InputPopup_LoginAccountKey::Check() {
    const int key = Text::Length(lines.at(0)->Text()), passKey = Text::Length(lines.at(1)->Text());
    const int complaint = key == 0       ? NoAccountKeyText
                          : key != 8     ? AccountKeyLengthText
                          : passKey == 0 ? NoPassKeyText
                          : passKey > 12 ? PassKeyTooLongText
                                         : 0;
    popupErrorMsg->SetText(complaint ? cText::GetText(complaint) : "");
    return !complaint;
}

bool InputPopup_Signature::Check() { return lines.at(0)->ValidateInputText(lines[0]->inputText->emptyDisplayText); }

void AccountKeyInfoPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("Description", Description);
}

void AccountKeyInfoPopup::SetScreen(const OpenRequest& data) {
    const auto value = [&](const char* key) {
        return CustomTextMesh::StripSymbols(RequestAs<CreateData>(data).Get<std::string>(key));
    };
    std::string text = cText::GetText(AccountKeysText, "");
    if (text.empty()) text = "Account Key: {0}\n Pass Key: {1}\nNeed Translation: LangID(269870)";
    Description->SetText(TextReplacer()
                             .SetText(text)
                             .AddValue("{0}", value("AccountKey"))
                             .AddValue("{1}", value("AccountPassKey"))
                             .Replace());
}
