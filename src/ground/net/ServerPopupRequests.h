#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

#include <cstdint>
#include <functional>
#include <string>

/// Opens the popup for the queue of the authentication server.
struct GamePopup_AuthServerWaiting : UICreateData {
    GamePopup_AuthServerWaiting(int64_t waitingCode, int waitingCount, int waitingSeconds,
                                std::function<void()> cancelProcess)
        : waitingCode(waitingCode), waitingCount(waitingCount), waitingSeconds(waitingSeconds),
          cancelProcess(std::move(cancelProcess)) {}
    int64_t waitingCode;
    int waitingCount, waitingSeconds;
    std::function<void()> cancelProcess;
};

/// Opens the notice that the servers are down, with two buttons that open web pages.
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
    std::string title, leftBtnName, rightBtnName; // if empty, the template's texts stay
};
