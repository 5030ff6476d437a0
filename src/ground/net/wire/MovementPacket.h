#pragma once
#include "engine/net/GSObject.h"
#include "ground/core/NamedEnum.h"
#include "ground/core/util/MoveInput.h"

NAMED_ENUM(MovementPacketType, uint8_t,
    Idle = 0, HorizontalMove = 1, ClimbIdle = 2, ClimbVerticalMove = 3, ClimbHorizontalMove = 4, JumpUp = 5, Fall = 6,
    Knockback = 7, ChangeFacingDirection = 8, Blocked = 9, FallThrough = 10, Attack = 11,
)
NAMED_ENUM(eAttackProtocolType, int, NORMAL = 0, JOBSKILL = 1, PETSKILL = 2, CHARGESKILL = 3)

/// One step of a character's movement as it travels: 10 bytes, and 8 more for where a jump started. Positions are in
/// hundredths of a world unit, y downwards. It also queues other players' attacks among their steps; those never
/// travel.
struct MovementPacket {
    MovementPacketType packetType = MovementPacketType::Idle;
    HORIZONTALINPUT hInput = HORIZONTALINPUT::NONE;
    VERTICALINPUT vInput = VERTICALINPUT::NONE;
    bool leftInput = false, rightInput = false, upInput = false, downInput = false;
    bool jumpInput = false;
    int posx = 0, posy = 0;
    bool facingRight = false;
    double time = 0; // when it arrived here, in unscaled seconds since start

    // Of an attack.
    int skillID = 0, skillIndex = 0;
    eAttackProtocolType attackType = eAttackProtocolType::NORMAL;

    // Of JumpUp.
    int jumpFallStartPosX = 0, jumpFallStartPosY = 0;

    MovementPacket() = default;
    /// From world positions; `facing` is 1 to the right.
    MovementPacket(MovementPacketType type, HORIZONTALINPUT h, VERTICALINPUT v, bool jump, float x, float y,
                   int facing);
    /// An attack, at a position in hundredths.
    MovementPacket(int skillID, float x, float y, bool facingRight, eAttackProtocolType attackType, int skillIndex);
    /// Reads the 10 bytes from the read position on.
    explicit MovementPacket(ByteArray& array);
    /// Reads them from the start of the byte array under "1".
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
