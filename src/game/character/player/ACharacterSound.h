#pragma once
#include "ground/ui/sound/SoundManager.h"

/// Sounds that come from a character's position. They stop when the character is destroyed.
class ACharacterSound : public Component {
public:
    using Condition = SoundManager::Condition;
    using Group = E_AUDIO_GROUP_TYPE;
    using Channel = E_AUDIO_CHANNEL_TYPE;

    Ref<SceneObject> SFXRoot;

    void Play(Condition condition, Group, Channel, const std::string& key);
    void Play(Condition condition, Group, Channel, E_GROUP_PLAY_TYPE, int index, const std::string& key);
    void Stop(Channel, const std::string& key);

    void NameFields(Fields& f) override;
    void OnDestroy() override;
};
