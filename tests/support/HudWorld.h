#pragma once
#include "engine/Pixels.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/scenes/GameScene.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "tests/support/ground/Player.h"

/// The field's HUD only, without a server, map or character.
class HudWorld : public Playing<SampleWorld> {
protected:
    explicit HudWorld(const Start& start = {{}, true}) : Playing(start) {
        UseScreen(1280, 720);
        NetworkManager::Instance(); // starting the manager removes the HUD and opens the title
        Wait(1);
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Build();
    }
    static BattleFieldUI& Hud() { return *BattleFieldUI::Instance(); }
    void Build() {
        Hud(); // create the HUD first, as the next line raises an event that it needs
        BundlePatchManager::Instance()->OnDownloadEndAssetBundles();
        Hud().UpdateSceneDependentUIs(GameScene::Field);
        Wait(0.1);
    }
    void TurnTo(ScreenWrapper::ScreenMode mode) {
        ScreenWrapper::SetMode(mode);
        Wait(1);
    }
    static Vector2 At(std::string_view name) { return Node(name)->Position().XY() * PixelsPerUnit; }
    /// Returns the visible node with this name.
    static Ref<SceneObject> Node(std::string_view name) {
        for (SceneObject* each : Hud().Object().Tree(false))
            if (each->name == name) return each;
        return nullptr;
    }
};
