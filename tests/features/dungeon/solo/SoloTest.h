#pragma once
#include "features/dungeon/local/GameScene_PlayLocal.h"
#include "features/dungeon/local/LocalGameCommands.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/field/Veteran.h"
#include "tests/support/FieldTest.h"

/// A hero who can clear the first stages of the solo dungeons.
class SoloTest : public FieldTest {
protected:
    using FieldTest::FieldTest;

    static GameScene_PlayLocal& Scene() { return *GameScene_PlayLocal::Current(); }
    static const InfiniteTowerData& Stage(int floorSeq) {
        return *InfiniteTowerDataManager::Instance()->GetStageData(floorSeq);
    }
    bool Within(double seconds, const std::function<bool()>& done) {
        for (double left = seconds; !done(); left -= 0.1)
            if (left <= 0) return false;
            else Wait(0.1);
        return true;
    }
    /// Enters from the field, or from the result of another stage.
    void Enter(int floorSeq, eLocalGameType type) {
        LocalGameCommands::StartLocalGame(Stage(floorSeq), type);
        ASSERT_TRUE(IsInside());
    }
    bool IsInside() {
        return Within(20, [] { return GameScene_PlayLocal::Current() && !MapLoads(); });
    }
    /// Opens a window in the same way as the menu.
    void Open(const UIControlType* window) {
        OrvaneUIManager::OpenUIControl(window);
        Wait(1);
    }
};
