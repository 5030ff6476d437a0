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
    // changeColor has three clips: for yellow or blue, for pink, and for rainbow
    std::vector<Clip> showIris, whileFlying, changeColor;
    // probability of each gap between two sounds of the flight, from minTime to maxTime
    AnimationCurve whileFlyingProb;
    float minTime = 0, maxTime = 0;                       // shortest and longest gap, in seconds
    void NameFields(Fields& f);

    void Init();
    float Range(float min, float max) const;
    AnimationCurve prob; // inverse of the cumulative distribution of whileFlyingProb
};

/// Plays the clips, on three channels that alternate.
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
    // each channel has several AudioSources, for sounds that overlap
    std::array<std::vector<Ref<AudioSource>>, 3> channels;
    size_t nextSource = 0;
    bool isPlayingWhileFlying = false;
    float elapsedTime = 0, nextTime = 0;
};
