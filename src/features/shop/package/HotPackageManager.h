#pragma once
#include "engine/Pending.h"
#include "ground/core/Singleton.h"
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

struct HotPackageItem {
    int seq = 0;
    std::string icon, name, imageUrl;
    int64_t startTime = 0, endTime = 0;
    int shop_tab = 0;
    bool always = false;
    uint8_t noticeType = 0;
};

struct Game_Popup_Hot_Package : UICreateData {
    Game_Popup_Hot_Package() : UICreateData(UIScreen::GAME_POPUP_HOT_PACKAGE) {}
};

/// The packages that are offered on entering.
class HotPackageManager : public SingletonGameObject<HotPackageManager> {
public:
    bool reserved = false;
    bool skipShowing() const { return PENDING("hot packages", false); } // hidden for today
    bool existHotPackage() const { return PENDING("hot packages", false); }
    void Init() { PENDING("hot packages"); }
    void AddHotPackageList(HotPackageItem item) { PENDING("hot packages"); }
    void Finish() { PENDING("hot packages"); }
};
