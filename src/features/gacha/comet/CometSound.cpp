/*
 * Plays the sounds of the comet animation and times the random ones during the flight.
 * CometSoundData::Init has to run before the first call of Range, which reads the curve built
 * there. Play hands each clip to the next channel in turn, and its result can be passed to Stop.
 * Update must be called every frame for the flight sounds; it does nothing until
 * StartPlayWhileFlying.
 */
#include "features/gacha/comet/CometSound.h"

#include "engine/Fields.h"
#include "engine/Numbers.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"

void CometSoundData::NameFields(Fields& f) {
    f("starFloating", starFloating);
    f("startFlying", startFlying);
    f("stopFlying", stopFlying);
    f("boodleboodle", boodleboodle);
    f("resultSingle", resultSingle);
    f("resultMulti", resultMulti);
    f("revealSingle", revealSingle);
    f("revealAll", revealAll);
    f("showIris", showIris);
    f("whileFlying", whileFlying);
    f("changeColor", changeColor);
    f("whileFlyingProb", whileFlyingProb);
    f("minTime", minTime);
    f("maxTime", maxTime);
}

/// Computes the inverse of the cumulative distribution, which maps uniform random numbers to gaps with the
/// probabilities of whileFlyingProb.
void CometSoundData::Init() {
    constexpr int steps = 100;
    std::array<float, steps + 1> sums{};
    const auto at = [this](int step) { return whileFlyingProb.Evaluate(static_cast<float>(step) / steps); };
    // The area under the curve is added up in trapezoids. For a density rising evenly from 0 to 2,
    // the sum at step 50 is 0.25 of the total, so the inverse maps 0.25 to 0.5.
    for (int i = 1; i <= steps; i++) sums[i] = sums[i - 1] + (at(i - 1) + at(i)) / (2 * steps);
    if (sums[steps] <= 0) {
        prob = AnimationCurve::Linear();
        return void(prob);
    }
    prob.keys.assign(1, {});
    for (int i = 1; i <= steps; i++) {
        const float time = sums[i] / sums[steps], value = static_cast<float>(i) / steps;
        AnimationCurve::Key& before = prob.keys.back();
        const float slope = time > before.time ? (value - before.value) / (time - before.time) : 0;
        // Equal tangents at both ends make each piece a straight line. This is set before
        // push_back, which can invalidate the reference.
        before.outTangent = slope;
        prob.keys.push_back({time, value, slope, slope});
    }
}
float CometSoundData::Range(float min, float max) const { return (max - min) * prob.Evaluate(Random::Value()) + min; }

AudioController::AudioController(const CometSoundData& soundData, Ref<SceneObject> speaker)
    : soundData(soundData), speaker(speaker) {}

int AudioController::Play(const CometSoundData::Clip& clip) {
    if (!clip) return -1;
    const size_t channel = std::exchange(nextSource, (nextSource + 1) % channels.size());
    auto& players = channels[channel];
    // A source that is still playing is left alone; the channel gets another source when all of
    // its own are busy.
    auto idle = std::ranges::find_if(players, [](const auto& player) { return !player->IsPlaying(); });
    if (idle == players.end()) idle = players.insert(idle, speaker->Add<AudioSource>());
    (*idle)->spatialBlend = 0;
    (*idle)->clip = clip;
    (*idle)->Play();
    return static_cast<int>(channel);
}
int AudioController::PlayAny(const std::vector<CometSoundData::Clip>& clips) {
    return clips.empty() ? -1 : Play(clips[static_cast<size_t>(Random::Range(0, static_cast<int>(clips.size())))]);
}
int AudioController::PlayChangeColor(int index) {
    return index < std::ssize(soundData.changeColor) ? Play(soundData.changeColor[static_cast<size_t>(index)]) : -1;
}

void AudioController::StartPlayWhileFlying() {
    constexpr float firstAfter = 0.5f;
    // Without clips the flag stays false, so Update never picks from an empty list.
    isPlayingWhileFlying = !soundData.whileFlying.empty();
    elapsedTime = 0;
    nextTime = firstAfter;
}

void AudioController::Update(float dt) {
    if (!isPlayingWhileFlying || (elapsedTime += dt) <= nextTime) return;
    const auto& clips = soundData.whileFlying;
    const auto& clip = clips[static_cast<size_t>(Random::Range(0, static_cast<int>(clips.size())))];
    Play(clip);
    // The time runs from the start of the clip, so its length is added: 1.2 s of sound and a gap
    // of 2 s give 3.2 s.
    nextTime = (clip ? clip->Length() : 0) + soundData.Range(soundData.minTime, soundData.maxTime);
    elapsedTime = 0;
}

void AudioController::Stop() {
    StopPlayWhileFlying();
    for (int channel = 0; channel < std::ssize(channels); channel++) Stop(channel);
}
void AudioController::Stop(int channel) {
    // Play returns -1 when there is no clip, so its result can be passed on unchecked.
    if (channel < 0) return;
    for (const auto& player : channels.at(static_cast<size_t>(channel))) player->Stop();
}
