#include "game/character/player/ACharacterSound.h"

#include "engine/Fields.h"

void ACharacterSound::NameFields(Fields& f) { f("SFXRoot", SFXRoot); }

void ACharacterSound::Play(Condition condition, Group group, Channel channel, const std::string& key) {
    SoundManager::Instance()->Play(condition, group, channel, E_AUDIO_CLIP_GROUP::Stop, SFXRoot, false, key, 1);
}

void ACharacterSound::Play(Condition condition, Group group, Channel channel, E_GROUP_PLAY_TYPE playType, int index,
                           const std::string& key) {
    SoundManager::Instance()->Play(condition, group, channel, playType, index, E_AUDIO_CLIP_GROUP::Stop, SFXRoot, false,
                                   key, 1);
}

void ACharacterSound::Stop(Channel channel, const std::string& key) {
    SoundManager::Instance()->Stop(SFXRoot, channel, key);
}

void ACharacterSound::OnDestroy() {
    if (const auto sound = SoundManager::Instance(); sound && SFXRoot) sound->StopAll(SFXRoot);
}
