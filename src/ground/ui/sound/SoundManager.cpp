#include "ground/ui/sound/SoundManager.h"

#include "engine/Numbers.h"
#include "engine/Scene.h"
#include "engine/Tween.h"
#include "engine/audio/AudioClip.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/config/SoundConfigSetting.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/sound/SoundDataManager.h"
#include "ground/ui/sound/AudioChannel.h"
#include "ground/ui/sound/AudioClipLoader.h"
#include "ground/ui/sound/AudioGroup.h"
#include "ground/ui/sound/AudioObject.h"
#include "ground/ui/sound/SoundClock.h"

using enum E_AUDIO_CHANNEL_TYPE;
using Voices = DefaultConfigSetting::UseVoiceState;

namespace {

using Config = SoundConfigSetting;
using namespace UserGameSettings;
constexpr struct {
    E_AUDIO_CHANNEL_TYPE type;
    const char* name;
    int players, priority;
    float spatialBlend;
    int (*userVolume)();
    Config::Setting Config::*setting;
} channels[] = {
    {BGM_Map, "BGM_Map", 2, 5, 0, BgmVolume, &Config::BGSetting},
    {BGM_SPECIAL, "BGM_SPECIAL", 3, 10, 0, BgmVolume, &Config::BGSetting},
    {SE, "SE", 16, 206, 1, SfxVolume, &Config::SESetting},
    {UISE, "UISE", 8, 256, 0, SfxVolume, &Config::SESetting},
    {CV_3D, "CV_3D", 12, 156, 1, Cv3DVolume, &Config::CharSetting},
    {CV_2D, "CV_2D", 4, 106, 0, Cv2DVolume, &Config::IllustrationSetting},
    {CV_SCENARIO, "CV_SCENARIO", 4, 106, 0, Cv2DVolume, &Config::IllustrationSetting},
};

#define GROUP(name, parent, volume) {E_AUDIO_GROUP_TYPE::name, #name, E_AUDIO_GROUP_TYPE::parent, volume}
constexpr struct {
    E_AUDIO_GROUP_TYPE type;
    const char* name;
    E_AUDIO_GROUP_TYPE parent; // Max if the group has no parent
    float volume;
} groups[] = {
    GROUP(InGame, Max, 1),
    GROUP(InGame_BGM, InGame, 1),
    GROUP(InGame_Monster, InGame, 1),
    GROUP(InGame_Pet, InGame, 1),
    GROUP(InGame_Player, InGame, 1),
    GROUP(InGame_PlayerMulti, InGame, 0.7f),
    GROUP(UI, Max, 1),
    GROUP(UI_Base, UI, 1),
    GROUP(UI_CV, UI, 1),
};

const Config& Settings() {
    static const Config defaults;
    const auto chosen = CustomConfig::SoundSetting();
    return chosen ? *chosen : defaults;
}

Voices UseVoice() {
    const auto config = CustomConfig::DefaultConfigSetting();
    return config ? config->UseVoice() : Voices::None;
}

float Share(int percent) { return static_cast<float>(std::clamp(percent, 0, 100)) / 100; }

const SoundConditionData* Find(SoundManager::Condition condition) {
    return OrvaneDataManager::Instance() ? SoundDataManager::Instance()->GetSoundDataByCondition(condition.id)
                                         : nullptr;
}

void EachChosen(const SoundConditionData* condition, E_GROUP_PLAY_TYPE choice, int index, auto play) {
    if (!condition || !condition->m_SoundGroupData) return;
    const auto& rows = condition->m_SoundGroupData->m_SoundDataList;
    if (choice == E_GROUP_PLAY_TYPE::RANDOM) play(rows.ElementAt(Random::Range(0, rows.Count())));
    for (int i = 0; i < rows.Count(); i++)
        if (choice == E_GROUP_PLAY_TYPE::ALL || (choice == E_GROUP_PLAY_TYPE::SELECT && i == index))
            play(rows.ElementAt(i));
}

} // namespace

SoundManager::SoundManager()
    : m_Storage(std::make_shared<AudioClipStorage>()), m_Loader(std::make_shared<AudioClipLoader>(m_Storage)) {}

void SoundManager::OnStart() {
    InitAudioChannel();
    InitAudioGroup();
}

void SoundManager::OnLateFrame() {
    SoundClock::updateSystemTime();
    m_Loader->PlayLoaded();
}

void SoundManager::InitAudioChannel() {
    for (const auto& row : channels) {
        const auto channel =
            SceneObject::Create(row.name + std::string(" Auidio Channel"), &Object())->Add<AudioChannel>();
        channel->Init(row.type, row.players, row.spatialBlend);
        channel->SetPriority(row.priority);
        channel->SetVolume(Share(row.userVolume()));
        channel->SetStandardVolume((Settings().*row.setting).CorrectionValue);
        m_AudioChannelList[row.type] = channel;
    }
}

void SoundManager::InitAudioGroup() {
    for (const auto& row : groups) {
        const auto group = SceneObject::Create(row.name + std::string(" Auidio Group"), &Object())->Add<AudioGroup>();
        group->m_ParentGroup = GetAudioGroup(row.parent);
        group->m_fVolume = row.volume;
        m_AudioGroupList[row.type] = group;
    }
}

void SoundManager::ClearAudioClip(Cache cache) { m_Storage->Group(cache).ClearAudioClip(); }

void SoundManager::onReset() {
    m_Loader->ClearSoundLoaders();
    for (const Cache cache : {Cache::Global, Cache::Map, Cache::Bgm_Map, Cache::Bgm_Special, Cache::UI})
        ClearAudioClip(cache);
    m_Storage->m_PlayingClipList.clear();
}

// Look-ups.

Ref<AudioChannel> SoundManager::GetAudioChannel(Channel type) const {
    return m_AudioChannelList.contains(type) ? m_AudioChannelList.at(type) : nullptr;
}

Ref<AudioGroup> SoundManager::GetAudioGroup(Group type) const {
    return m_AudioGroupList.contains(type) ? m_AudioGroupList.at(type) : nullptr;
}

Ref<SceneObject> SoundManager::GetAudioChannelRoot(Channel type) const {
    const auto channel = GetAudioChannel(type);
    return channel ? &channel->Object() : nullptr;
}

bool SoundManager::AvaliableAudioChannel(Channel type) const {
    const auto channel = GetAudioChannel(type);
    return channel && channel->m_bActive;
}

bool SoundManager::checkConfigSetting(Channel type) {
    return (type != CV_3D && type != CV_2D) || UseVoice() == Voices::CV || UseVoice() == Voices::Halden_JapanCV;
}

Ref<AudioObject> SoundManager::FindAudioObject(std::string_view clipName) {
    for (const auto& each : Scene::FindAll<AudioObject>(true))
        if (const auto clip = each->curAudioClip(); clip && clip->name == clipName) return each;
    return nullptr;
}

// Playing.

void SoundManager::Play(SoundPlayData Data) {
    if (!checkConfigSetting(Data.m_eAudioChannel) || !AvaliableAudioChannel(Data.m_eAudioChannel)) return;
    if (!Data.m_trPlace.InstanceId()) Data.m_trPlace = GetAudioChannelRoot(Data.m_eAudioChannel);
    GetAudioChannel(Data.m_eAudioChannel)->Play(Data);
}

void SoundManager::Play(const SoundData* Data, Group group, Channel channel, Cache cache, Place place, bool bLocalLoad,
                        const std::string& strKey, float fVolume) {
    if (Data) Play(SoundPlayData(*Data, group, channel, cache, place, bLocalLoad, strKey, fVolume));
}

void SoundManager::Play(const SoundConditionData* Data, Group group, Channel channel, E_GROUP_PLAY_TYPE choice,
                        int nIndex, Cache cache, Place place, bool bLocalLoad, const std::string& strKey,
                        float fVolume) {
    EachChosen(Data, choice, nIndex,
               [&](const SoundData* row) { Play(row, group, channel, cache, place, bLocalLoad, strKey, fVolume); });
}

void SoundManager::Play(Condition condition, Group group, Channel channel, E_GROUP_PLAY_TYPE choice, int nIndex,
                        Cache cache, Place place, bool bLocalLoad, const std::string& strKey, float fVolume) {
    Play(Find(condition), group, channel, choice, nIndex, cache, place, bLocalLoad, strKey, fVolume);
}

void SoundManager::Play(Condition condition, Group group, Channel channel, Cache cache, Place place, bool bLocalLoad,
                        const std::string& strKey, float fVolume) {
    if (const SoundConditionData* data = Find(condition))
        Play(data, group, channel, data->m_eGroupPlayType, data->m_nGroupPlayIndex, cache, place, bLocalLoad, strKey,
             fVolume);
}

void SoundManager::Play(Condition condition, Cache cache, Place place, bool bLocalLoad, const std::string& strKey,
                        float fVolume) {
    if (const SoundConditionData* data = Find(condition))
        EachChosen(data, data->m_eGroupPlayType, data->m_nGroupPlayIndex, [&](const SoundData* row) {
            Play(row, row->m_eGroupType(), row->m_eChannelType(), cache, place, bLocalLoad, strKey, fVolume);
        });
}

void SoundManager::PlayUISE(Condition condition, Cache cache) {
    const E_SOUND_PLAY_CONDITION named{condition.id};
    Play(condition, Group::UI, UISE, cache, nullptr, SoundDataManager::IsLocalSound(named), TextOf(named), 1);
}

void SoundManager::PlayFile(const std::string& fileName, Group group, Channel channel, Cache cache,
                            const std::string& key) {
    const SoundData row(90000, fileName, group, channel, false, 0, 0, 0, 1, -1, 0, 0, false);
    Play(&row, group, channel, cache, nullptr, false, key, 1);
}

// Stopping.

void SoundManager::Stop(Place trPlace, Channel type, const std::string& strKey) {
    if (AvaliableAudioChannel(type)) GetAudioChannel(type)->Stop(SoundPlayData::FinalKey(trPlace, strKey), false);
}

void SoundManager::StopUISE(E_SOUND_PLAY_CONDITION ePlayCondition) { Stop(UISE, TextOf(ePlayCondition)); }

void SoundManager::StopAll(Channel type) {
    if (AvaliableAudioChannel(type)) GetAudioChannel(type)->StopAll();
}

void SoundManager::StopAll(Place trPlace, Channel type) {
    if (AvaliableAudioChannel(type)) GetAudioChannel(type)->StopAll(trPlace);
}

void SoundManager::StopAll(Place trPlace) {
    for (const Channel type : {BGM_Map, SE, UISE, CV_3D, CV_2D, BGM_SPECIAL}) StopAll(trPlace, type);
}

void SoundManager::Pause(Place trPlace, Channel type, const std::string& strKey) {
    if (AvaliableAudioChannel(type)) GetAudioChannel(type)->Pause(SoundPlayData::FinalKey(trPlace, strKey));
}

// Music.

Ref<AudioObject> SoundManager::m_CurrBGM() const {
    const auto channel = GetAudioChannel(BGM_Map);
    return channel ? channel->GetRecentPlayingAudio() : nullptr;
}

void SoundManager::PlayMapBGM(int nId) {
    m_nCurrMapBGM = nId;
    if (const auto old = m_CurrBGM()) {
        old->Resume();
        old->FadeOutAndStop();
    }
    Play(nId, Group::InGame_BGM, BGM_Map, Cache::Bgm_Map, nullptr, false, "Default", 1);
    if (const auto special = GetAudioChannel(BGM_SPECIAL); special && special->m_bIsPlayingWithoutFadingOut())
        PauseMapBGM();
}

void SoundManager::PauseMapBGM() {
    if (const auto music = m_CurrBGM()) music->FadeOutAndPause();
}

void SoundManager::RePlayMapBGM() {
    if (const auto music = m_CurrBGM()) music->FadeInAndResume();
}

void SoundManager::ModifyBGMVolume(bool isTalkOpen) {
    const auto self = Instance();
    if (UseVoice() != Voices::Halden_JapanCV || !self || !self->GetAudioChannel(BGM_Map)) return;
    const auto map = self->GetAudioChannel(BGM_Map), special = self->GetAudioChannel(BGM_SPECIAL);
    const float underVoices =
        self->GetAudioChannel(CV_SCENARIO)->m_fVolume() * Settings().MaxBGMVolumeRateInQuestDialog;
    Tweens::To(
        self.Life(), [map] { return map->m_fVolume(); },
        [map, special](float volume) {
            map->SetVolume(volume);
            special->SetVolume(volume);
        },
        isTalkOpen ? std::min(map->m_fVolume(), underVoices) : Share(BgmVolume()),
        Settings().MaxBmgVolumeRateFadeDuration)
        .SetEase(isTalkOpen ? Ease::Linear : Ease::OutQuad);
}
