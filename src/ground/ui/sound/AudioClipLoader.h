#pragma once
#include "engine/bundles/LoadRequest.h"
#include "ground/ui/sound/AudioClipStorage.h"

/// Loads the clips for requests and passes them back to the channels. A file that several requests need is loaded only
/// once.
class AudioClipLoader {
public:
    explicit AudioClipLoader(std::shared_ptr<AudioClipStorage> storage) : m_Storage(std::move(storage)) {}

    /// If the clip is loaded already, it starts within this call. A missing file is logged once.
    void LoadAsyncAudioClip(const SoundPlayData& Data);
    void PlayLoaded(); // called once per frame
    void ClearSoundLoaders() { Loaders.clear(); }

private:
    struct SoundLoader {
        std::vector<SoundPlayData> m_PlayDataList;
        LoadRequest m_Request;
        double m_StartTime;
    };
    void ProcessLoad(const SoundPlayData& Data);
    void Deliver(const SoundPlayData& Data, const std::shared_ptr<AudioClip>& clip);

    std::shared_ptr<AudioClipStorage> m_Storage;
    std::vector<SoundLoader> Loaders;
    std::set<std::string> missed;
};
