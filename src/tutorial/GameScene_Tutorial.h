#pragma once
#include "core/scenes/GameScene_Base.h"
#include "engine/Pending.h"

struct DCharSimpleInfo;

/// The scene of the prologue, which is played without the server.
class GameScene_Tutorial : public GameScene_Base {
public:
    using GameScene_Base::Init;
    void Init(const DCharSimpleInfo& character) { PENDING("the prologue"); }
};
