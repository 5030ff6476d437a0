#include "app/title/intro/popups/ServerPopups.h"

#include "engine/Text.h"
#include "engine/device/Device.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"

COMPONENT(AuthServerWaitingPopup);
COMPONENT(ServerMaintenancePopup);

static constexpr int PlayersAheadText = 263263, NextTryText = 263264;

void AuthServerWaitingPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("waitingCountTMesh", waitingCountTMesh);
    f("waitingTimeTMesh", waitingTimeTMesh);
    f.Action("OnClickCancelWaiting", &AuthServerWaitingPopup::OnClickCancelWaiting);
}

void AuthServerWaitingPopup::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIPopup::Init(data, bInitLocalPos);
    uiData = RequestAs<GamePopup_AuthServerWaiting>(data);
    CoroutineManager::Instance()->AddCoroutine(this, OnRefreshTime());
}

static std::string WithCount(int textId, int count) { return FilledText(textId, {{"{count}", count}}); }

Routine AuthServerWaitingPopup::OnRefreshTime() {
    for (; uiData->waitingSeconds >= 1; uiData->waitingSeconds--) {
        waitingCountTMesh->SetText(WithCount(PlayersAheadText, uiData->waitingCount));
        waitingTimeTMesh->SetText(WithCount(NextTryText, uiData->waitingSeconds));
        co_yield CoroutineManager::Wait(1);
    }
    CloseIfNotDestoried();
}

void AuthServerWaitingPopup::OnClickCancelWaiting() {
    if (uiData->cancelProcess) uiData->cancelProcess();
    CloseIfNotDestoried();
}

void ServerMaintenancePopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("noticeText", noticeText);
    f("Title", titleText);
    f("leftButtonName", leftButtonName);
    f("rightButtonName", rightButtonName);
    f.Action("OpenLeftUrl", &ServerMaintenancePopup::OpenLeftUrl);
    f.Action("OpenRightUrl", &ServerMaintenancePopup::OpenRightUrl);
}

// Stops the label from being translated again when the language changes.
static void Relabel(CommonTextLayout& label, const std::string& text) {
    if (text.empty()) return;
    label.m_bAutoInit_LanguageID = false;
    label.g_nLanguageID = 0;
    label.SetText(text);
}

void ServerMaintenancePopup::SetScreen(const OpenRequest& data) {
    uiData = RequestAs<GemePopup_ServerMaintenanceNotice>(data);
    noticeText->SetText(uiData->notice);
    Relabel(*titleText, uiData->title);
    Relabel(*leftButtonName, uiData->leftBtnName);
    Relabel(*rightButtonName, uiData->rightBtnName);
}

void ServerMaintenancePopup::Open(const std::string& url) {
    // The address may come from the server, so only web pages are opened.
    const std::string lower = Text::ToLower(url);
    if (lower.starts_with("https://") || lower.starts_with("http://")) Device::OpenUrl(url);
    if (const auto urlClick = uiData->urlClick) urlClick();
}

bool ServerMaintenancePopup::OnClickBackBtn() {
    const auto restart = uiData->urlClick;
    Close();
    if (restart) restart();
    return true;
}
