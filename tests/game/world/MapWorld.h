#pragma once
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/net/NetworkManager.h"
#include "tests/support/ground/Player.h"
#include "tests/support/ground/SampleWorld.h"

/// The sample maps without a server or a character; the camera follows an empty object.
class MapWorld : public Playing<SampleWorld> {
protected:
    static constexpr auto maps = OrvaneDataManager::mapDataManager;
    Ref<GameSettingsManager> world = GameSettingsManager::Instance();
    Ref<StageMapCamera> camera = StageMapCamera::Main();
    Ref<SceneObject> walker = SceneObject::Create("Walker");

    MapWorld() {
        NetworkManager::Instance(); // the manager clears the field when it starts, so start it first
        camera->SetFollowCharacter(walker);
        Frames(5);
    }
    void Frames(int count) {
        while (count-- > 0) Frame(0.02);
    }
    void Begin(int mapIndex) {
        world->SetMapData(maps->GetMAPDataByMapIndex(mapIndex));
        world->ProcessStartGame();
    }
    void Finish() {
        for (int frame = 0; frame < 200 && world->IsDuringMapProcess(); frame++) Frames(1);
        ASSERT_FALSE(world->IsDuringMapProcess());
    }
    void Enter(int mapIndex) {
        Begin(mapIndex);
        Finish();
    }
    void StandAt(float x, float y) { // in pixels
        walker->SetPosition({x / 100, -y / 100, 0});
        camera->SetCameraPosition(false);
        Frames(2);
    }
};
