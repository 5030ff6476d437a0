#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

#include <functional>

class Kit2dUIItem;
class TutorialGameWorldUI;

/// The prologue's lessons as the overlay shows them. The scene calls them in turn and decides when a lesson is done.
/// While the player holds the controls, the move and jump lessons take their dark and their pointers away.
class LessonScreens : public Component {
public:
    using Action = std::function<void()>;

    Vector3 target; // where the lesson leads, in the world; set it before the Init... calls

    void InitMoveTutorial();
    void ShowMoveUI();
    void HideMoveUI();
    void ShutdownMoveTutorial();

    void InitMovingJumpUI();
    void ShowMovingJumpUI();
    void HideMovingJumpUI();

    void ShowNormalAttackUI();
    void HideNormalAttackUI();

    /// Calls them one after the other, with the buttons that they are about.
    void ShowSkillUI(Action skill_1, Action skill_2, Action skill_3, Action AfterWork);
    void HideSkillUI();

    void ShowBattleTutorialSkipButton(Action action);
    void HideBattleTutorialSkipButton();
    bool OffersSkip() const;

    Ref<SceneObject> InitPortalUI() { return MakeFakePortal(); }
    Ref<SceneObject> MakeFakePortal(); // at the target
    void ShowHowToUsePortal();
    void HideHowToUsePortal();
    void HidePortalUI();

    void ShutdownTutorial(); // what may be left of any lesson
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
