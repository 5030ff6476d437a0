#pragma once
#include "engine/DateTime.h"
#include "ground/core/PerHero.h"
#include "ground/core/Singleton.h"
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

struct HotPackageItem {
    enum E_NOTICE_TYPE : uint8_t { NPC_ID = 0, EVENT_SEQ = 1 };
    int seq = 0; // position in the list
    std::string icon, name, imageUrl;
    int64_t startTime = 0, endTime = 0; // in the server's time format
    int shop_tab = 0;                   // a ShopTabType, or the event's number
    bool always = false;                // the offer never ends
    uint8_t noticeType = NPC_ID;

    TimeSpan Left() const; // time until the offer ends, in server time
    bool IsNews() const;   // true if the offer ends at some time, or if the player hasn't seen it yet
};

struct Game_Popup_Hot_Package : ScreenRequest {
    Game_Popup_Hot_Package() : ScreenRequest(UIScreen::GAME_POPUP_HOT_PACKAGE) {}
};

/// Offers that the server advertises when the player enters the field.
class HotPackageManager : public SingletonGameObject<HotPackageManager> {
public:
    PerHero<std::vector<HotPackageItem>> HotPackageList; // sorted by seq
    PerHero<bool> reserved = false;                      // whether to show the window
    bool existHotPackage() const { return !HotPackageList->empty(); }

    // Called during the first join.
    void AddHotPackageList(HotPackageItem item); // ignored if it has ended
    void Finish();                               // reserves the window if any of the offers is news

    bool skipShowing() const; // the player chose not to see the window again today
    void NotSeenToday(bool value);
};
