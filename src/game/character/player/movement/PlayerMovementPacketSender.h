#pragma once
#include "engine/Ref.h"
#include "ground/net/wire/MovementPacket.h"

class ACharacterMovement;

/// Sends the hero's movement: at most one packet per movement step, apart from urgent ones.
class PlayerMovementPacketSender {
public:
    void Init(Ref<ACharacterMovement> movement) { playerMovement = movement; }

    /// All packets use this object. A delayed packet therefore has the latest event, and the position at the time of
    /// sending.
    MovementPacket sendPacket;
    bool isBlocked = false; // whether the last packet said that a wall has stopped the hero

    /// Sends the packet now or at the end of the step. If sent immediately, it replaces all waiting packets.
    void SendMovementPacket(bool isImmediately);
    void SendAll(); // call at the end of a step

private:
    void ProceedSend();
    Ref<ACharacterMovement> playerMovement;
    int waiting = 0;
};
