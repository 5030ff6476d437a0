#pragma once
#include "engine/Pending.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

/// The window of the dungeons that are played alone.
class ExpDungeonMainUI : public OrvaneUIWindow {
public:
    void SetTab(int tab) { PENDING("the solo dungeons' window"); }
};
