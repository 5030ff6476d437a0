/*
 * Defines the steps of the title screen and the window that goes through them. The window takes
 * the server status through two virtual handlers, which a derived title window can override.
 */
#pragma once
#include "engine/Pending.h"
#include "engine/PerRun.h"
#include "net/IntroInfo.h"
#include "ui/framework/windows/OrvaneUIControl.h"

enum class eStoreType : int;

enum class IntroStateType : int {
    NONE, TESSARY_LOGO, SPLASH_LOGO, SDK_INIT, TERMS_OF_SERVICE, MAIN_SCREEN, SELECT_LOGIN_TYPE, SELECT_SERVER_TYPE,
    WAIT_SERVER_CONNECT, DOWNLOAD_PROGRESS,
};

/// The title window.
class IntroUI : public OrvaneUIControl {
public:
    using eStateType = IntroStateType;
    struct IntroUIStateData {
        // Static, so it belongs to no single window: a title window opened later in the same run
        // finds the state that an earlier one left.
        inline static PerRun<eStateType> curUIStateType; // the state last shown
    };

    // Its share of the server status.
    virtual void OnLoadIntroInfos(const std::vector<IntroInfo>& infos) { PENDING("the title's event image"); }
    // The callback answers for a store type and a number whether an update is possible.
    virtual void OnLoadUpdateInfo(const std::function<bool(eStoreType, int)>& canUpdateFunc) {
        PENDING("the title's update button");
    }
};
