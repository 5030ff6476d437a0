#pragma once
#include "engine/Component.h"

class Kit2dUIItem;
class PlayerCharacterInit;
enum class HORIZONTALINPUT : int;
enum class VERTICALINPUT : int;

/// Turns the field's controls into what the own character does.
class UnitInputManager : public Component {
public:
    bool IsControllerLocked = false; // the tutorial's note; it blocks nothing
    bool ignorePlayerTouch = false;

    void SetupEvents(const Ref<PlayerCharacterInit>& builder);
    bool CanAcceptInput() const;
    /// Lets go of everything.
    void RefreshInputs();

    void NameFields(Fields& f) override;
    void OnFrame() override;
    void OnLateFrame() override { RefreshSkillButtons(); }

private:
    void OnHorizontalInput(HORIZONTALINPUT input);
    void OnVerticalInput(VERTICALINPUT input);
    void TurnToPush();
    void OnPressJump();
    void OnReleaseJump();
    void OnPressAttack();
    bool SkillGoesFirst() const;
    void UseTappedAttack();
    void OnReleaseAttack();
    void OnClickSkill(int index);
    void UseTappedSkills();
    bool SkillIsReserved() const;
    bool JumpWaits() const { return jumpWaitsUntil >= 0; }
    void EndWaitingJump(bool jumped);
    void EnterPlaces();
    void OnTouchPlayerCharacter();
    void RefreshSkillButtons();

    Ref<PlayerCharacterInit> playerInit;
    Ref<Kit2dUIItem> modelItem;
    HORIZONTALINPUT horizontalInput{};
    HORIZONTALINPUT pushedInBlow{}; // the push may be over before the blow is
    VERTICALINPUT verticalInput{};
    double jumpWaitsUntil = -1, blowWaitsUntil = -1; // game time
    struct Tap {
        int skill;
        double until; // game time
    };
    std::vector<Tap> taps; // of skills that can't follow the running attack yet, oldest first
};
