#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"

#include <array>

class AudioSource;
struct AudioClip;

/// The sound clips of the comet animation.
struct CometSoundData {
    using Clip = std::shared_ptr<AudioClip>;
    Clip starFloating, startFlying, stopFlying, boodleboodle, resultSingle, resultMulti, revealSingle, revealAll;
    std::vector<Clip> showIris, whileFlying, changeColor; // changeColor: yellow and blue, pink, rainbow
    AnimationCurve whileFlyingProb;                       // probability of the gaps between the flight's sounds ...
    float minTime = 0, maxTime = 0;                       // ... from the shortest to the longest
    void NameFields(Fields& f);

    void Init();
    float Range(float min, float max) const;
    AnimationCurve prob; // inverse of its cumulative distribution
};

/// Plays the clips, on three channels in turn.
class AudioController {
public:
    AudioController(const CometSoundData& soundData, Ref<SceneObject> speaker);
    const CometSoundData& soundData;

    // These return the channel, or -1 if there is no clip.
    int Play(const CometSoundData::Clip& clip);
    int PlayAny(const std::vector<CometSoundData::Clip>& clips);
    int PlayChangeColor(int index);
    void StartPlayWhileFlying();
    void StopPlayWhileFlying() { isPlayingWhileFlying = false; }
    void Stop();
    void Stop(int channel);
    void Update(float dt);

private:
    Ref<SceneObject> speaker;
    std::array<std::vector<Ref<AudioSource>>, 3> channels; // each has one AudioSource per overlapping sound
    size_t nextSource = 0;
    bool isPlayingWhileFlying = false;
    float elapsedTime = 0, nextTime = 0;
};
