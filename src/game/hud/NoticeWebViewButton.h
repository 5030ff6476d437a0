#pragma once
#include "game/hud/placement/BFUIPlacement.h"

/// A button over the field that opens the web page with notices.
class NoticeWebViewButton : public InSlot<&BFUIPlacement::PlacementReference::webViewButton> {
public:
    std::string url;
    void OpenNoticeUI();
    void NameFields(Fields& f) override;
};
