#pragma once
#include "app/patch/minigame/NewCharacterController.h"

namespace Minigame {

/// Puts the character together from built-in parts. Its clips, effects and sounds follow in later frames.
Ref<NewCharacterController> CreatePlayer(Ref<SceneObject> parent, Vector3 position,
                                         std::shared_ptr<MapPhsysics::PhysSystem> world);

} // namespace Minigame
