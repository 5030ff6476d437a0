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
    void SetData();                             // loads the voice and the weapon sounds
    void SetSFX(const UserCharacterData& data); // loads only the weapon sounds
    void AddUserCharacterDataEvents(UserCharacterData& data);
    void RemoveUserCharacterDataEvents(UserCharacterData& data);
    void HandleOnPlayerHit(bool isCritical);

    int m_nPetVoiceKey = 0; // index of the pet that may speak now
    void PublishVoiceKey(); // selects another pet; called every ten seconds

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
    E_SOUND_PLAY_CONDITION m_eSoundPlayCondition{}; // the condition for the weapon's sounds
    int m_eCV_Attack = 0, m_eCV_Hit = 0;
    float m_fTimer = 0;
};
