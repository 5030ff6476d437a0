#pragma once
#include "game/character/player/controls/BattleFieldButton.h"
#include "game/character/player/controls/ButtonHandlers.h"
#include "game/character/player/controls/ControlGuide.h"
#include "game/character/player/controls/VPad.h"
#include "game/hud/placement/BFUIPlacement.h"

#include <array>

class ControllerView;
struct PlayerAttackGroup;

/// The hub of the field's controls: it owns the pad and the buttons, and connects them to the view for the current
/// screen mode. UnitInputManager decides what they make the hero do.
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
    /// Releases the pad, then enables or disables the player's input.
    void SetInput(bool on);
    void SetActiveControllerExceptVPad(bool value); // and except the job's skills
    void SetAttackButtonImgPosToOrigin() { attackButton.ResetButtonPos(); }
    void BlockAttackButton(bool) {}
    void BlockJumpButton(bool) {}

    // The skill buttons (UIInputManagerSkills.cpp).

    void SetPetSkillIcons(std::span<const std::shared_ptr<PlayerAttackGroup>> petSkills);
    void SetPetIconEffect(); // marks pets that match the equipped weapon
    void SetJobSkillIcons();
    void ResetSkillButton();
    void UpdateSkillButtonCooltime(int index, float timeLeft, bool canUse);
    /// Highlights the pet that continues the combo of the one just used.
    void ShowComboSkillEffect(int num);
    void DisableComboAnim();
    void SwapSkillRoot(); // the main tutorial swaps the two groups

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
