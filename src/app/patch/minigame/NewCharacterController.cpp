/*
 * Turns lever and button events into movement, pictures and sound. The events collect in `input`;
 * each frame passes it to the Climber with the object's current position, clears it, and plays
 * what the returned Step asks for. The object's position is the master copy, so moving the object
 * from elsewhere also moves the Climber. Init has to come before the first frame, because OnFrame
 * uses the world, the shadow and the model unchecked.
 */
#include "app/patch/minigame/NewCharacterController.h"

#include "engine/Clock.h"
#include "engine/audio/AudioSource.h"
#include "engine/models/Animation.h"

using namespace MinigameEvent;

void NewCharacterController::Init(std::shared_ptr<MapPhsysics::PhysSystem> lines, Ref<SceneObject> figure,
                                  std::vector<Ref<Animation>> players, Ref<SceneObject> groundShadow) {
    world = std::move(lines);
    model = figure;
    animationList = std::move(players);
    shadow = groundShadow;
    audioSource = Object().Add<AudioSource>();
    Show(Climber::Pose::Idle);
}

// A fresh Climber is in the Jumping state without a line, so the character falls until it meets
// land. Only the facing survives.
void NewCharacterController::ResetController() {
    const int facing = climber.lastDirection;
    climber = {};
    climber.lastDirection = facing;
    walkVolume = ladderVolume = 0;
    ResetInput();
}

void NewCharacterController::OnStart() {
    OnPlayerLeverInput.AddListener(this, &NewCharacterController::OnLeverEvent);
    OnPlayerInput.AddListener(this, &NewCharacterController::OnButtonEvent);
}

void NewCharacterController::OnLeverEvent(InputData inputData) {
    input.horizontal = inputData.horizontal;
    input.vertical = inputData.vertical;
}

void NewCharacterController::OnButtonEvent(ActionType, InputType inputType) {
    // The press is kept until the next frame uses it; a release has no effect.
    if (inputType == InputType::Press) input.jumpPressed = true;
}

// The loops never stop, only their volume changes. It is 1 while moving and then drops by 5 per
// second, so a loop is silent about 0.2 s after the last movement.
static void Fade(const Ref<AudioSource>& loop, float& volume, bool moving) {
    if (moving) volume = 1;
    if (loop) loop->volume = volume;
    volume = std::fmax(0.f, volume - 5 * Clock::DeltaTime());
}

void NewCharacterController::OnFrame() {
    // Read before Advance, so the shadow and walk effect show the state in which the previous
    // frame ended.
    const bool onGround = climber.state == Climber::State::Walking;
    if (walkEffect) walkEffect->SetActive(onGround);
    shadow->SetActive(onGround);

    const Vector3 before = Object().Position();
    climber.position = before.XY();
    const Climber::Step step = climber.Advance(*world, input, Clock::DeltaTime());
    // The lever is cleared too, so movement goes on only while new lever events arrive.
    ResetInput();

    Show(step.pose);
    if (step.jumped) Burst(jumpEffect);
    if (step.airJumped) Burst(airJumpEffect);
    if (step.leftGround || step.airJumped) PlayOnce(jumpStartAudio);
    if (step.landed) PlayOnce(jumpLandAudio);
    Fade(walkingAudioSource, walkVolume, step.walked);
    Fade(ladderAudioSource, ladderVolume, step.climbed);

    // Listeners of OnPlayerMove hear nothing while the character stands still.
    if (climber.position == before.XY()) return;
    Object().SetPosition({climber.position.x, climber.position.y, before.z});
    OnPlayerMove.Invoke(Object().Position());
}

void NewCharacterController::Show(Climber::Pose pose) {
    const float side = static_cast<float>(climber.lastDirection);
    const auto play = [&](const char* clip, float crossFade, float yaw) {
        PlayAnimation(clip, crossFade);
        model->SetLocalRotation(Quaternion::Euler(0, yaw, 0));
    };
    switch (pose) {
        using enum Climber::Pose;
    // Leaves the clip and rotation as they are, for example in the step that jumps off a ladder.
    case Kept: return;
    case Idle: return play(side > 0 ? "IdleRight" : "IdleLeft", 0.1f, 165 * side);
    case Run: return play("Run", 0.1f, 90 * side);
    case JumpUp: return play("JumpUp", 0.2f, 90 * side);
    case JumpDown: return play("JumpDown", 0.1f, 90 * side);
    case LadderIdle: return play("LadderIdle", 0.1f, 90);
    case LadderUp: return play("LadderUp", 0.1f, 90);
    case LadderDown: return play("LadderDown", 0.1f, 90);
    }
}

void NewCharacterController::PlayAnimation(const std::string& animationName, float crossFadeTime) {
    // The first player decides for all of them whether the clip exists. A missing clip isn't
    // stored as the current one, so the next frame tries it again.
    if (animationName == curPlayingAnim || animationList.empty() || !animationList[0]->GetClip(animationName)) return;
    curPlayingAnim = animationName;
    for (const auto& each : animationList) each->CrossFade(animationName, crossFadeTime);
}

Ref<SceneObject> NewCharacterController::Attach(Ref<SceneObject> effect) {
    effect->SetActive(false);
    effect->SetParent(&Object(), false);
    effect->SetLocalPosition({});
    return effect;
}

void NewCharacterController::Burst(Ref<SceneObject> effect) {
    if (!effect) return;
    effect->SetActive(false); // switching it off first restarts the effect
    effect->SetPosition(Object().Position());
    effect->SetRotation(Quaternion::Euler(0, climber.lastDirection > 0 ? 0 : 180, 0));
    effect->SetActive(true);
}

Ref<AudioSource> NewCharacterController::StartLoop(Sound clip) {
    const auto source = Object().Add<AudioSource>();
    source->clip = clip;
    source->loop = true;
    // Starts silent; Fade raises the volume once the character moves.
    source->volume = 0;
    source->Play();
    return source;
}

void NewCharacterController::PlayOnce(Sound clip) {
    if (!clip) return;
    audioSource->clip = clip;
    audioSource->Play();
}
