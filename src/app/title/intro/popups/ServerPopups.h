#pragma once
#include "ground/net/ServerPopupRequests.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

#include <optional>

class CommonTextLayout;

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
    bool OnClickBackBtn() override; // restarts, as the buttons do: nobody is signing in any more
    void NameFields(Fields& f) override;

private:
    void OpenLeftUrl() { Open(uiData->leftUrl); }
    void OpenRightUrl() { Open(uiData->rightUrl); }
    void Open(const std::string& url);
};
