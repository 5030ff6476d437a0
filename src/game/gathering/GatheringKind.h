#pragma once
#include "ground/data/tables/events/CollectData.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"

#include <string>

class PlayerEffect;
class ParticleSystemData;

/// The look and sound of one kind of gathering.
struct GatheringKind {
    eGatherType type;
    const char *start, *loop; // clip names after "Std_Gather_"; start may be null
    bool sided;               // whether there are separate clips for the left and right of the point
    // turn: 1 turns the model towards the point; depth: 1 turns it away from the viewer, -1 towards the viewer
    int turn, depth;
    E_SOUND_PLAY_CONDITION sound;
    int startSound, endSound; // index in the sound group; -1: the default, or no end sound
    ParticleSystemData PlayerEffect::*effect;
    int progressText, cancelText;

    static const GatheringKind& Of(eGatherType type); // Herb if the type is unknown
    std::string StartClip(bool leftOfPoint) const { return Clip(start, leftOfPoint); }
    std::string LoopClip(bool leftOfPoint) const { return Clip(loop, leftOfPoint); }

private:
    std::string Clip(const char* name, bool leftOfPoint) const;
};
