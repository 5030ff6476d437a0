#pragma once
#include "engine/Pending.h"
#include "title/IntroInfo.h"
#include "ui/framework/OrvaneUIControl.h"

enum class eStoreType : int;

/// The title window.
class IntroUI : public OrvaneUIControl {
public:
    // Its share of the server status.
    virtual void OnLoadIntroInfos(const std::vector<IntroInfo>& infos) { PENDING("the title's event image"); }
    virtual void OnLoadUpdateInfo(const std::function<bool(eStoreType, int)>& canUpdateFunc) {
        PENDING("the title's update button");
    }
};
