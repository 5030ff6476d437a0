#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

/// What the download minigame shows in the title window.
class MinigameUI : public Component {
public:
    void ShowGoToLobby() { PENDING("the minigame's view"); }
};
