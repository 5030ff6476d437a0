#pragma once
#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/party/GameScene_PlayDungeon.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "sample/server/dungeon/PartyRuns.h"
#include "tests/support/FieldTest.h"

/// A player in party dungeons, with access to the state on the server.
class PartyDungeonTest : public FieldTest {
protected:
    using State = GameScene_PlayDungeon::eDungeonState;
    using Enter = DungeonCommands::eMultiDungeonEnterType;

    static GameScene_PlayDungeon& Scene() { return *GameScene_PlayDungeon::Current(); }
    static const DungeonData& Row(int dungeonId) {
        return *DungeonDataManager::Instance()->GetDungeonInfoDataByID(dungeonId);
    }
    /// Enters the waiting room.
    void GoInto(int dungeonId, Enter how = Enter::ENTER) {
        DungeonCommands::Request_EnterMultiDungeon(how, Row(dungeonId));
        UntilState(State::WAITING_ROOM);
        Wait(2);
    }
    void UntilState(State state, double seconds = 40) {
        for (double waited = 0; waited < seconds; waited += 0.25) {
            const auto scene = GameScene_PlayDungeon::Current();
            if (scene && scene->curState() == state) return;
            Wait(0.25);
        }
        const auto scene = GameScene_PlayDungeon::Current();
        FAIL() << "the dungeon is " << (scene ? EnumName(scene->curState()) : "not there") << ", not "
               << EnumName(state);
    }
    /// Makes the hero kill all monsters of the stage.
    void ClearStage();
};
