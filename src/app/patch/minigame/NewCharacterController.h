#pragma once
#include "app/patch/minigame/MinigameEvent.h"
#include "app/patch/minigame/physics/Climber.h"
#include "engine/SceneObject.h"

class Animation;
class AudioSource;
struct AudioClip;

/// The minigame's character. It passes the input to its Climber, and shows the resulting movement with clips, effects
/// and sounds.
class NewCharacterController : public Component {
public:
    using Sound = std::shared_ptr<AudioClip>;

    void Init(std::shared_ptr<MapPhsysics::PhysSystem> world, Ref<SceneObject> model,
              std::vector<Ref<Animation>> animationList, Ref<SceneObject> shadow);
    void ResetController();
    void ResetInput() { input = {}; }
    void OnLeverEvent(MinigameEvent::InputData inputData);
    void OnButtonEvent(MinigameEvent::ActionType actionType, MinigameEvent::InputType inputType);
    /// Does nothing if the clip hasn't been loaded yet.
    void PlayAnimation(const std::string& animationName, float crossFadeTime);

    // Can be called at any time. Effects are hidden until they are needed.
    void Effect_SetWalk(Ref<SceneObject> effect) { walkEffect = Attach(effect); }
    void Effect_SetJump(Ref<SceneObject> effect) { jumpEffect = Attach(effect); }
    void Effect_SetAirJump(Ref<SceneObject> effect) { airJumpEffect = Attach(effect); }
    void Audio_SetJumpStart(Sound clip) { jumpStartAudio = clip; }
    void Audio_SetJumpLand(Sound clip) { jumpLandAudio = clip; }
    void Audio_SetWalk(Sound clip) { walkingAudioSource = StartLoop(clip); }
    void Audio_SetClimb(Sound clip) { ladderAudioSource = StartLoop(clip); }

    void OnStart() override;
    void OnFrame() override;

private:
    Ref<SceneObject> Attach(Ref<SceneObject> effect);
    Ref<AudioSource> StartLoop(Sound clip);
    void Show(Climber::Pose pose);
    void Burst(Ref<SceneObject> effect);
    void PlayOnce(Sound clip);

    std::shared_ptr<MapPhsysics::PhysSystem> world;
    Climber climber;
    Climber::Input input;
    Ref<SceneObject> model, shadow, walkEffect, jumpEffect, airJumpEffect;
    std::vector<Ref<Animation>> animationList;
    std::string curPlayingAnim;
    Sound jumpStartAudio, jumpLandAudio;
    Ref<AudioSource> audioSource, walkingAudioSource, ladderAudioSource;
    float walkVolume = 0, ladderVolume = 0;
};
