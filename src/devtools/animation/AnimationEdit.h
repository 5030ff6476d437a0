#pragma once
#include "devtools/bench/ScreenButtons.h"
#include "engine/SceneObject.h"
#include "engine/models/Animation.h"
#include "ground/core/ValueSets.h"

/// Plays animation clips on a model, and moves it like the skill that uses the clip.
class AnimationEdit : public Component {
public:
    struct PresetData {
        std::vector<Ref<SceneObject>> testModelPrefab; // only the first one is used
        std::vector<Ref<SceneObject>> weapons;
        std::vector<std::shared_ptr<AnimationClip>> allAnimations;
        void NameFields(Fields& f);
    };
    struct SkillHitArea {
        int RECT_LEFT = 0, RECT_RIGHT = 0, RECT_TOP = 0, RECT_BOTTOM = 0;
        void NameFields(Fields& f);
    };
    struct SkillSettings { // times in hundredths of a second, speeds in hundredths of a unit per second
        int MOVE_DELAY = 0, MOVE_XSPEED = 0, MOVE_TIME = 0, MOVE_YSPEED = 0;
        SkillHitArea hitArea;
        void NameFields(Fields& f);
    };
    struct AnimationValues {
        std::string currentAnimation;
        int currentIndex = 0;
        float animationLength = 0;
    };
    struct FrameData { // a pose for a copy of the model
        Ref<SceneObject> obj;
        int frameNumber = 0;
        float frameTime = 0, xVal = 0, yVal = 0;
    };

    JobBaseType playerClass{};
    PresetData presetData;
    SkillSettings skillSettings;
    AnimationValues animationValues;
    int samplingRate = 30;
    float spacing = 3, gravity = 0.2f; // gravity: added to the falling speed in each fixed step
    bool applyGravityDuringMove = true;
    Ref<SceneObject> playerObject;
    Ref<Animation> anim;
    int nextAnimationIndex = 0, prevAnimationIndex = 0;
    std::string nextAnimationString, prevAnimationString;
    bool loaded = false; // stays false without a model or a clip

    void ChangeAnimation(int index); // also hides the model
    void PlayCurrentAnimation();
    void SetAnimationState(const FrameData& frame);
    Ref<SceneObject> CreateCharacter(Vector3 pos, Ref<SceneObject> parent);

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    Routine Move();
    void ShowButtons();
    Routine moving;
    ScreenButtons buttons{this};
};

/// Plays one clip in a loop. Twice a second it plays another one, which only moves one bone and those below it.
class BlendTester : public Component {
public:
    Ref<Animation> _animation;
    std::shared_ptr<AnimationClip> loopAnimation, blendAnimation;
    int loopLayer = 0, blendLayer = 0;
    AnimationBlendMode blendMode{};
    Ref<SceneObject> blendRootTransform;
    std::string loop = "Loop", blend = "Blend";

    void Initialize();
    Routine RunTest();

    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    ScreenButtons buttons{this};
};
