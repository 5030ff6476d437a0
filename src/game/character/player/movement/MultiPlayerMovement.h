#pragma once
#include "game/character/player/movement/PlayerBaseMovement.h"

#include <vector>

/// Moves another player's character by the same rules as the hero, using the inputs in that player's records. The
/// position in each record is a check point: if the character is too far away or takes too long, it is moved there.
class MultiPlayerMovement : public PlayerBaseMovement {
public:
    bool autoBreakOnException = false; // if true, logs every record that is too far away
    // a record's position may be as far away as the character gets in this many seconds
    float positionErrorMaxTime = 1;
    int tolerance = 25; // maximum number of steps to reach a check point

    void Admit(MovementPacket record);
    size_t Waiting() const { return movementList.size(); }

    using PlayerBaseMovement::Init;
    void Init(Vector3 position) override;
    void AutoSetState() override;
    void NameFields(Fields& f) override;

protected:
    void ProcessInput() override {}
    void UpdateFunction() override;
    void CalculateNextPosition() override;

private:
    void DeadReckoning();
    void FollowAlone(const MovementPacket& current);
    void FollowTowards(const MovementPacket& current, const MovementPacket& next);
    void Land(const MovementPacket& next);
    void DirectPacket(bool isCurrent);
    void ProceedPacket();
    void SetIdleStates(const MovementPacket& record);

    void Flush(size_t first, size_t count);
    void FlushCurrentPacket() { Flush(0, 1); }
    void SnapTo(Vector2 position) { ForcedSetToPosition(position.x, position.y); }
    void TakeInputs(const MovementPacket& record) { SetInput(record.hInput, record.vInput, record.jumpInput, false); }
    void ForceInput();
    void SetFaceDirection(int direction);

    bool InAir() const { return nowMovementState() == MovementStates::Air; }
    Vector2 WayLeft() const { return packetTransitPos - PlayerPosition(); }
    bool BypassedHorizontal() const { return WayLeft().x * static_cast<float>(CurrentMovingDirection()) < 0; }
    bool BypassedClimbVertical() const { return WayLeft().y * static_cast<float>(CurrentClimbingVDirection()) > 0; }
    bool BypassedVertical() const { return WayLeft().y * fallingSpeed > 0; }

    std::vector<MovementPacket> movementList; // the current record, the next, and those after it
    Vector2 packetTransitPos{1, 1};           // position of the current check point
    int counter = 0;                          // steps since the character started towards the check point
};
