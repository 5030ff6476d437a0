#pragma once
#include "engine/Pending.h"
#include "ground/core/scenes/GameScene_Base.h"

/// A house.
class GameScene_House : public GameScene_Base {
public:
    using GameScene_Base::Init;
    void Init(Ref<class OrvaneOnline_StageBatcher> stageBatcher) { PENDING("the furniture and pets of a house"); }
    void ExitHouse() { PENDING("leaving a house"); }
};
