#pragma once
#include "game/character/player/PlayerCharacterInit.h"
#include "game/gathering/GatheringKind.h"

/// One character at work, the own or another's: tool, clips, sounds and flying chips. Step it every frame, and End it.
class GatheringLook {
public:
    GatheringLook(Ref<PlayerCharacterInit> character, eGatherType type, bool leftOfPoint);
    GatheringLook(const GatheringLook&) = delete;
    void Step(float elapsed); // seconds since the cast began
    void End(bool isMoving);  // then it doesn't idle

private:
    void Play(int index) const;
    const Ref<PlayerCharacterInit> character;
    const GatheringKind& kind;
    const std::string start, loop;
    const int facing;
    float startLength = 0;
    bool loops = false;
};
