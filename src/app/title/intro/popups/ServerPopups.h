#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

class CommonTextLayout;

/// Opens the popup of the queue before the authentication server.
struct GamePopup_AuthServerWaiting : UICreateData {
    GamePopup_AuthServerWaiting(int64_t waitingCode, int waitingCount, int waitingSeconds,
                                std::function<void()> cancelProcess)
        : waitingCode(waitingCode), waitingCount(waitingCount), waitingSeconds(waitingSeconds),
          cancelProcess(std::move(cancelProcess)) {}
    int64_t waitingCode;
    int waitingCount, waitingSeconds;
    std::function<void()> cancelProcess;
};

/// Opens the notice that the servers are down, with two buttons that lead to pages.
struct GemePopup_ServerMaintenanceNotice : UICreateData {
    GemePopup_ServerMaintenanceNotice(std::string notice, std::string leftUrl, std::string rightUrl,
                                      std::function<void()> urlClick)
        : notice(std::move(notice)), leftUrl(std::move(leftUrl)), rightUrl(std::move(rightUrl)),
          urlClick(std::move(urlClick)) {}
    GemePopup_ServerMaintenanceNotice(std::string notice, std::string leftUrl, std::string rightUrl,
                                      std::string leftBtnName, std::string rightBtnName, std::string title,
                                      std::function<void()> urlClick)
        : GemePopup_ServerMaintenanceNotice(notice, leftUrl, rightUrl, urlClick) {
        this->title = title;
        this->leftBtnName = leftBtnName;
        this->rightBtnName = rightBtnName;
    }
    std::string notice, leftUrl, rightUrl;
    std::function<void()> urlClick;
    std::string title, leftBtnName, rightBtnName; // empty ones leave the template's
};

/// The player's place in the queue, and the seconds until the next try. The back key only closes it.
class AuthServerWaitingPopup : public OrvaneUIPopup {
public:
    Ref<CommonTextLayout> waitingCountTMesh, waitingTimeTMesh;
    std::optional<GamePopup_AuthServerWaiting> uiData;

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void OnClickCancelWaiting();
    void NameFields(Fields& f) override;

private:
    Routine OnRefreshTime();
};

class ServerMaintenancePopup : public OrvaneUIPopup {
public:
    Ref<CommonTextLayout> noticeText, titleText, leftButtonName, rightButtonName;
    std::optional<GemePopup_ServerMaintenanceNotice> uiData;

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void OpenLeftUrl() { Open(uiData->leftUrl); }
    void OpenRightUrl() { Open(uiData->rightUrl); }
    void Open(const std::string& url);
};
