#pragma once
#include "engine/Component.h"

class Kit2dUIItem;
class PlayerCharacterInit;
enum class HORIZONTALINPUT : int;
enum class VERTICALINPUT : int;

/// Controls the hero with the joystick and the buttons of the field.
class UnitInputManager : public Component {
public:
    bool IsControllerLocked = false; // only stored for the tutorial; doesn't block any input
    bool ignorePlayerTouch = false;

    void SetupEvents(const Ref<PlayerCharacterInit>& builder);
    bool CanAcceptInput() const;
    /// Releases all inputs.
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
    HORIZONTALINPUT pushedInBlow{}; // the direction in which the joystick was moved during an attack
    VERTICALINPUT verticalInput{};
    double jumpWaitsUntil = -1, blowWaitsUntil = -1; // game time
    struct Tap {
        int skill;
        double until; // game time
    };
    std::vector<Tap> taps; // taps on skills that can't start yet, oldest first
};
