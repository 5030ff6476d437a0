#pragma once
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"

/// Music that is heard in place of the map's: a window's own, or a boss's. The map's goes on when it ends.
namespace SpecialMusic {

void Play(E_SOUND_PLAY_CONDITION music);
void Stop(E_SOUND_PLAY_CONDITION music);

} // namespace SpecialMusic
