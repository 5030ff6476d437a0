#pragma once
#include "ground/net/ServerPopupRequests.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

#include <optional>

class CommonTextLayout;

/// Shows the player's position in the queue, and the seconds until the next attempt. The back key only closes the
/// popup.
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
    bool OnClickBackBtn() override; // restarts the app like the buttons, as no sign-in is running any more
    void NameFields(Fields& f) override;

private:
    void OpenLeftUrl() { Open(uiData->leftUrl); }
    void OpenRightUrl() { Open(uiData->rightUrl); }
    void Open(const std::string& url);
};
