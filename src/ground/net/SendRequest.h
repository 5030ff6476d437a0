#pragma once
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

/// Sends a request. On success, passes the reply to ProccessPart. If showResult is set, then opens the window and calls
/// ShowUIPart.
inline void SendRequest(const Protocol* RequestProtocol, const std::shared_ptr<GSObject>& gsParam,
                        std::function<void(const std::shared_ptr<GSObject>&)> ProccessPart,
                        std::function<void()> ShowUIPart, bool showResult, const UIControlType* uiType,
                        OpenRequest createData) {
    RequestProtocol->Send(gsParam, [=](bool isSuccess, const auto& reply, auto) {
        if (!isSuccess) return;
        if (ProccessPart) ProccessPart(reply);
        if (!showResult) return;
        OrvaneUIManager::OpenUIControl(uiType, createData);
        if (ShowUIPart) ShowUIPart();
    });
}
