#include "game/character/player/movement/PlayerMovementPacketSender.h"

#include "game/character/player/movement/ACharacterMovement.h"
#include "game/hub/Channel.h"
#include "game/hud/notices/NoticeTurn.h"
#include "ground/net/Protocol.h"
#include "ground/ui/scenes/GameSceneManager.h"

// During a map change, the server already has the hero on the new map, and would misinterpret a position on the old
// one. So packets are held back, and only sent if the hero stays on the old map.

void PlayerMovementPacketSender::SendMovementPacket(bool isImmediately) {
    const bool leavesNow = isImmediately && !IsOnTheWay();
    waiting = leavesNow ? 0 : waiting + 1;
    if (leavesNow) ProceedSend();
}

void PlayerMovementPacketSender::SendAll() {
    if (waiting == 0 || IsOnTheWay()) return;
    waiting--;
    const auto [x, y] = playerMovement->PlayerPosition();
    sendPacket.SetPosition(x, y);
    ProceedSend();
}

void PlayerMovementPacketSender::ProceedSend() {
    const auto scenes = GameSceneManager::Instance();
    if (scenes->CurScene() == GameScene::LocalDungeon || scenes->CurScene() == GameScene::Tutorial) return;
    const CharacterStateContainer& state = *playerMovement->CharacterState;
    if (scenes->CurScene() == GameScene::MultiDungeon && scenes->isPlayingMapEvent) {
        const auto [x, y] = NextMap().mapPos();
        sendPacket.SetValues(MovementPacketType::Idle, {}, {}, false, x, y, state.facingDirection);
    }
    if (playerMovement->overrideValues.toggle || state.isAttacking) return;

    const auto bytes = std::make_shared<ByteArray>();
    bytes->WriteInt(state.characterID);
    sendPacket.AppendToByteArray(*bytes);
    if (sendPacket.packetType == MovementPacketType::JumpUp) sendPacket.AppendJumpFallStartPosToByteArray(*bytes);
    const auto request = std::make_shared<GSObject>();
    request->PutByteArray("1", bytes);
    Protocol::REQUEST_FIELD_MOVE_USER->Send(request);
    if (sendPacket.packetType != MovementPacketType::Blocked) isBlocked = false;
}
