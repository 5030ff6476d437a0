#pragma once
#include "engine/Pending.h"
#include "ui/framework/windows/OrvaneUIWindow.h"

/// The talk with an NPC. Its request has "NPC_ID", an int, and "NIGHTMARE_SERVICE", an AccountNightmareInfo*.
class NewCommonTalkUI : public OrvaneUIWindow {
public:
    void OnStart() override;
};
