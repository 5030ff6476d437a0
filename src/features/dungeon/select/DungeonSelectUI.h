#pragma once
#include "engine/Pending.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

struct DungeonData;

/// Where a party dungeon and its grade are chosen.
class DungeonSelectUI : public OrvaneUIControl {
public:
    void ShowDungeonTab(const DungeonData& dungeon) { PENDING("the choice of party dungeons"); }
};
