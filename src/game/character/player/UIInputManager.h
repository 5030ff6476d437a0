#pragma once
#include "game/character/player/controls/BattleFieldButton.h"
#include "game/character/player/controls/ButtonHandlers.h"
#include "game/character/player/controls/ControlGuide.h"
#include "game/character/player/controls/VPad.h"
#include "game/hud/placement/BFUIPlacement.h"

#include <array>

class ControllerView;
struct PlayerAttackGroup;

/// The hub of the field's controls: it keeps pad and buttons, and binds them to the view of the screen mode. What
/// they make the character do is UnitInputManager's.
class UIInputManager : public IBFUIUsingPlacement {
public:
    static Ref<UIInputManager> Instance(); // absent only when the app ends

    static constexpr int PetSkills = 3, Skills = 6; // the pets' buttons come first, then the job's

    VPad vPad;
    AttackButtonViewLayer attackButton;
    JumpButtonViewLayer jumpButton;
    std::array<SkillButtonViewLayer, Skills> skillButton;
    ButtonControllerHandler* GetUIItemHandler(BattlefieldButtonTag tag); // null for an unknown tag

    /// Whether the controls count as shown. It hides nothing; the tutorial reads it.
    struct DummyClass1 {
        bool activeSelf = true;
        void SetActive(bool value) { activeSelf = value; }
    } input;

    bool isEnabled = true;
    /// Lets go of the pad, then takes the player's input or not.
    void SetInput(bool on);
    void SetActiveControllerExceptVPad(bool value); // the job's skills stay too
    void SetAttackButtonImgPosToOrigin() { attackButton.ResetButtonPos(); }
    void BlockAttackButton(bool) {}
    void BlockJumpButton(bool) {}

    // The skill buttons (UIInputManagerSkills.cpp).

    void SetPetSkillIcons(std::span<const std::shared_ptr<PlayerAttackGroup>> petSkills);
    void SetPetIconEffect(); // marks the pets that go with the worn weapon
    void SetJobSkillIcons();
    void ResetSkillButton();
    void UpdateSkillButtonCooltime(int index, float timeLeft, bool canUse);
    /// Points at the pet that follows on from the one just used.
    void ShowComboSkillEffect(int num);
    void DisableComboAnim();
    void SwapSkillRoot(); // in the main tutorial the two groups change places

    void LoadView(BFUIPlacement& placement) override;
    void SyncToScreenMode(BFUIPlacement& placement) override;
    void BeforePlacementDestroy() override;

    void OnWake() override;
    void OnFrame() override { guide.Update(vPad, attackButton); }
    void OnDestroy() override;

private:
    void Subscribe();
    void ResetLayer();
    void BindView();
    void BindCharacterEvent();
    void ReleaseCharacterEvent(int cid);
    void ShowAutoPlay(bool on);
    Routine comboAnimCoroutine(int index);

    ControlGuide guide;
    Ref<ControllerView> landControllerView, portControllerView;
    bool isSubscribed = false, isLandscapeView = true;
    Routine comboAnimRoutine;
};
