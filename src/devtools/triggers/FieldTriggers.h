#pragma once
#include "engine/Vector.h"
#include "game/character/player/movement/PlayerMovementSetting.h"
#include "ground/core/Singleton.h"

class ACharacterMovement;
class BattleDisplay;
class CustomTextMesh;

// Each pokes one feature of the field: a flag or an action on the panel makes it call that once.

/// Says something in the channel's chat.
class ChattingTest : public Component {
public:
    std::string textToSend;
    bool send = false;
    void NameFields(Fields& f) override;
    void OnFrame() override;
};

/// Opens the talk window: an NPC's conversation, or a single talk.
class TalkUITestHelper : public Component {
public:
    bool onlyShowTalk = false;
    int id = 0; // of the talk, else of the NPC
    void Show();
    void NameFields(Fields& f) override;
};

/// Moves the character that it is on as a skill does. Times are hundredths of a second, speeds of a unit a second.
class TestSkillUse : public Component {
public:
    bool setOverride = false;
    int delay = 18, speedX = 70, speedY = 70, duration = 70;
    Ref<ACharacterMovement> mover;
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFixedStep() override;
};

/// Switches its object off unless that has the director of the screen's effects. It replays nothing yet.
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

/// Steps how fast the player walks, until the settings are loaded again.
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

/// Lists all active objects in the log.
class MemoryLeakTest : public Component {
public:
    bool runCheck = false;
    void NameFields(Fields& f) override;
    void OnFrame() override;
};

/// Only holds these values.
class DebuggerScript : public Component {
public:
    bool debug = false;
    int targetID = 0, buffID = 0;
    int64_t buffRmdTime = 0;
    void NameFields(Fields& f) override;
};
