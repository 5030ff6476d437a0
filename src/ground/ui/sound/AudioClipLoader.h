#pragma once
#include "engine/bundles/LoadRequest.h"
#include "ground/ui/sound/AudioClipStorage.h"

/// Gets requests their clips and hands them back to their channels. A file is loaded once for all that wait for it.
class AudioClipLoader {
public:
    explicit AudioClipLoader(std::shared_ptr<AudioClipStorage> storage) : m_Storage(std::move(storage)) {}

    /// A clip that is loaded starts within this call. A missing one is logged once.
    void LoadAsyncAudioClip(const SoundPlayData& Data);
    void PlayLoaded(); // once a frame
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
