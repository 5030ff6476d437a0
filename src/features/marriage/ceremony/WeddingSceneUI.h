#pragma once
#include "engine/AnimationCurve.h"
#include "features/marriage/ceremony/WeddingStep.h"
#include "game/hud/IBFUI.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"
#include "ground/ui/widgets/effects/AnimatedText.h"

class AlphaValueScaler;
class AnimatedTextShower;
class CommonButton;
class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// The HUD of the wedding hall: the couple's panel and buttons, the lines of the master of ceremonies and of the
/// monster, and a light behind the couple. It passes clicks to the step of the ceremony that has set the callback.
class WeddingSceneUI : public Component, public IBFUI {
public:
    static Ref<WeddingSceneUI> OfField(); // null while there is no HUD

    using Action = std::function<void()>;
    Action onReadyButtonClicked, onClickStartWedding, onClickInviteButton, onClickTossBouquetButton;

    void Init();
    void BeforeDestroy() override {}

    void CreateProcessExecuter(Ref<Component> owner); // call before anything is shown
    void StopProcess();

    void InitStyle(RoleType roleType);
    void HideUpperPanel();
    void SetStyleOfReadyBtn(bool isReady, bool isStartable);
    void SetActiveTossBouquetButton(bool value);
    void SetActiveInviteButton(bool value); // for the invite button outside of the panel

    void ShowBackboard(float showingTime);
    // Captions of the master of ceremonies, and lines of the monster. Each replaces the other.
    void ShowMCMessage(const AnimatedText& message, const std::string& text);
    void ShowMonsterShouting(float balloonAppearingTime, bool useNormalBalloon, const AnimatedText& text);
    void StopMCAndMonsterTalking();

    void NameFields(Fields& f) override;

private:
    class MCsTalking;
    class MonstersTalking;
    class ShowBackboardProcess;
    void SlidePanel();
    static void Replace(ProcessExecuter* player, std::shared_ptr<Process> step);

    // The couple's panel.
    Ref<SceneObject> upperPanelRoot, startWeddingButtonRoot, disabledStartWeddingButton;
    Ref<Kit2dSlicedSprite> upperPanelSprite;
    Ref<CommonButton> startWeddingButton, readyButton, cancelReadyButton, inviteButton, upperPanelToggle;
    float upperPanelHidePos = 12, toggleButtonPosOnTwoItem = 20, toggleButtonPosOnThreeItem = 28;
    float itemDistance = 16; // distance between buttons
    bool isPanelAway = false;

    Ref<SceneObject> tossPanelRoot;
    Ref<CommonButton> tossBouquetButton, instantInviteButton;

    // The monster's speech bubble.
    Ref<SceneObject> balloonRoot, loudBalloon;
    Ref<Kit2dSlicedSprite> normalBalloon;
    Ref<AnimatedTextShower> animatedTextShower;
    AnimationCurve balloonAppearCurve;
    float balloonShakeRadius = 0.6f, balloonShakeWeight = 0.3f;

    // Captions of the master of ceremonies.
    Ref<SceneObject> messageBoxRoot;
    Ref<CustomTextMesh> messageText; // only used to measure captions
    Ref<AnimatedTextShower> messageTextShower;
    Ref<AlphaValueScaler> messageTextAlphaScaler;
    Ref<Kit2dSlicedSprite> messageBoxSprite;
    AnimationCurve messageTextFadingCurve;

    Ref<Kit2dSprite> backboard;
    AnimationCurve apperingCurve;
    float maximumAlphaValue = 0.6f, appearingTime = 0.5f;

    // the first is for the light behind the couple, the second for the spoken lines
    std::unique_ptr<ProcessExecuter> subProcessExecuter, processExecuter;
};
