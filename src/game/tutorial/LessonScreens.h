#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <functional>

class Kit2dUIItem;
class TutorialGameWorldUI;

/// The screens of the prologue's lessons. GameScene_Tutorial shows them in order and decides when a lesson is finished.
/// In the move and jump lessons, darkness and pointers disappear while the player is using the controls.
class LessonScreens : public Component {
public:
    using Action = std::function<void()>;

    Vector3 target; // the lesson's destination, in world units; set before the Init... calls

    void InitMoveTutorial();
    void ShowMoveUI();
    void HideMoveUI();
    void ShutdownMoveTutorial();

    void InitMovingJumpUI();
    void ShowMovingJumpUI();
    void HideMovingJumpUI();

    void ShowNormalAttackUI();
    void HideNormalAttackUI();

    /// Calls the skill actions one after another, while highlighting their buttons.
    void ShowSkillUI(Action skill_1, Action skill_2, Action skill_3, Action AfterWork);
    void HideSkillUI();

    void ShowBattleTutorialSkipButton(Action action);
    void HideBattleTutorialSkipButton();
    bool OffersSkip() const;

    Ref<SceneObject> InitPortalUI() { return MakeFakePortal(); }
    Ref<SceneObject> MakeFakePortal(); // creates a portal at the target
    void ShowHowToUsePortal();
    void HideHowToUsePortal();
    void HidePortalUI();

    void ShutdownTutorial(); // removes everything left over from the lessons
    void UnsetTargetObect();

    void NameFields(Fields& f) override;
    void OnDestroy() override { UnsetTargetObect(); }

private:
    TutorialGameWorldUI& Overlay() const;
    void SetTargetObject();
    void PlaceTarget(Ref<SceneObject> original);
    void CreateTargetPointingArrow() const;
    void WatchTouches();
    Routine CheckTouchCoroutine();
    void ClearHideControlUICoroutine();
    void OnMoveTouch(bool isTouching);
    void OnJumpTouch(bool isTouching);

    Ref<SceneObject> TargetObject, portalTemplate;
    Ref<Kit2dUIItem> battleTutorialSkipButton;
    Ref<SceneObject> targetGO;
    std::function<void(bool)> touchingEvent;
    Routine checkTouchCoroutine;
};
