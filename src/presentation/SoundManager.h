#pragma once
#include "core/Singleton.h"

/// Plays the game's music, effects and voices.
class SoundManager : public SingletonGameObject<SoundManager> {
public:
    bool g_bPrintLog = false; // a sound condition that can't be found is logged
};
