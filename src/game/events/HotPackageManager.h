#pragma once
#include "engine/DateTime.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

struct HotPackageItem {
    enum E_NOTICE_TYPE : uint8_t { NPC_ID = 0, EVENT_SEQ = 1 };
    int seq = 0; // its place among the others
    std::string icon, name, imageUrl;
    int64_t startTime = 0, endTime = 0; // as the server tells times
    int shop_tab = 0;                   // a ShopTabType; of an event its number
    bool always = false;                // without an end
    uint8_t noticeType = NPC_ID;

    TimeSpan Left() const; // by the server's clock
    bool IsNews() const;   // it ends, or the player hasn't seen its window since it came
};

struct Game_Popup_Hot_Package : ScreenRequest {
    Game_Popup_Hot_Package() : ScreenRequest(UIScreen::GAME_POPUP_HOT_PACKAGE) {}
};

/// What the server advertises on entering.
class HotPackageManager : public SingletonGameObject<HotPackageManager> {
public:
    PerHero<std::vector<HotPackageItem>> HotPackageList; // by seq
    PerHero<bool> reserved = false;                      // to be shown
    bool existHotPackage() const { return !HotPackageList->empty(); }

    // The first join tells them.
    void AddHotPackageList(HotPackageItem item); // one that has ended is dropped
    void Finish();                               // news among them greets the player

    bool skipShowing() const; // hidden for today
    void NotSeenToday(bool value);
};
