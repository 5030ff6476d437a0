#include "app/title/intro/IntroUIViews.h"

#include "app/title/intro/IntroUI.h"
#include "ground/core/ValueSets.h"

COMPONENT(BackGround_View);
COMPONENT(Notification_View);
COMPONENT(TessaryLogo_View);
COMPONENT(SplashLogo_View);
COMPONENT(TermsOfService_View);
COMPONENT(ServerLine_View);
COMPONENT(MainTitle_View);
COMPONENT(LoginType_View);
COMPONENT(ServerSelect_View);
COMPONENT(DownloadProgress_View);

void BackGround_View::NameFields(Fields& f) {
    f("main", main);
    f("mainOverwriteSprite", mainOverwriteSprite);
    f("mainOverwriteSpriteLoadTimeoutMinute", mainOverwriteSpriteLoadTimeoutMinute);
    f("title", title);
    f("bgMask", bgMask);
    f("blockMask", blockMask);
    f("maskCollider", maskCollider);
    f("backBtn", backBtn);
    f("backBtnImg", backBtnImg);
    f("backBtnCol", backBtnCol);
    f("fx", fx);
    f("verTxt", verTxt);
    f("copyright", copyright);
}

void Notification_View::NameFields(Fields& f) {
    f("bg01", bg01);
    f("bg02", bg02);
    f("txt", txt);
}

void TessaryLogo_View::NameFields(Fields& f) {
    f("img", img);
    f("btn", btn);
    f("CanSkip", CanSkip);
}

void TermsOfService_View::Term::NameFields(Fields& f) {
    f("row", row);
    f("checkMark", checkMark);
    f("checkBox", checkBox);
    f("detailBtn", detailBtn);
}

void TermsOfService_View::NameFields(Fields& f) {
    f("main", main);
    f("detail", detail);
    f("loading", loading);
    f("termsList", termsList);
    f("acceptBtn", acceptBtn);
    f("declineBtn", declineBtn);
    f("policyToggleBtn", policyToggleBtn);
    f("detailCloseBtn", detailCloseBtn);
    f("acceptTMesh", acceptTMesh);
    f("detailTitleTMesh", detailTitleTMesh);
    f("PolicyTextTemplate", PolicyTextTemplate);
    f("policyScrollArea", policyScrollArea);
}

void ServerLine_View::NameFields(Fields& f) {
    f("txt", txt);
    f("iconImg", iconImg);
    f("mark1", mark1);
    f("mark2", mark2);
    f.Optional("focus", focus);
}

void ServerLine_View::Show(const AuthServerList& server) {
    txt->SetText(IntroUI::ServerLine(server));
    iconImg->SetSprite(IntroUI::GetSpriteName(AuthServerList::ServerStatus->GetServerStatus(server.seqID)));
    mark1->SetActive(server.displayType == 1);
    mark2->SetActive(server.displayType == 2);
}

void MainTitle_View::NameFields(Fields& f) {
    f("prompt", prompt);
    f("controls", controls);
    f("update", update);
    f("startBtn", startBtn);
    f("changeBtn", changeBtn);
    f("accountKeyInfoBtn", accountKeyInfoBtn);
    f("changeServerBtn", changeServerBtn);
    f("updateAppBtn", updateAppBtn);
    f("currentServer", currentServer);
    f("m_SoundPlayData", m_SoundPlayData);
}

void LoginType_View::LoginTypeBtn::NameFields(Fields& f) {
    f("btn", btn);
    f("type", type);
}

void LoginType_View::NameFields(Fields& f) {
    f("loginTypeBtnArr", loginTypeBtnArr);
    f("title", title);
}

void ServerSelect_View::NameFields(Fields& f) {
    f("serverTemplate", serverTemplate);
    f("scrollArea", scrollArea);
}

void DownloadProgress_View::NameFields(Fields& f) {
    f("progressBar", progressBar);
    f("msgTxt", msgTxt);
    f("perTxt", perTxt);
    f("tipTxt", tipTxt);
}
