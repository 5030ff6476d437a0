#pragma once
#include "engine/net/GSObject.h"
#include "ground/core/NamedEnum.h"
#include "ground/core/util/MoveInput.h"

NAMED_ENUM(MovementPacketType, uint8_t,
    Idle = 0, HorizontalMove = 1, ClimbIdle = 2, ClimbVerticalMove = 3, ClimbHorizontalMove = 4, JumpUp = 5, Fall = 6,
    Knockback = 7, ChangeFacingDirection = 8, Blocked = 9, FallThrough = 10, Attack = 11,
)
NAMED_ENUM(eAttackProtocolType, int, NORMAL = 0, JOBSKILL = 1, PETSKILL = 2, CHARGESKILL = 3)

/// One step of a character's movement. In messages it has 10 bytes, plus 8 for the start of a jump. Positions are in
/// hundredths of a world unit, with y upwards, so y is negative within a map. Attacks of other players are also queued
/// as one of these, between their steps, but are never sent.
struct MovementPacket {
    MovementPacketType packetType = MovementPacketType::Idle;
    HORIZONTALINPUT hInput = HORIZONTALINPUT::NONE;
    VERTICALINPUT vInput = VERTICALINPUT::NONE;
    bool leftInput = false, rightInput = false, upInput = false, downInput = false;
    bool jumpInput = false;
    int posx = 0, posy = 0;
    bool facingRight = false;
    double time = 0; // arrival time, in unscaled seconds since start

    // For an attack.
    int skillID = 0, skillIndex = 0;
    eAttackProtocolType attackType = eAttackProtocolType::NORMAL;

    // For JumpUp.
    int jumpFallStartPosX = 0, jumpFallStartPosY = 0;

    MovementPacket() = default;
    /// From a position in map space (MapGrid.h); `facing` is 1 for right.
    MovementPacket(MovementPacketType type, HORIZONTALINPUT h, VERTICALINPUT v, bool jump, float x, float y,
                   int facing);
    /// An attack; x and y are in hundredths of a world unit.
    MovementPacket(int skillID, float x, float y, bool facingRight, eAttackProtocolType attackType, int skillIndex);
    /// Reads the 10 bytes at the current read position.
    explicit MovementPacket(ByteArray& array);
    /// Reads the 10 bytes from the start of the byte array with the key "1".
    explicit MovementPacket(const GSObject& obj);

    void SetValues(MovementPacketType type, HORIZONTALINPUT h, VERTICALINPUT v, bool jump, float x, float y,
                   int facing);
    void SetPosition(float x, float y);
    void SetValuesJumpFallStartPosion(float x, float y);

    void AppendToByteArray(ByteArray& array) const;
    void AppendJumpFallStartPosToByteArray(ByteArray& array) const;
    std::shared_ptr<ByteArray> GetByteArray() const;

    std::string ToString() const;
};
