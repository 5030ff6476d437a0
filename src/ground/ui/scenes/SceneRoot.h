#pragma once
#include "engine/SceneObject.h"

/// What makes an object a scene that GameSceneManager can show.
class SceneRoot : public Component {
public:
    virtual void Init() {}                   // the scene is complete
    virtual void OnGameStateInitialized() {} // a map is ready
    /// The back key was pressed and no window is open. False: it asks whether to quit the game.
    virtual bool AskToLeave() { return false; }
};
