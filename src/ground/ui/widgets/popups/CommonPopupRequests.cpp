/*
 * Fills the requests that carry texts, callbacks and settings to the popups. The constructors only
 * store what they get; AskToPay is the one function here that also opens a popup, by way of
 * AskWithPrice. Shorter constructors call a fuller one of the same class with defaults such as an
 * empty title, so the fields are set in one place. Default texts are looked up when the request is
 * created, so a request keeps them even if the texts change later.
 */
#include "ground/ui/widgets/popups/CommonPopupRequests.h"

#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"

static constexpr int NoticeText = 260101;

using std::string;

// The empty string takes the place of the title and thereby selects the constructor with two
// texts.
CommonPopup_Yes_Normal::CommonPopup_Yes_Normal(string msg, PopupAction OnClick, E_POPUP_TYPE ePopupType)
    : CommonPopup_Yes_Normal("", msg, OnClick, ePopupType) {}
CommonPopup_Yes_Normal::CommonPopup_Yes_Normal(string title, string msg, PopupAction OnClick, E_POPUP_TYPE ePopupType)
    : titleName(title), msg(msg), OnClick(OnClick), m_ePopupType(ePopupType) {}

CommonPopup_YesOrNo_Normal::CommonPopup_YesOrNo_Normal(string msg, PopupAction OnClick, PopupAction OnCancelClick,
                                                       string yesText, string noText, E_POPUP_TYPE ePopupType,
                                                       bool isBackButtonSkipEvent)
    : CommonPopup_YesOrNo_Normal(msg, "", OnClick, OnCancelClick, yesText, noText, ePopupType, isBackButtonSkipEvent) {}
// An empty button text stands for the default, so a caller can change one button alone: "" and
// "Later" give the usual Ok text beside "Later". The emphasised text has no default and stays
// empty if none is given.
CommonPopup_YesOrNo_Normal::CommonPopup_YesOrNo_Normal(string msg, string emphasisMsg, PopupAction OnClick,
                                                       PopupAction OnCancelClick, string yesText, string noText,
                                                       E_POPUP_TYPE ePopupType, bool isBackButtonSkipEvent)
    : yesName(yesText.empty() ? cText::GetText(ButtonTexts::Ok) : yesText),
      noName(noText.empty() ? cText::GetText(ButtonTexts::Cancel) : noText), msg(msg), OnClick(OnClick),
      OnCancelClick(OnCancelClick), isBackButtonSkipEvent(isBackButtonSkipEvent), m_ePopupType(ePopupType),
      emphasisMsg(emphasisMsg) {}

// The price is a finished text, so the caller decides on its format.
CommonPopup_YesOrNo_Show_Price::CommonPopup_YesOrNo_Show_Price(string msg, PopupAction OnClick, string price,
                                                               const PayType* payType)
    : CommonPopup_YesOrNo_Show_Price(msg, "", OnClick, price, payType) {}
CommonPopup_YesOrNo_Show_Price::CommonPopup_YesOrNo_Show_Price(string msg, string emphasisMsg, PopupAction OnClick,
                                                               string price, const PayType* payType)
    : msg(msg), OnClick(OnClick), price(price), payType(payType), emphasisMsg(emphasisMsg) {}

void AskToPay(const string& thing, int price, const PayType* payType, PopupAction onYes, const string& note) {
    constexpr int payText = 260483;
    // The line break before the note is added only if there is a note, so that the question
    // doesn't end with an empty line. "Sword" with the note "Once a day" gives three lines, and
    // without the note two. The price isn't part of this text, but is passed separately.
    const string question = Format("{0}\n{1}{2}{3}", thing, cText::GetText(payText), note.empty() ? "" : "\n", note);
    AskWithPrice(question, price, payType, std::move(onYes));
}

// Without a title of its own, the popup gets the notice text as its title and a colour with all
// four components at 1.
CommonPopup_Infor::CommonPopup_Infor(string text, float delay, PopupAction OnClose)
    : CommonPopup_Infor(cText::GetText(NoticeText), {1, 1, 1, 1}, text, delay, OnClose) {}
CommonPopup_Infor::CommonPopup_Infor(string title, Color titleBottomColor, string text, float delay,
                                     PopupAction OnClose)
    : text(text), titleBottomColor(titleBottomColor), title(title), delay(delay), OnClose(OnClose) {}

// Both texts are taken as they are; unlike CommonPopup_Infor, an omitted title isn't possible
// here, and an empty one isn't replaced.
CommonPopup_Infor_DoubleLine::CommonPopup_Infor_DoubleLine(string strTextTitle, string strTextDiscribe, float delay,
                                                           PopupAction OnClose)
    : strTextTitle(strTextTitle), strTextDiscribe(strTextDiscribe), delay(delay), OnClose(OnClose) {}

// The only one of these constructors that can ask for a password field. It sets neither a title
// nor a cancel callback, which keep the defaults of their fields.
CommonPopup_InputText::CommonPopup_InputText(string msg, OnText OnClick, int keyboardType, int maxStringCount,
                                             bool isPasswordField)
    : msg(msg), OnClick(OnClick), inputKeyboardType(keyboardType), isPasswordField(isPasswordField),
      maxStringCount(maxStringCount) {}
// The empty PopupAction is needed to select the constructor with OnCancel. Without it, the
// arguments would match this constructor again.
CommonPopup_InputText::CommonPopup_InputText(string title, string msg, OnText OnClick, int keyboardType,
                                             int maxStringCount)
    : CommonPopup_InputText(title, msg, OnClick, PopupAction(), keyboardType, maxStringCount) {}
// isPasswordField isn't set here and keeps the default of its field.
CommonPopup_InputText::CommonPopup_InputText(string title, string msg, OnText OnClick, PopupAction OnCancel,
                                             int keyboardType, int maxStringCount)
    : titleName(title), msg(msg), OnClick(OnClick), OnCancel(OnCancel), inputKeyboardType(keyboardType),
      maxStringCount(maxStringCount) {}

CommonPopup_CountDown::CommonPopup_CountDown(string msg, int countDownSecond, PopupAction OnClick,
                                             PopupAction OnCountDownOver)
    : CommonPopup_CountDown("", msg, countDownSecond, OnClick, OnCountDownOver) {}
// Nothing is counted here; the request only carries the number of seconds and both callbacks, one
// for the click and one for the end of the countdown.
CommonPopup_CountDown::CommonPopup_CountDown(string title, string msg, int countDownSecond, PopupAction OnClick,
                                             PopupAction OnCountDownOver)
    : titleName(title), msg(msg), countDownSecond(countDownSecond), OnClick(OnClick), OnCountDownOver(OnCountDownOver) {
}

// This request and the loading requests below name their screen themselves through ScreenRequest.
// AskWithPrice, in contrast, passes the control type beside its request.
CommonPopup_Highlight::CommonPopup_Highlight(PopupAction OnCloseAction, Ref<SceneObject> trTarget, float depth)
    : ScreenRequest(UIScreen::COMMON_POPUP_HIGHLIGHT), OnCloseAction(OnCloseAction), trTarget(trTarget), depth(depth) {}

CommonPopup_Loading_Game::CommonPopup_Loading_Game() : ScreenRequest(UIScreen::COMMON_POPUP_LOADING_GAME) {}
CommonPopup_Loading_Party::CommonPopup_Loading_Party() : ScreenRequest(UIScreen::COMMON_POPUP_LOADING_PARTY) {}

CommonPopup_Loading_Network::CommonPopup_Loading_Network(string cmd)
    : ScreenRequest(UIScreen::COMMON_POPUP_LOADING_NETWORK), cmd(cmd) {}
