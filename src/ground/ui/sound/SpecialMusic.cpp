#include "ground/ui/sound/SpecialMusic.h"

#include "ground/ui/sound/SoundManager.h"

static std::string KeyOf(E_SOUND_PLAY_CONDITION music) { return std::to_string(static_cast<int>(music)); }

void SpecialMusic::Play(E_SOUND_PLAY_CONDITION music) {
    using Sounds = SoundManager;
    Sounds::Instance()->Play(music, Sounds::Group::InGame_BGM, Sounds::Channel::BGM_SPECIAL, Sounds::Cache::Bgm_Special,
                             nullptr, false, KeyOf(music), 1);
}

void SpecialMusic::Stop(E_SOUND_PLAY_CONDITION music) {
    if (const auto sounds = SoundManager::Instance()) sounds->Stop(SoundManager::Channel::BGM_SPECIAL, KeyOf(music));
}
