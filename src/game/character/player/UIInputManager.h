#pragma once
#include "game/character/player/controls/BattleFieldButton.h"
#include "game/character/player/controls/ButtonHandlers.h"
#include "game/character/player/controls/ControlGuide.h"
#include "game/character/player/controls/VPad.h"
#include "game/hud/placement/BFUIPlacement.h"

#include <array>

class ControllerView;
struct PlayerAttackGroup;

/// The centre of the field's controls: it owns the joystick and the buttons, and connects them to the view for the
/// current screen mode. UnitInputManager decides what they make the hero do.
class UIInputManager : public IBFUIUsingPlacement {
public:
    static Ref<UIInputManager> Instance(); // null only during shutdown

    static constexpr int PetSkills = 3, Skills = 6; // the pets' buttons come first, then the job's

    VPad vPad;
    AttackButtonViewLayer attackButton;
    JumpButtonViewLayer jumpButton;
    std::array<SkillButtonViewLayer, Skills> skillButton;
    ButtonControllerHandler* GetUIItemHandler(BattlefieldButtonTag tag); // null for an unknown tag

    /// Whether the controls count as visible. Only the tutorial reads this; it doesn't hide anything.
    struct DummyClass1 {
        bool activeSelf = true;
        void SetActive(bool value) { activeSelf = value; }
    } input;

    bool isEnabled = true;
    /// Releases the joystick, then enables or disables the player's input.
    void SetInput(bool on);
    // shows or hides all controls except the joystick and the job's skills
    void SetActiveControllerExceptVPad(bool value);
    void SetAttackButtonImgPosToOrigin() { attackButton.ResetButtonPos(); }
    void BlockAttackButton(bool) {}
    void BlockJumpButton(bool) {}

    // The skill buttons (UIInputManagerSkills.cpp).

    void SetPetSkillIcons(std::span<const std::shared_ptr<PlayerAttackGroup>> petSkills);
    void SetPetIconEffect(); // highlights the pets that match the equipped weapon
    void SetJobSkillIcons();
    void ResetSkillButton();
    void UpdateSkillButtonCooltime(int index, float timeLeft, bool canUse);
    /// Highlights the pet whose skill continues the combo of the one that was just used.
    void ShowComboSkillEffect(int num);
    void DisableComboAnim();
    void SwapSkillRoot(); // swaps the pets' and the job's buttons, for the prologue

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
