#include "game/field/movement/PlayerMovementPacketSender.h"

#include "game/character/player/movement/ACharacterMovement.h"
#include "game/field/MultiGameManager.h"
#include "ground/core/scenes/GameSceneManager.h"
#include "ground/net/Protocol.h"

void PlayerMovementPacketSender::SendMovementPacket(bool isImmediately) {
    waiting = isImmediately ? 0 : waiting + 1;
    if (isImmediately) ProceedSend();
}

void PlayerMovementPacketSender::SendAll() {
    if (waiting == 0) return;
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
        const auto [x, y] = MultiGameManager::Instance()->requestMapData.mapPos();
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
