#pragma once
#include "engine/Ref.h"
#include "ground/net/wire/MovementPacket.h"

class ACharacterMovement;

/// Sends the own character's steps: one for each step of the movement at most, unless one can't wait.
class PlayerMovementPacketSender {
public:
    void Init(Ref<ACharacterMovement> movement) { playerMovement = movement; }

    /// All sends share this: one that has waited tells the latest event, from where the character is by then.
    MovementPacket sendPacket;
    bool isBlocked = false; // it has told of a wall, and of nothing else since

    /// At once it takes the place of all that wait.
    void SendMovementPacket(bool isImmediately);
    void SendAll(); // at the end of a step

private:
    void ProceedSend();
    Ref<ACharacterMovement> playerMovement;
    int waiting = 0;
};
