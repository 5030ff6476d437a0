#pragma once
#include "engine/AnimationCurve.h"
#include "engine/SceneObject.h"

#include <array>

class AudioSource;
struct AudioClip;

/// The clips of the comet's show.
struct CometSoundData {
    using Clip = std::shared_ptr<AudioClip>;
    Clip starFloating, startFlying, stopFlying, boodleboodle, resultSingle, resultMulti, revealSingle, revealAll;
    std::vector<Clip> showIris, whileFlying, changeColor; // the last by colour: yellow and blue, pink, rainbow
    AnimationCurve whileFlyingProb;                       // how likely the gaps between the flight's sounds are ...
    float minTime = 0, maxTime = 0;                       // ... from the shortest to the longest
    void NameFields(Fields& f);

    void Init();
    float Range(float min, float max) const;
    AnimationCurve prob; // of the likelihoods' sum
};

/// Plays them, on three channels in turn.
class AudioController {
public:
    AudioController(const CometSoundData& soundData, Ref<SceneObject> speaker);
    const CometSoundData& soundData;

    // Each gives the channel, or -1 if it has no clip.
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
    std::array<std::vector<Ref<AudioSource>>, 3> channels; // each has as many players as sounds overlap in it
    size_t nextSource = 0;
    bool isPlayingWhileFlying = false;
    float elapsedTime = 0, nextTime = 0;
};
