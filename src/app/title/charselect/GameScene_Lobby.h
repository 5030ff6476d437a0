#pragma once
#include "game/hub/GameScene_Base.h"

struct DCharSimpleInfo;

/// The scene with the character window.
class GameScene_Lobby : public GameScene_Base {
public:
    static Ref<GameScene_Lobby> Current();

    /// Joins the world, or starts the prologue. The window stays open until the scene changes.
    void StartGameMap(const DCharSimpleInfo& selCharSimpleInfo, bool needTutorial);

    void Init() override;
    void OnDestroy() override;

private:
    Ref<OrvaneUIControl> charSelectUI;
};
