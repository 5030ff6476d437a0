#pragma once
#include "game/hud/placement/BFUIPlacement.h"

/// Over the field: opens the page of notices.
class NoticeWebViewButton : public InSlot<&BFUIPlacement::PlacementReference::webViewButton> {
public:
    std::string url;
    void OpenNoticeUI();
    void NameFields(Fields& f) override;
};
