#include "game/character/player/movement/PlayerMulti.h"

#include "engine/Clock.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/MultiPlayerMovement.h"

COMPONENT(PlayerMulti);

using Kind = MovementPacketType;

/// The facing direction sent for walking, climbing and being blocked. It isn't used, as the input already gives the
/// direction.
static constexpr int AnyFacing = 1;

void PlayerMulti::SetupEvents(const Ref<PlayerCharacterInit>& root) {
    playerMovement = root->playerMovement;
    multiMovement = root->multiPlayerMovement;
    playerAttack = root->playerAttack;
    packetSender.Init(playerMovement);
    if (root->IsPlayer()) SetPlayerEvents();
}

void PlayerMulti::SetPlayerEvents() {
    using M = ACharacterMovement;
    static constexpr std::pair<Signal<> M::*, void (PlayerMulti::*)(bool)> queued[] = {
        {&M::OnEnterIdle, &PlayerMulti::SendIdlePacket},
        {&M::OnEnterMove, &PlayerMulti::SendMovePacket},
        {&M::OnChangeMovingDirection, &PlayerMulti::SendMovePacket},
        {&M::OnFallDown, &PlayerMulti::SendFallPacket},
        {&M::OnFirstJump, &PlayerMulti::SendJumpPacket},
        {&M::OnClimbHori, &PlayerMulti::SendClimbHPacket},
        {&M::OnChangeHClimbingDirection, &PlayerMulti::SendClimbHPacket},
        {&M::OnClimbIdle, &PlayerMulti::SendClimbIdlePacket},
        {&M::OnClimbVert, &PlayerMulti::SendClimbVPacket},
        {&M::OnChangeVClimbingDirection, &PlayerMulti::SendClimbVPacket},
        {&M::OnChangeFacingDirection, &PlayerMulti::SendChangeFacingDirectionPacket},
        {&M::OnMovementBlocked, &PlayerMulti::SendMovementBlockedPacket},
        {&M::OnLandMapBottom, &PlayerMulti::SendMapBottom},
    };
    for (const auto& row : queued)
        ((*playerMovement).*row.first).Add(this, [this, &row] { (this->*row.second)(false); });
    playerMovement->OnSecondJump.Add(this, &PlayerMulti::SendSecondJumpPacket);
    playerMovement->OnUpdated.Add(this, [this] { packetSender.SendAll(); });
    playerAttack->OnPlayerAttackEnd.Add(this, &PlayerMulti::SendCurrentStateMovementPacket);
}

// Sending.

int PlayerMulti::Facing() const { return playerMovement->CurrentFacingDirection(); }

HORIZONTALINPUT PlayerMulti::GetHorizontalInput() const {
    if (playerMovement->HorizontalInput() == HORIZONTALINPUT::NONE) return HORIZONTALINPUT::NONE;
    return HORIZONTALINPUT{playerMovement->CurrentMovingDirection()};
}

void PlayerMulti::Write(Kind kind, int facing, HORIZONTALINPUT h, VERTICALINPUT v) {
    const auto [x, y] = playerMovement->PlayerPosition();
    packetSender.sendPacket.SetValues(kind, h, v, kind == Kind::JumpUp, x, y, facing);
}

void PlayerMulti::SendIdlePacket(bool isImmediately) {
    Write(Kind::Idle, Facing());
    packetSender.SendMovementPacket(isImmediately);
}

void PlayerMulti::SendMovePacket(bool isImmediately) {
    Write(Kind::HorizontalMove, AnyFacing, GetHorizontalInput());
    packetSender.SendMovementPacket(isImmediately);
}

void PlayerMulti::SendFallPacket(bool isImmediately) {
    Write(Kind::Fall, Facing(), GetHorizontalInput());
    packetSender.SendMovementPacket(isImmediately);
}

void PlayerMulti::SendJumpPacket(bool isImmediately) {
    Write(Kind::JumpUp, Facing(), GetHorizontalInput());
    const auto [x, y] =
        playerMovement->SimulateJumpFallStartPostion(playerMovement->PlayerPosition(), GetHorizontalInput());
    packetSender.sendPacket.SetValuesJumpFallStartPosion(x, y);
    packetSender.SendMovementPacket(isImmediately);
}

void PlayerMulti::SendClimbIdlePacket(bool isImmediately) {
    Write(Kind::ClimbIdle, AnyFacing);
    packetSender.SendMovementPacket(isImmediately);
}

void PlayerMulti::SendClimbVPacket(bool isImmediately) {
    Write(Kind::ClimbVerticalMove, AnyFacing, {}, playerMovement->VerticalInput());
    packetSender.SendMovementPacket(isImmediately);
}

void PlayerMulti::SendClimbHPacket(bool isImmediately) {
    Write(Kind::ClimbIdle, AnyFacing, playerMovement->HorizontalInput());
    packetSender.SendMovementPacket(isImmediately);
}

void PlayerMulti::SendChangeFacingDirectionPacket(bool isImmediately) {
    if (playerMovement->CharacterState->movementState == MovementStates::Air) ForceSendDirectionPacket(isImmediately);
}

void PlayerMulti::ForceSendDirectionPacket(bool isImmediately) {
    Write(Kind::ChangeFacingDirection, Facing());
    packetSender.SendMovementPacket(isImmediately);
}

void PlayerMulti::SendMovementBlockedPacket(bool isImmediately) {
    const MovementStates state = playerMovement->CharacterState->movementState;
    if (packetSender.isBlocked || (state != MovementStates::Move && state != MovementStates::Climb)) return;
    packetSender.isBlocked = true;
    Write(Kind::Blocked, AnyFacing, playerMovement->HorizontalInput());
    packetSender.SendMovementPacket(isImmediately);
}

void PlayerMulti::SendMapBottom(bool isImmediately) {
    Write(Kind::FallThrough, Facing());
    packetSender.SendMovementPacket(isImmediately);
}

void PlayerMulti::SendCurrentStateMovementPacket() {
    const CharacterStateContainer& state = *playerMovement->CharacterState;
    switch (state.movementState) {
    case MovementStates::Air: return;
    case MovementStates::Move: return SendMovePacket(true);
    case MovementStates::Climb:
        if (state.isClimbIdle) return SendClimbIdlePacket(true);
        return state.isHorizontalRope ? SendClimbHPacket(true) : SendClimbVPacket(true);
    default: return SendIdlePacket(true);
    }
}

// Receiving.

void PlayerMulti::OnReceivePacket(ByteArray& bytes, float) {
    const MovementPacket record(bytes);
    if (record.packetType < Kind::Attack) InputPacket(record); // ignore attacks, which have their own messages
}

void PlayerMulti::OnReceiveAttackPacket(int skillID, float posx, float posy, bool isFacingRight,
                                        eAttackProtocolType attackType, int skillIndex) {
    InputPacket({skillID, posx, posy, isFacingRight, attackType, skillIndex});
}

void PlayerMulti::OnReceiveEchoPacket(float time) {
    serverTime = time;
    clientSyncTime = Clock::RealTime();
}

void PlayerMulti::InputPacket(const MovementPacket& record) {
    lastRecvPacket = record;
    lastRecvPacket.time = clientSyncTime = Clock::UnscaledTime();
    if (multiMovement) multiMovement->Admit(lastRecvPacket);
}

void PlayerMulti::OnArriveAttackPos(const MovementPacket& record) {
    playerAttack->Attack(record.skillID, record.facingRight ? 1 : -1, record.attackType, record.skillIndex);
}

void PlayerMulti::ForceAttack(int skillID) { playerAttack->Attack(skillID, Facing(), eAttackProtocolType::NORMAL, -1); }
