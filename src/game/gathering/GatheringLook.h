#pragma once
#include "game/character/player/PlayerCharacterInit.h"
#include "game/gathering/GatheringKind.h"

/// Shows one character gathering, the hero or another player: tool, clips, sounds and flying chips. Call Step in each
/// frame, and End at the end.
class GatheringLook {
public:
    GatheringLook(Ref<PlayerCharacterInit> character, eGatherType type, bool leftOfPoint);
    GatheringLook(const GatheringLook&) = delete;
    void Step(float elapsed); // seconds since gathering began
    void End(bool isMoving);  // if moving, the idle clip isn't played

private:
    void Play(int index) const;
    const Ref<PlayerCharacterInit> character;
    const GatheringKind& kind;
    const std::string start, loop;
    const int facing;
    float startLength = 0;
    bool loops = false;
};
