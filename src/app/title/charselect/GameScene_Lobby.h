#pragma once
#include "game/hub/GameScene_Base.h"

struct DCharSimpleInfo;

/// The scene of the character window.
class GameScene_Lobby : public GameScene_Base {
public:
    static Ref<GameScene_Lobby> Current();

    /// Joins the world, or plays the prologue. The window stays until the scene is replaced.
    void StartGameMap(const DCharSimpleInfo& selCharSimpleInfo, bool needTutorial);

    void Init() override;
    void OnDestroy() override;

private:
    Ref<OrvaneUIControl> charSelectUI;
};
