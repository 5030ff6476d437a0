#pragma once
#include "ground/ui/sound/SoundPlayData.h"

#include <set>

struct AudioClip;

/// Clips that are kept for the same reason, the most recently used first. An AudioObject keeps its own reference to its
/// clip.
struct AudioClipGroup {
    size_t m_nCacheCount;
    std::vector<std::shared_ptr<AudioClip>> m_ClipList;

    std::shared_ptr<AudioClip> Find(std::string_view strClipName) const;
    void ClearAudioClip() { m_ClipList.clear(); }
};

/// All loaded clips, in six groups.
class AudioClipStorage {
public:
    AudioClipGroup& Group(E_AUDIO_CLIP_GROUP group); // Map if the group is unknown
    std::shared_ptr<AudioClip> RequestAudioClip(std::string_view strClipName) const;
    /// Moves the clip to the front of its group. If the group is too large, its oldest clips that aren't playing are
    /// dropped.
    void PushAudioClip(const std::shared_ptr<AudioClip>& clip, E_AUDIO_CLIP_GROUP group);
    void OnStop(const AudioClip& clip, E_AUDIO_CLIP_GROUP group);
    std::set<std::string> m_PlayingClipList;

private:
    std::array<AudioClipGroup, 6> groups{{{9999}, {9999}, {0}, {2}, {2}, {12}}}; // indexed by E_AUDIO_CLIP_GROUP
};
