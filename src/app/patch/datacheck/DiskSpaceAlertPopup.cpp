#include "game/hud/BattleFieldUI.h"
#include "game/hud/ExtraDownloadUI.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

/// Starts the download of optional data and closes immediately, without showing anything.
class DiskSpaceAlertPopup : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override {
        OrvaneUIControl::Init(data, bInitLocalPos);
        const auto widget = BattleFieldUI::Instance()->ExtraDownloadUI;
        if (widget && widget->CheckUpdate()) widget->UpdateNewBundle();
        Close();
    }
};

COMPONENT(DiskSpaceAlertPopup);
