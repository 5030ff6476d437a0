#pragma once
#include "engine/Pixels.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/gathering/GatheringManager.h"
#include "game/gathering/GatheringResource.h"
#include "tests/support/ground/Player.h"
#include "user/character/OwnData.h"

/// The middle of the virtual joystick, for Press and Move.
inline Vector2 PadPlace() {
    return UIInputManager::Instance()->vPad.PadSceneObject()->Position().XY() * PixelsPerUnit;
}

/// Moves the joystick by `way`, in layout pixels; 40 are enough to run.
inline void PushPad(Player& player, Vector2 way, double seconds = 0.1) {
    player.Press(PadPlace());
    player.Move(PadPlace() + way);
    player.Wait(seconds);
    player.Lift();
}

/// Pulls the lever of the capsule machine. A moment later a prize drops, to be opened by a tap.
inline void PullTheLever(Player& player) {
    player.Press({0, -60});
    player.Move({70, -60});
    player.Wait(0.1);
    player.Lift();
}

/// Moves to the map's first gathering point of this kind and starts gathering; null if there is none.
inline Ref<GatheringResource> GatherFrom(Player& player, int kind) {
    const auto point = GatheringManager::Instance()->PointOfKind(kind);
    if (!point) return nullptr;
    const Vector3 at = point->Object().Position();
    OwnCharacter()->playerMovement->SetToPosition(at.x - 0.2f, at.y + 0.3f);
    player.Wait(0.7);
    PushPad(player, {0, 40});
    return point;
}
