#pragma once
#include "engine/Pending.h"
#include "engine/Scene.h"
#include "ground/core/scenes/GameScene_Base.h"

struct DCharSimpleInfo;

/// The scene of the prologue, which is played without the server.
class GameScene_Tutorial : public GameScene_Base {
public:
    struct Fighter;
    using GameScene_Base::Init;
    void Init(const DCharSimpleInfo& character) { PENDING("the prologue"); }

    static Ref<GameScene_Tutorial> Current() { return Scene::Find<GameScene_Tutorial>(); } // absent in other scenes
    Signal<> OnMonsterDie;
    void MonsterDoDamage(int monID, int mobid, int skillID) { PENDING("the prologue"); }
};
