#pragma once
#include "engine/Clock.h"
#include "game/director/BattleDisplay.h"
#include "game/director/ScreenFilter.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "tests/game/effects/WithStills.h"
#include "tests/game/monster/MonsterTest.h"

template <class World>
class Directing : public World, public DirectorTypes {
protected:
    using enum eOrvaneCameraType;
    using Curve = AnimCurveType;
    using Alert = eScreenAlertType;
    static BattleDisplay& Director() { return *BattleDisplay::Instance(); }
    static Kit2dCamera& MainCamera() { return *Director().mainCam.camera; }
    static float Zoom() { return MainCamera().ZoomFactor(); }
    static Vector3 FollowOffset() { return StageMapCamera::Main()->FollowOffset(); }
    Action Counted() {
        return [this] { calls++; };
    }
    int calls = 0;
};

using DirectorTest = Directing<Playing<SampleWorld>>;

class DirectorInFieldTest : public Directing<WithStills<MonsterTest>> {
protected:
    void InTheMeadow() {
        Join({.level = 20, .map = meadow});
        Wait(5); // until the map's name has disappeared
    }
};
