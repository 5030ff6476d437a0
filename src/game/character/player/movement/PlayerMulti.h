#pragma once
#include "engine/Component.h"
#include "game/character/player/movement/PlayerMovementPacketSender.h"

class MultiPlayerMovement;
class PlayerBaseAttack;
class PlayerCharacterInit;

/// Synchronises a character with the other players in the room. The hero's instance sends each change of movement;
/// another player's instance receives them and passes them on to MultiPlayerMovement.
class PlayerMulti : public Component {
public:
    void SetupEvents(const Ref<PlayerCharacterInit>& root);

    // Functions for the hero.

    void SendIdlePacket(bool isImmediately = false);
    void SendMovePacket(bool isImmediately = false);
    void SendFallPacket(bool isImmediately = false);
    void SendJumpPacket(bool isImmediately = false);
    void SendSecondJumpPacket() { SendJumpPacket(true); }
    void SendClimbIdlePacket(bool isImmediately = false);
    void SendClimbVPacket(bool isImmediately = false);
    void SendClimbHPacket(bool isImmediately = false);
    // only sends a packet while the hero is in the air
    void SendChangeFacingDirectionPacket(bool isImmediately = false);
    void ForceSendDirectionPacket(bool isImmediately = false);
    void SendMovementBlockedPacket(bool isImmediately = false);
    void SendMapBottom(bool isImmediately = false);
    /// Call after an attack, as nothing is sent during the attack.
    void SendCurrentStateMovementPacket();
    HORIZONTALINPUT GetHorizontalInput() const;

    // Functions for other players.

    void OnReceivePacket(ByteArray& bytes, float serverTime);
    /// The position is in hundredths, with y pointing up. The attack is queued with the movement records.
    void OnReceiveAttackPacket(int skillID, float posx, float posy, bool isFacingRight, eAttackProtocolType attackType,
                               int skillIndex);
    void OnReceiveEchoPacket(float time);
    void OnArriveAttackPos(const MovementPacket& record);
    void ForceAttack(int skillID);

    MovementPacket lastRecvPacket;
    float serverTime = 0;      // the time in the server's last echo
    double clientSyncTime = 0; // when the last record or echo arrived

private:
    void SetPlayerEvents();
    void Write(MovementPacketType kind, int facing, HORIZONTALINPUT h = {}, VERTICALINPUT v = {});
    void InputPacket(const MovementPacket& record);
    int Facing() const;

    PlayerMovementPacketSender packetSender;
    Ref<ACharacterMovement> playerMovement;
    Ref<MultiPlayerMovement> multiMovement;
    Ref<PlayerBaseAttack> playerAttack;
};
