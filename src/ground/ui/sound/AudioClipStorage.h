#pragma once
#include "ground/ui/sound/SoundPlayData.h"

#include <set>

struct AudioClip;

/// The clips that are kept for one reason, the last used first. A player holds its own.
struct AudioClipGroup {
    size_t m_nCacheCount;
    std::vector<std::shared_ptr<AudioClip>> m_ClipList;

    std::shared_ptr<AudioClip> Find(std::string_view strClipName) const;
    void ClearAudioClip() { m_ClipList.clear(); }
};

/// All loaded clips: those that one of the six groups holds.
class AudioClipStorage {
public:
    AudioClipGroup& Group(E_AUDIO_CLIP_GROUP group); // Map for an unknown one
    std::shared_ptr<AudioClip> RequestAudioClip(std::string_view strClipName) const;
    /// Puts it first. A group that is too full drops its oldest that aren't playing.
    void PushAudioClip(const std::shared_ptr<AudioClip>& clip, E_AUDIO_CLIP_GROUP group);
    void OnStop(const AudioClip& clip, E_AUDIO_CLIP_GROUP group);
    std::set<std::string> m_PlayingClipList;

private:
    std::array<AudioClipGroup, 6> groups{{{9999}, {9999}, {0}, {2}, {2}, {12}}}; // by E_AUDIO_CLIP_GROUP
};
