#pragma once
#include "app/patch/minigame/NewCharacterController.h"

namespace Minigame {

/// Builds the character from built-in parts. Its clips, effects and sounds are loaded in later frames.
Ref<NewCharacterController> CreatePlayer(Ref<SceneObject> parent, Vector3 position,
                                         std::shared_ptr<MapPhsysics::PhysSystem> world);

} // namespace Minigame
