/*
 * Advances a copy of a clip by game time and hands the sprite on the same object the frame that is
 * due. Both Play overloads pass their lookup to Begin, which starts the clip or, if it can't be
 * played, logs that and leaves playback stopped. OnLateFrame then moves it on until a clip that
 * doesn't loop runs out.
 */
#include "engine/sprites/Kit2dSpriteAnimator.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"

COMPONENT(Kit2dSpriteAnimator);

void Kit2dSpriteAnimator::NameFields(Fields& f) {
    f("library", library);
    f("clip", defaultClip);
}

void Kit2dSpriteAnimator::OnStart() {
    if (!playing && !defaultClip.empty()) Play(defaultClip);
}

const SpriteCollection* Kit2dSpriteAnimator::Library() {
    if (!library) library = Object().Get<Kit2dSprite>()->Collection();
    return library.get();
}

void Kit2dSpriteAnimator::Play(std::string_view clipName) {
    Begin(Library() ? library->FindClip(clipName) : nullptr, clipName);
}
void Kit2dSpriteAnimator::Play(int clipId) {
    Begin(Library() ? library->FindClip(clipId) : nullptr, std::to_string(clipId));
}

void Kit2dSpriteAnimator::Begin(const SpriteClip* found, std::string_view asked) {
    playing = found && !found->frames.empty() && found->fps > 0 && found->fps <= 1000;
    if (!playing) return PlatformLog::Error(Object().name + ": no sprite clip " + std::string(asked));
    clip = *found;
    frames = 0;
    ShowFrame(0);
}

void Kit2dSpriteAnimator::OnLateFrame() {
    if (!playing) return;
    const auto count = static_cast<float>(clip.frames.size());
    // At 10 fps, a frame of 0.25 s adds 2.5, so a slow frame skips sprites instead of slowing the
    // clip.
    frames += Clock::DeltaTime() * clip.fps;
    if (clip.wrapMode == WrapMode::Loop) frames = std::fmod(frames, count);
    ShowFrame(static_cast<size_t>(std::min(frames, count - 1)));
    if (frames < count) return;
    // Cleared before the signal, so a listener that calls Play keeps its new clip running.
    playing = false;
    AnimationCompleted();
}

void Kit2dSpriteAnimator::ShowFrame(size_t frame) {
    Object().Get<Kit2dSprite>()->SetSprite(library, clip.frames[frame]);
}
