#pragma once
#include "ground/core/Singleton.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/tables/sound/SoundConditionDBData.h"
#include "ground/ui/sound/SoundPlayData.h"

class AudioChannel;
class AudioClipLoader;
class AudioClipStorage;
class AudioGroup;
class AudioObject;
struct SoundConditionData;

/// Plays the game's music, effects and voices. Sounds that can't be played are dropped without telling the caller.
///     SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
/// Each sound has a place (by default its channel) and a key. The key is used to stop the sound; a new sound with the
/// same key replaces it.
class SoundManager : public SingletonGameObject<SoundManager> {
public:
    using Group = E_AUDIO_GROUP_TYPE;
    using Channel = E_AUDIO_CHANNEL_TYPE;
    using Cache = E_AUDIO_CLIP_GROUP;
    using Place = Ref<SceneObject>;
    /// A named condition, or a number from a table.
    struct Condition {
        Condition(int id) : id(id) {}
        Condition(E_SOUND_PLAY_CONDITION named) : id(static_cast<int>(named)) {}
        int id;
    };

    SoundManager();

    void PlayUISE(Condition condition, Cache eCachDestroy = Cache::UI);
    /// Uses the group and channel that are set in the condition's rows.
    void Play(Condition condition, Cache eCachDestroy, Place trPlace, bool bLocalLoad, const std::string& strKey,
              float fVolume);
    void Play(Condition condition, Group, Channel, Cache, Place, bool bLocalLoad, const std::string& strKey,
              float fVolume);
    /// Chooses among the condition's sounds in a different way than its row says.
    void Play(Condition condition, Group, Channel, E_GROUP_PLAY_TYPE, int nIndex, Cache, Place, bool bLocalLoad,
              const std::string& strKey, float fVolume);
    void Play(const SoundConditionData* Data, Group, Channel, E_GROUP_PLAY_TYPE, int nIndex, Cache, Place,
              bool bLocalLoad, const std::string& strKey, float fVolume);
    void Play(const SoundData* Data, Group, Channel, Cache, Place, bool bLocalLoad, const std::string& strKey,
              float fVolume);
    void PlayFile(const std::string& fileName, Group, Channel, Cache, const std::string& key);
    void Play(SoundPlayData Data);

    void Stop(Place trPlace, Channel, const std::string& strKey);
    void Stop(Channel channel, const std::string& strKey) { Stop(GetAudioChannelRoot(channel), channel, strKey); }
    void StopUISE(E_SOUND_PLAY_CONDITION ePlayCondition);
    void StopAll(Channel);
    void StopAll(Place trPlace, Channel);
    /// Call it before the place is destroyed, so that the AudioObjects there return to their channels. Doesn't stop
    /// voices in talks.
    void StopAll(Place trPlace);
    void Pause(Place trPlace, Channel, const std::string& strKey);
    void Pause(Channel channel, const std::string& strKey) { Pause(GetAudioChannelRoot(channel), channel, strKey); }

    // The map's music. It pauses while other music plays on BGM_SPECIAL.
    int m_nCurrMapBGM = 0;
    Ref<AudioObject> m_CurrBGM() const;
    void RecordMapBGM(int nId) { m_nCurrMapBGM = nId; }
    void PlayMapBGM(int nId);
    void PauseMapBGM();
    void RePlayMapBGM();
    static void ModifyBGMVolume(bool isTalkOpen); // only in editions with voices in talks

    // Null before the manager's first frame.
    Ref<AudioChannel> GetAudioChannel(Channel) const;
    Ref<AudioGroup> GetAudioGroup(Group) const;
    Place GetAudioChannelRoot(Channel) const;
    bool AvaliableAudioChannel(Channel) const;
    static bool checkConfigSetting(Channel);
    /// The AudioObject that is playing this clip; null if there is none.
    static Ref<AudioObject> FindAudioObject(std::string_view clipName);

    const std::shared_ptr<AudioClipStorage> m_Storage;
    const std::shared_ptr<AudioClipLoader> m_Loader;
    void ClearAudioClip(Cache); // drops a group of clips, for example those of the map when the player leaves it
    void onReset();             // for the return to the title; current sounds continue

    void OnStart() override;
    void OnLateFrame() override;

private:
    void InitAudioChannel();
    void InitAudioGroup();
    void OnDestroyCall() override { onReset(); }

    std::map<Channel, Ref<AudioChannel>> m_AudioChannelList;
    std::map<Group, Ref<AudioGroup>> m_AudioGroupList;
};
