#pragma once
#include "core/Singleton.h"
#include "data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "engine/Pending.h"

enum class E_AUDIO_CHANNEL_TYPE : int;
enum class E_AUDIO_GROUP_TYPE : int;

/// How long a loaded clip is kept.
enum class E_AUDIO_CLIP_GROUP : int { Global = 0, Map = 1, Stop = 2, Bgm_Map = 3, Bgm_Special = 4, UI = 5 };

/// Plays the game's music, effects and voices.
class SoundManager : public SingletonGameObject<SoundManager> {
public:
    bool g_bPrintLog = false; // a sound condition that can't be found is logged

    void Play(int /*nPlayCondition*/, E_AUDIO_GROUP_TYPE, E_AUDIO_CHANNEL_TYPE, E_AUDIO_CLIP_GROUP,
              Ref<SceneObject> /*trPlace*/, bool /*bLocalLoad*/, const std::string& /*strKey*/, float /*fVolume*/) {
        PENDING("playing sounds");
    }
    void StopAll(E_AUDIO_CHANNEL_TYPE) { PENDING("stopping sounds"); }
    void PlayUISE(E_SOUND_PLAY_CONDITION condition, E_AUDIO_CLIP_GROUP group = E_AUDIO_CLIP_GROUP::UI) {
        PENDING("interface sounds");
    }
};
