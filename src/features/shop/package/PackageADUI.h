#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

struct Game_Popup_PackageAD : UICreateData {
    explicit Game_Popup_PackageAD(std::function<void()> onClose)
        : UICreateData(UIScreen::GAME_POPUP_PACKAGEAD), onClose(std::move(onClose)) {}
    std::function<void()> onClose;
};

/// Advertises packages on entering the game.
class PackageADUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
};
