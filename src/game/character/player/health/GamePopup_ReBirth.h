#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

struct GameScene;

/// The request that opens the revival window.
struct GamePopup_ReBirth : UICreateData {
    explicit GamePopup_ReBirth(const GameScene* deathScene) : deathScene(deathScene) {}
    const GameScene* deathScene;
};
