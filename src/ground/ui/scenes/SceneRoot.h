#pragma once
#include "engine/SceneObject.h"

/// The component that makes an object a scene for GameSceneManager.
class SceneRoot : public Component {
public:
    virtual void Init() {}                   // called when the scene is complete
    virtual void OnGameStateInitialized() {} // called when a map is ready
    /// Called when the back key is pressed and no window is open. If it returns false, the player is asked whether to
    /// quit the game.
    virtual bool AskToLeave() { return false; }
};
