#pragma once
#include "engine/Vector.h"
#include "game/character/player/movement/PlayerMovementSetting.h"
#include "ground/core/Singleton.h"

class ACharacterMovement;
class BattleDisplay;
class CustomTextMesh;

// Each of these triggers one feature of the field when you set a flag or call an action in the panel.

/// Sends a line to the channel's chat.
class ChattingTest : public Component {
public:
    std::string textToSend;
    bool send = false;
    void NameFields(Fields& f) override;
    void OnFrame() override;
};

/// Opens the talk window with an NPC's conversation or a single talk.
class TalkUITestHelper : public Component {
public:
    bool onlyShowTalk = false;
    int id = 0; // id of the talk or the NPC
    void Show();
    void NameFields(Fields& f) override;
};

/// Moves its character like a skill does. Times are in hundredths of a second, speeds in hundredths of a unit per
/// second.
class TestSkillUse : public Component {
public:
    bool setOverride = false;
    int delay = 18, speedX = 70, speedY = 70, duration = 70;
    Ref<ACharacterMovement> mover;
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFixedStep() override;
};

/// Disables its object unless that also has a BattleDisplay. The replay isn't implemented yet.
class TestBattleDisplay : public Component {
public:
    Ref<BattleDisplay> battleDisplay;
    Ref<SceneObject> attacker, victim;
    bool attackerIsHuman = true, victimIsHuman = false, isCrit = false, isSkill = false, isDead = false, replay = false;
    Vector3 hitPos;
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFrame() override { replay = false; }
};

/// Changes the player's walking speed in steps, until the settings are reloaded.
class PlayerMoveSpeedUIController : public SingletonGameObject<PlayerMoveSpeedUIController> {
public:
    float step = 0.1f;
    Ref<CustomTextMesh> text;

    void IncreaseAutoSpeed() { Change(&Speeds::AutoForwardSpeed, step); }
    void DecreaseAutoSpeed() { Change(&Speeds::AutoForwardSpeed, -step); }
    void IncreaseManualSpeed() { Change(&Speeds::ManualForwardSpeed, step); }
    void DecreaseManualSpeed() { Change(&Speeds::ManualForwardSpeed, -step); }
    void UpdateText();
    std::string GetSpeedText() const;

    void NameFields(Fields& f) override;
    void OnStart() override { UpdateText(); }

private:
    using Speeds = PlayerMovementSetting::SpeedSetting;
    void Change(float Speeds::*speed, float by);
};

/// Logs all active objects.
class MemoryLeakTest : public Component {
public:
    bool runCheck = false;
    void NameFields(Fields& f) override;
    void OnFrame() override;
};

/// Only stores these values.
class DebuggerScript : public Component {
public:
    bool debug = false;
    int targetID = 0, buffID = 0;
    int64_t buffRmdTime = 0;
    void NameFields(Fields& f) override;
};
