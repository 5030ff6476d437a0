#pragma once
#include "engine/Scene.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/db/OrvaneDB.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/FieldTest.h"
#include "tests/support/Pad.h"

class PlacesTest : public FieldTest {
protected:
    static constexpr int Town = 101, Meadow = 102, Woods = 103;
    static constexpr auto maps = OrvaneDataManager::mapDataManager;

    void Enter(const Hero& hero) {
        UseScreen(1280, 720);
        Join(hero);
        for (int i = 0; i < 16; i++) Step(0.3); // until the map's banner has disappeared
    }
    void PushUp(double seconds = 0.1) { PushPad(*this, {0, 40}, seconds); }
    static int Here() { return GameSettingsManager::Instance()->CurCurMapData()->MapIndex; }
    /// Returns the client's own record, so that a test can change it.
    static MAPEVENT& Event(int no) {
        for (const MAPEVENT& event : maps->GetDataList_MAPEVENT(1))
            if (event.No == no) return const_cast<MAPEVENT&>(event);
        throw std::out_of_range("no such map event");
    }
};
