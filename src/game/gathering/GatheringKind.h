#pragma once
#include "ground/data/tables/events/CollectData.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"

#include <string>

class PlayerEffect;
class ParticleSystemData;

/// What a kind of gathering looks and sounds like.
struct GatheringKind {
    eGatherType type;
    const char *start, *loop; // the clips after "Std_Gather_"; the first may be missing
    bool sided;               // there is a clip for each side of the point
    int turn, depth;          // where the model looks: to the point if 1; away from the viewer if 1, or to it
    E_SOUND_PLAY_CONDITION sound;
    int startSound, endSound; // within its group; -1: the usual one, or no end sound
    ParticleSystemData PlayerEffect::*effect;
    int progressText, cancelText;

    static const GatheringKind& Of(eGatherType type); // Herb for an unknown one
    std::string StartClip(bool leftOfPoint) const { return Clip(start, leftOfPoint); }
    std::string LoopClip(bool leftOfPoint) const { return Clip(loop, leftOfPoint); }

private:
    std::string Clip(const char* name, bool leftOfPoint) const;
};
