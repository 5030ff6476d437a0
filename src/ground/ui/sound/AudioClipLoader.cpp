/*
 * Turns sound requests into clips and hands them to the channel they are meant for. A clip in the
 * storage is delivered at once; otherwise the request waits in Loaders until PlayLoaded finds its
 * load finished. Both ways end in Deliver, which renews the clip's place in the storage before
 * playing it.
 */
#include "ground/ui/sound/AudioClipLoader.h"

#include "engine/Clock.h"
#include "engine/audio/AudioClip.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/ui/sound/AudioChannel.h"
#include "ground/ui/sound/SoundManager.h"

using enum E_AUDIO_CHANNEL_TYPE;

static std::vector<std::string> BundlesOf(E_AUDIO_CHANNEL_TYPE channel) {
    if (channel == CV_3D || channel == CV_2D) return AssetBundleGroupName::PublicCV->BundleNameList;
    if (channel != CV_SCENARIO) return AssetBundleGroupName::PublicSound->BundleNameList;
    std::vector<std::string> names = AssetBundleGroupName::PublicCVScenario->BundleNameList;
    names.insert(names.begin(), std::begin(Constants::CVScenarioSoundBundleNames),
                 std::end(Constants::CVScenarioSoundBundleNames));
    return names;
}

static LoadRequest Request(const SoundPlayData& Data) {
    const auto bundles = BundlePatchManager::Instance();
    if (!Data.m_bLocalLoad)
        return bundles->ResourcesLoadAsyncReq<AudioClip>(BundlesOf(Data.m_eAudioChannel), Data.m_strSoundFileName);
    const std::string path = "Sound/" + Data.m_strSoundFileName;
    // An empty request tells ProcessLoad that the file is missing.
    return Resources::Has(path, AudioClip::Kind) ? bundles->LocalResourcesLoadAsyncReq<AudioClip>(path) : LoadRequest();
}

void AudioClipLoader::LoadAsyncAudioClip(const SoundPlayData& Data) {
    // Voices of CV_SCENARIO skip the storage and are requested each time.
    const auto kept =
        Data.m_eAudioChannel == CV_SCENARIO ? nullptr : m_Storage->RequestAudioClip(Data.m_strSoundFileName);
    if (kept) Deliver(Data, kept);
    else ProcessLoad(Data);
}

void AudioClipLoader::ProcessLoad(const SoundPlayData& Data) {
    const std::string& file = Data.m_strSoundFileName;
    // Requests in one loader share the file name, so comparing the first is enough; a loader is
    // created with one and never has an empty list.
    for (SoundLoader& loader : Loaders)
        if (loader.m_PlayDataList.front().m_strSoundFileName == file) return loader.m_PlayDataList.push_back(Data);
    if (const LoadRequest request = Request(Data)) return Loaders.push_back({{Data}, request, Clock::Time()});
    // Not an error for the voices in talks, which are only downloaded if the player wants them.
    const LogKind kind = Data.m_eAudioChannel == CV_SCENARIO ? LogKind::Information : LogKind::Error;
    if (missed.insert(file).second) PlatformLog::Write(kind, "no sound " + file);
}

void AudioClipLoader::PlayLoaded() {
    for (size_t i = 0; i < Loaders.size(); i++) {
        if (!Loaders[i].m_Request.IsDone()) continue;
        // Taken out of the list before delivery, so that nothing here refers to Loaders if a
        // started sound changes it. The index steps back because the next loader moves into the
        // gap; from 0 it wraps around and the loop's increment brings it back to 0.
        SoundLoader done = std::move(Loaders[i]);
        Loaders.erase(Loaders.begin() + static_cast<int>(i--));
        if (const auto clip = done.m_Request.Asset<AudioClip>())
            for (SoundPlayData& waiting : done.m_PlayDataList) {
                // Time spent loading counts towards the delay: of 0.5 seconds, 0.3 remain after a
                // load of 0.2. The result can be negative if loading took longer.
                waiting.m_fDelay -= Clock::Time() - done.m_StartTime;
                Deliver(waiting, clip);
            }
    }
}

void AudioClipLoader::Deliver(const SoundPlayData& Data, const std::shared_ptr<AudioClip>& clip) {
    m_Storage->PushAudioClip(clip, Data.m_eAudioClipGroup);
    SoundManager::Instance()->GetAudioChannel(Data.m_eAudioChannel)->TryPlay(Data, clip);
}
