/*
 * Lets a tester set off single features of the field from the fields panel. NameFields exposes the
 * values; a flag such as send is then picked up by the next frame or fixed step, which resets it
 * and does the work once, while actions run directly. TestSkillUse and TestBattleDisplay look for
 * a sibling component when they wake, so TriggerBench adds them to the objects of the player's
 * movement and of the BattleDisplay and shows them in the panel.
 */
#include "devtools/triggers/FieldTriggers.h"

#include "devtools/bench/FieldsPanel.h"
#include "engine/Fields.h"
#include "engine/Scene.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/OverrideValues.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/character/player/movement/PlayerMovementSetting.h"
#include "game/chat/ChattingUI.h"
#include "game/director/BattleDisplay.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/Debugs.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(ChattingTest);
COMPONENT(TalkUITestHelper);
COMPONENT(TestSkillUse);
COMPONENT(TestBattleDisplay);
COMPONENT(PlayerMoveSpeedUIController);
COMPONENT(MemoryLeakTest);
COMPONENT(DebuggerScript);

void ChattingTest::NameFields(Fields& f) {
    f("textToSend", textToSend);
    f("send", send);
}

void ChattingTest::OnFrame() {
    // Reads and clears the flag in one step, so one tick in the panel sends one message and not
    // one per frame.
    if (!std::exchange(send, false)) return;
    BattleFieldUI::Instance()->m_ChattingUI->SendChatMessage(textToSend, E_CHAT_TYPE::CHANNEL);
}

void TalkUITestHelper::NameFields(Fields& f) {
    f("onlyShowTalk", onlyShowTalk);
    f("id", id);
    f.Action("Show", &TalkUITestHelper::Show);
}

void TalkUITestHelper::Show() {
    // An id of 0 means that none has been entered, so no window opens.
    if (id == 0) return;
    const auto request = std::make_shared<CreateData>(UIControlType::COMMON_TALK_UI2);
    // A single talk needs just its own id. An NPC's conversation also needs the quest service,
    // passed as a pointer to the interface and not to the concrete class.
    if (onlyShowTalk) request->Put("START_TALK_ID", id);
    else {
        request->Put("NPC_ID", id);
        request->Put("NIGHTMARE_SERVICE",
                     static_cast<INightmareQuestService*>(&AccountDataManager::Instance()->NightmareInfo));
    }
    // The id is passed here only if it belongs to an NPC; a talk's id would be mistaken for one,
    // so 0 is passed instead.
    OrvaneUIManager::OpenUIControl(request, onlyShowTalk ? 0 : id);
}

void TestSkillUse::NameFields(Fields& f) {
    f("setOverride", setOverride);
    f("delay", delay);
    f("speedX", speedX);
    f("speedY", speedY);
    f("duration", duration);
}

// Finds the movement on the same object, so this component has to be added there; OnFixedStep uses
// mover without a check.
void TestSkillUse::OnWake() { mover = Object().Get<ACharacterMovement>(); }

void TestSkillUse::OnFixedStep() {
    if (!std::exchange(setOverride, false)) return;
    // Only changes the type, not the scale: a speedX of 70 arrives as 70.0, not as 0.7.
    const auto real = [](int value) { return static_cast<float>(value); };
    mover->SpecialState(MovementOverrideType::Constant, real(duration), real(speedX), real(speedY), real(delay),
                        mover->CurrentFacingDirection());
}

void TestBattleDisplay::NameFields(Fields& f) {
    // Optional, like the victim, so the panel can show this component while neither is set.
    f.Optional("attacker", attacker);
    f("attackerIsHuman", attackerIsHuman);
    f.Optional("victim", victim);
    f("victimIsHuman", victimIsHuman);
    f("isCrit", isCrit);
    f("hitPos", hitPos);
    f("isSkill", isSkill);
    f("isDead", isDead);
    f("replay", replay);
}

void TestBattleDisplay::OnWake() {
    battleDisplay = Object().Get<BattleDisplay>();
    // Switches off the whole object, not just this component.
    if (!battleDisplay) Object().SetActive(false);
}

void PlayerMoveSpeedUIController::NameFields(Fields& f) {
    f("step", step);
    f("text", text);
    f.Action("IncreaseAutoSpeed", &PlayerMoveSpeedUIController::IncreaseAutoSpeed);
    f.Action("DecreaseAutoSpeed", &PlayerMoveSpeedUIController::DecreaseAutoSpeed);
    f.Action("IncreaseManualSpeed", &PlayerMoveSpeedUIController::IncreaseManualSpeed);
    f.Action("DecreaseManualSpeed", &PlayerMoveSpeedUIController::DecreaseManualSpeed);
}

// The member pointer selects which speed to change, so the four actions share this code. With a
// step of 0.1, IncreaseAutoSpeed turns an AutoForwardSpeed of 3.0 into 3.1, and DecreaseAutoSpeed
// passes -0.1. The shared settings are changed in place, and the text is refreshed afterwards so
// that it shows the new value.
void PlayerMoveSpeedUIController::Change(float Speeds::*speed, float by) {
    CustomConfig::PlayerMovementSetting()->Speed().*speed += by;
    UpdateText();
}

void PlayerMoveSpeedUIController::UpdateText() {
    // The text is optional; the speeds can be changed without it.
    if (text) text->SetText(GetSpeedText());
}

std::string PlayerMoveSpeedUIController::GetSpeedText() const {
    const Speeds& speeds = CustomConfig::PlayerMovementSetting()->Speed();
    // The default is fixed text and isn't read from the settings. Speeds of 3.1 and 2.9 give
    // "Auto:3.10", "Manual:2.90" and "Default:3.0" on three lines.
    return Format("Auto:{0:f2}\nManual:{1:f2}\nDefault:3.0", speeds.AutoForwardSpeed, speeds.ManualForwardSpeed);
}

void MemoryLeakTest::NameFields(Fields& f) { f("runCheck", runCheck); }

void MemoryLeakTest::OnFrame() {
    if (!std::exchange(runCheck, false)) return;
    // Names can occur more than once, as each object gets a line of its own.
    for (const SceneObject* each : Scene::All(false)) Debugs::Log(each->name);
}

void DebuggerScript::NameFields(Fields& f) {
    f("debug", debug);
    f("targetID", targetID);
    f("buffID", buffID);
    f("buffRmdTime", buffRmdTime);
}

/// Adds the triggers that must be on the same object as a component of the game.
class TriggerBench : public Component {
public:
    void OnStart() override {
        const auto panel = FieldsPanel::Instance();
        // The own character and the BattleDisplay must exist by now, as both are used without a
        // check. Start this bench only in a running field.
        panel->Show(OwnCharacter()->playerMovement->Object().Add<TestSkillUse>());
        panel->Show(BattleDisplay::Instance()->Object().Add<TestBattleDisplay>());
    }
};
COMPONENT(TriggerBench);
