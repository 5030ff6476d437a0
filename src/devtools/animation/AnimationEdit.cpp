#include "devtools/animation/AnimationEdit.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Template.h"

COMPONENT(AnimationEdit);

void AnimationEdit::PresetData::NameFields(Fields& f) {
    f("testModelPrefab", testModelPrefab);
    f("weapons", weapons);
    f("allAnimations", allAnimations);
}

void AnimationEdit::SkillHitArea::NameFields(Fields& f) {
    f("RECT_LEFT", RECT_LEFT);
    f("RECT_RIGHT", RECT_RIGHT);
    f("RECT_TOP", RECT_TOP);
    f("RECT_BOTTOM", RECT_BOTTOM);
}

void AnimationEdit::SkillSettings::NameFields(Fields& f) {
    f("MOVE_DELAY", MOVE_DELAY);
    f("MOVE_XSPEED", MOVE_XSPEED);
    f("MOVE_TIME", MOVE_TIME);
    f("MOVE_YSPEED", MOVE_YSPEED);
    f("hitArea", hitArea);
}

void AnimationEdit::NameFields(Fields& f) {
    f("playerClass", playerClass);
    f("presetData", presetData);
    f("gravity", gravity);
    f("applyGravityDuringMove", applyGravityDuringMove);
    f("skillSettings", skillSettings);
    f("samplingRate", samplingRate);
    f("spacing", spacing);
}

// The model and its clips.

static Ref<SceneObject> MakeModel(const AnimationEdit::PresetData& preset) {
    if (preset.testModelPrefab.empty()) return nullptr;
    const auto model = Instantiate(preset.testModelPrefab[0], Vector3{});
    auto clips = model->Get<Animation>();
    if (!clips) clips = model->Add<Animation>();
    for (const auto& each : preset.allAnimations) clips->AddClip(each);
    return model;
}

void AnimationEdit::OnStart() {
    if (!presetData.allAnimations.empty()) playerObject = MakeModel(presetData);
    if (!playerObject) return;
    playerObject->SetRotation(Quaternion::Euler(0, 90, 0)); // facing right, along +x
    anim = playerObject->Get<Animation>();
    loaded = true;
    ChangeAnimation(0);
}

Ref<SceneObject> AnimationEdit::CreateCharacter(Vector3, Ref<SceneObject> parent) {
    const auto model = MakeModel(presetData);
    if (model) model->SetParent(parent);
    return model;
}

void AnimationEdit::ChangeAnimation(int index) {
    if (!loaded) return;
    const auto& clips = presetData.allAnimations;
    const int count = static_cast<int>(clips.size());
    const auto nameOf = [&](int i) { return clips[static_cast<size_t>(i)]->name; };
    playerObject->SetActive(false);
    const int current = animationValues.currentIndex = (index + count) % count;
    nextAnimationIndex = (current + 1) % count;
    prevAnimationIndex = (current + count - 1) % count;
    animationValues.currentAnimation = nameOf(current);
    animationValues.animationLength = anim->State(nameOf(current))->Length();
    nextAnimationString = nameOf(nextAnimationIndex);
    prevAnimationString = nameOf(prevAnimationIndex);
    ShowButtons();
}

void AnimationEdit::ShowButtons() {
    buttons.Clear();
    buttons.Add({0, 0.9f, 1, 0.1f}, "Reset", [this] { playerObject->SetActive(true); });
    buttons.Add({0, 0, 0.2f, 0.2f}, prevAnimationString, [this] { ChangeAnimation(animationValues.currentIndex - 1); });
    buttons.Add({0.4f, 0, 0.2f, 0.2f}, "Play " + animationValues.currentAnimation, [this] { PlayCurrentAnimation(); });
    buttons.Add({0.8f, 0, 0.2f, 0.2f}, nextAnimationString,
                [this] { ChangeAnimation(animationValues.currentIndex + 1); });
}

void AnimationEdit::SetAnimationState(const FrameData& frame) {
    const auto clips = frame.obj->Get<Animation>();
    clips->Stop();
    clips->Play(animationValues.currentAnimation);
    clips->State(animationValues.currentAnimation)->time = frame.frameTime;
    clips->Sample();
    clips->Stop();
}

// Playing.

void AnimationEdit::PlayCurrentAnimation() {
    if (!loaded) return;
    playerObject->SetActive(true);
    StopRoutine(moving);
    anim->Stop();
    anim->Play(animationValues.currentAnimation);
    moving = Move();
    StartRoutine(moving);
}

Routine AnimationEdit::Move() {
    constexpr float hundredth = 0.01f;
    const double start = Clock::Time();
    const double from = start + static_cast<float>(skillSettings.MOVE_DELAY) * hundredth;
    const double until = from + static_cast<float>(skillSettings.MOVE_TIME) * hundredth;
    const float across = static_cast<float>(skillSettings.MOVE_XSPEED) * hundredth;
    float fall = -static_cast<float>(skillSettings.MOVE_YSPEED) * hundredth;
    Vector3 position;
    playerObject->SetPosition(position);

    for (double last = start; animationValues.animationLength > Clock::Time() - start;
         last = Clock::Time(), co_yield Yield{Yield::Until::FixedStep}) {
        const double now = Clock::Time(), step = now - last;
        if (now < from) continue;
        if (now > until || applyGravityDuringMove) fall += gravity;
        position.x += step * across;
        position.y -= step * fall;
        const bool landed = position.y < 0;
        position.y = std::max(position.y, 0.f);
        playerObject->SetPosition(position);
        if (landed && now > until) co_return;
    }
}
