#pragma once
#include "engine/Vector.h"
#include "ground/ui/framework/manager/UICreateData.h"

#include <functional>
#include <string>

// Requests that open the common popups. An empty title or emphasis isn't shown, and an empty callback isn't called.

class SceneObject;
struct PayType;
enum class E_POPUP_TYPE : int { POPUP_TYPE_NONE = 0, PORTAL_QUEST_NOTICE = 1 };
using PopupAction = std::function<void()>;

/// For COMMON_POPUP_YES_NORMAL.
struct CommonPopup_Yes_Normal : UICreateData {
    explicit CommonPopup_Yes_Normal(std::string msg, PopupAction OnClick = {}, E_POPUP_TYPE ePopupType = {});
    CommonPopup_Yes_Normal(std::string title, std::string msg, PopupAction OnClick, E_POPUP_TYPE ePopupType = {});
    std::string titleName, msg;
    PopupAction OnClick;
    E_POPUP_TYPE m_ePopupType;
};

/// For COMMON_POPUP_YESorNO_NORMAL. By default, the buttons are labelled OK and Cancel.
struct CommonPopup_YesOrNo_Normal : UICreateData {
    CommonPopup_YesOrNo_Normal(std::string msg, PopupAction OnClick, PopupAction OnCancelClick = {},
                               std::string yesText = {}, std::string noText = {}, E_POPUP_TYPE ePopupType = {},
                               bool isBackButtonSkipEvent = false);
    CommonPopup_YesOrNo_Normal(std::string msg, std::string emphasisMsg, PopupAction OnClick,
                               PopupAction OnCancelClick = {}, std::string yesText = {}, std::string noText = {},
                               E_POPUP_TYPE ePopupType = {}, bool isBackButtonSkipEvent = false);
    std::string titleName, yesName, noName, msg;
    PopupAction OnClick, OnCancelClick;
    bool isBackButtonSkipEvent; // the back key closes the popup without calling OnCancelClick
    E_POPUP_TYPE m_ePopupType;
    std::string emphasisMsg;
};

/// For COMMON_POPUP_YESorNO_SHOW_PRICE. The price must be a whole number.
struct CommonPopup_YesOrNo_Show_Price : UICreateData {
    CommonPopup_YesOrNo_Show_Price(std::string msg, PopupAction OnClick, std::string price, const PayType* payType);
    CommonPopup_YesOrNo_Show_Price(std::string msg, std::string emphasisMsg, PopupAction OnClick, std::string price,
                                   const PayType* payType);
    std::string titleName, msg;
    PopupAction OnClick;
    std::string price;
    const PayType* payType;
    std::string emphasisMsg;
};

/// Asks whether to pay this price for something. `note` is shown below the question.
void AskToPay(const std::string& thing, int price, const PayType* payType, PopupAction onYes,
              const std::string& note = {});

/// For COMMON_POPUP_INFOR_POPUP, which closes after `delay` seconds in real time.
struct CommonPopup_Infor : UICreateData {
    CommonPopup_Infor(std::string text, float delay, PopupAction OnClose = {});
    CommonPopup_Infor(std::string title, Color titleBottomColor, std::string text, float delay,
                      PopupAction OnClose = {});
    std::string text;
    Color titleBottomColor;
    std::string title;
    float delay;
    PopupAction OnClose;
};

/// For COMMON_POPUP_INFOR_DOUBLELINE_POPUP, which closes after `delay` seconds of game time.
struct CommonPopup_Infor_DoubleLine : UICreateData {
    CommonPopup_Infor_DoubleLine(std::string strTextTitle, std::string strTextDiscribe, float delay,
                                 PopupAction OnClose = {});
    std::string strTextTitle, strTextDiscribe;
    float delay;
    PopupAction OnClose;
};

/// For COMMON_POPUP_INPUT_TEXT. Keyboard type 0 is the default.
struct CommonPopup_InputText : UICreateData {
    using OnText = std::function<void(const std::string&)>;
    CommonPopup_InputText(std::string msg, OnText OnClick, int keyboardType, int maxStringCount, bool isPasswordField);
    CommonPopup_InputText(std::string title, std::string msg, OnText OnClick, int keyboardType, int maxStringCount);
    CommonPopup_InputText(std::string title, std::string msg, OnText OnClick, PopupAction OnCancel, int keyboardType,
                          int maxStringCount);
    std::string titleName, msg;
    OnText OnClick;
    PopupAction OnCancel;
    int inputKeyboardType;
    bool isPasswordField = false;
    int maxStringCount;
};

/// No popup uses this request.
struct CommonPopup_CountDown : UICreateData {
    CommonPopup_CountDown(std::string msg, int countDownSecond, PopupAction OnClick, PopupAction OnCountDownOver);
    CommonPopup_CountDown(std::string title, std::string msg, int countDownSecond, PopupAction OnClick,
                          PopupAction OnCountDownOver);
    std::string titleName, msg;
    int countDownSecond;
    PopupAction OnClick, OnCountDownOver;
};

// These requests name their screen, and with it the window type.

/// Brings an object in front of a dark background.
struct CommonPopup_Highlight : ScreenRequest {
    CommonPopup_Highlight(PopupAction OnCloseAction, Ref<SceneObject> trTarget, float depth);
    PopupAction OnCloseAction;
    Ref<SceneObject> trTarget;
    float depth;
};

struct CommonPopup_Loading_Game : ScreenRequest {
    CommonPopup_Loading_Game();
};

struct CommonPopup_Loading_Party : ScreenRequest {
    CommonPopup_Loading_Party();
};

struct CommonPopup_Loading_Network : ScreenRequest {
    explicit CommonPopup_Loading_Network(std::string cmd);
    std::string cmd; // the command whose reply is awaited
};
