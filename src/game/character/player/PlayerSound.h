#pragma once
#include "game/character/player/ACharacterSound.h"

#include <optional>

class PlayerCharacterInit;
class UserCharacterData;
struct PlayerAttackData;
struct SocialMotionPlayData;

/// The sounds of a player's character: steps, attacks and voice. They follow the events of its other components.
class PlayerSound : public ACharacterSound {
public:
    void SetupEvents(const Ref<PlayerCharacterInit>& root);
    void SetData();                             // voice and weapon sounds
    void SetSFX(const UserCharacterData& data); // weapon sounds only
    void AddUserCharacterDataEvents(UserCharacterData& data);
    void RemoveUserCharacterDataEvents(UserCharacterData& data);
    void HandleOnPlayerHit(bool isCritical);

    int m_nPetVoiceKey = 0; // the index of the pet that may speak
    void PublishVoiceKey(); // picks another one; called every ten seconds

    void OnLateFrame() override;

private:
    using Cache = E_AUDIO_CLIP_GROUP;

    void AddMovementEvents();
    void HandleOnPlayerAttack(const std::shared_ptr<PlayerAttackData>& attack);
    void HandleOnPlaySocialMotion(const std::shared_ptr<SocialMotionPlayData>& play);
    /// If `clip` is empty, the condition chooses the clip.
    void Sound(Condition condition, const char* key, std::optional<int> clip = {}, Cache cache = Cache::Global);
    void Voice(Condition condition);
    void Voice(int conditionGroup, int index);
    Cache VoiceCache() const;

    Ref<PlayerCharacterInit> playerInit;
    Group m_eGroupType{};
    E_SOUND_PLAY_CONDITION m_eSoundPlayCondition{}; // of the weapon
    int m_eCV_Attack = 0, m_eCV_Hit = 0;
    float m_fTimer = 0;
};
