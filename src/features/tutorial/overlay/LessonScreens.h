#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "engine/Vector.h"

#include <functional>

/// The prologue's lessons as the overlay shows them. The scene calls them in turn and decides when a lesson is done.
class LessonScreens : public Component {
public:
    using Action = std::function<void()>;

    Vector3 target; // where the lesson leads, in the world; set it before the Init... calls

    void InitMoveTutorial() { PENDING("the prologue's lessons"); }
    void ShowMoveUI() { PENDING("the prologue's lessons"); }
    void HideMoveUI() { PENDING("the prologue's lessons"); }
    void ShutdownMoveTutorial() { PENDING("the prologue's lessons"); }
    void InitMovingJumpUI() { PENDING("the prologue's lessons"); }
    void ShowMovingJumpUI() { PENDING("the prologue's lessons"); }
    void HideMovingJumpUI() { PENDING("the prologue's lessons"); }
    void ShowNormalAttackUI() { PENDING("the prologue's lessons"); }
    void HideNormalAttackUI() { PENDING("the prologue's lessons"); }
    void ShowSkillUI(Action skill_1, Action skill_2, Action skill_3, Action AfterWork) {
        PENDING("the prologue's lessons");
    }
    void HideSkillUI() { PENDING("the prologue's lessons"); }
    void ShowBattleTutorialSkipButton(Action action) { PENDING("the prologue's lessons"); }
    void HideBattleTutorialSkipButton() { PENDING("the prologue's lessons"); }
    Ref<SceneObject> InitPortalUI() { return PENDING("the prologue's lessons", Ref<SceneObject>()); }
    void ShowHowToUsePortal() { PENDING("the prologue's lessons"); }
    void HideHowToUsePortal() { PENDING("the prologue's lessons"); }
    void HidePortalUI() { PENDING("the prologue's lessons"); }
    void ShutdownTutorial() { PENDING("the prologue's lessons"); }
    void UnsetTargetObect() {} // called by the overlay's clean-up
};
