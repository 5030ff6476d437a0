#pragma once
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"

/// Music that replaces the map's music for a while, for example for a window or a boss. Afterwards, the map's music
/// continues.
namespace SpecialMusic {

void Play(E_SOUND_PLAY_CONDITION music);
void Stop(E_SOUND_PLAY_CONDITION music);

} // namespace SpecialMusic
