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

/// Plays the game's music, effects and voices. What can't be played is dropped without a word to the caller.
///     SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
/// A sound is at a place (none: its channel) and under a key, by which it is stopped, or replaced by the next one.
class SoundManager : public SingletonGameObject<SoundManager> {
public:
    using Group = E_AUDIO_GROUP_TYPE;
    using Channel = E_AUDIO_CHANNEL_TYPE;
    using Cache = E_AUDIO_CLIP_GROUP;
    using Place = Ref<SceneObject>;
    /// One of the named conditions, or a table's number.
    struct Condition {
        Condition(int id) : id(id) {}
        Condition(E_SOUND_PLAY_CONDITION named) : id(static_cast<int>(named)) {}
        int id;
    };

    SoundManager();

    void PlayUISE(Condition condition, Cache eCachDestroy = Cache::UI);
    /// In the group and on the channel that its rows name.
    void Play(Condition condition, Cache eCachDestroy, Place trPlace, bool bLocalLoad, const std::string& strKey,
              float fVolume);
    void Play(Condition condition, Group, Channel, Cache, Place, bool bLocalLoad, const std::string& strKey,
              float fVolume);
    /// With another choice among its rows than its own.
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
    void StopAll(Place trPlace); // before the place is destroyed, so that its players go back; not the talk's voices
    void Pause(Place trPlace, Channel, const std::string& strKey);
    void Pause(Channel channel, const std::string& strKey) { Pause(GetAudioChannelRoot(channel), channel, strKey); }

    // The map's music. It waits while any plays on BGM_SPECIAL.
    int m_nCurrMapBGM = 0;
    Ref<AudioObject> m_CurrBGM() const;
    void RecordMapBGM(int nId) { m_nCurrMapBGM = nId; }
    void PlayMapBGM(int nId);
    void PauseMapBGM();
    void RePlayMapBGM();
    static void ModifyBGMVolume(bool isTalkOpen); // only where talks have voices

    // Absent before the manager's first frame.
    Ref<AudioChannel> GetAudioChannel(Channel) const;
    Ref<AudioGroup> GetAudioGroup(Group) const;
    Place GetAudioChannelRoot(Channel) const;
    bool AvaliableAudioChannel(Channel) const;
    static bool checkConfigSetting(Channel);
    /// The player of that clip, if it is being played.
    static Ref<AudioObject> FindAudioObject(std::string_view clipName);

    const std::shared_ptr<AudioClipStorage> m_Storage;
    const std::shared_ptr<AudioClipLoader> m_Loader;
    void ClearAudioClip(Cache); // those of the map, say, when it is left
    void onReset();             // back at the title; what sounds goes on

    void OnStart() override;
    void OnLateFrame() override;

private:
    void InitAudioChannel();
    void InitAudioGroup();
    void OnDestroyCall() override { onReset(); }

    std::map<Channel, Ref<AudioChannel>> m_AudioChannelList;
    std::map<Group, Ref<AudioGroup>> m_AudioGroupList;
};
