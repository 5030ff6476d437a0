/*
 * Keeps loaded clips by name in groups of limited size, so that a repeated sound needs no new
 * load.
 */
#include "ground/ui/sound/AudioClipStorage.h"

#include "engine/audio/AudioClip.h"

std::shared_ptr<AudioClip> AudioClipGroup::Find(std::string_view strClipName) const {
    const auto found = std::ranges::find(m_ClipList, strClipName, &AudioClip::name);
    return found == m_ClipList.end() ? nullptr : *found;
}

AudioClipGroup& AudioClipStorage::Group(E_AUDIO_CLIP_GROUP group) {
    return groups[static_cast<size_t>(static_cast<size_t>(group) < groups.size() ? group : E_AUDIO_CLIP_GROUP::Map)];
}

std::shared_ptr<AudioClip> AudioClipStorage::RequestAudioClip(std::string_view strClipName) const {
    for (const AudioClipGroup& group : groups)
        if (auto clip = group.Find(strClipName)) return clip;
    return nullptr;
}

void AudioClipStorage::PushAudioClip(const std::shared_ptr<AudioClip>& clip, E_AUDIO_CLIP_GROUP group) {
    auto& [capacity, clips] = Group(group);
    // Avoids a second entry for a clip that is already here; if there is none, nothing is erased.
    std::erase(clips, Group(group).Find(clip->name));
    clips.insert(clips.begin(), clip);
    // Index 0 is spared, so the new clip stays even with a capacity of 0. With a capacity of 2 and
    // D, C, B, A, where A is playing, B and C go.
    for (size_t i = clips.size() - 1; i > 0 && clips.size() > capacity; i--)
        if (!m_PlayingClipList.contains(clips[i]->name)) clips.erase(clips.begin() + static_cast<int>(i));
}

void AudioClipStorage::OnStop(const AudioClip& clip, E_AUDIO_CLIP_GROUP group) {
    using enum E_AUDIO_CLIP_GROUP;
    m_PlayingClipList.erase(clip.name);
    // Clips of these groups are dropped as soon as they stop.
    if (group == Stop || group == Bgm_Map || group == Bgm_Special)
        std::erase(Group(group).m_ClipList, Group(group).Find(clip.name));
}
