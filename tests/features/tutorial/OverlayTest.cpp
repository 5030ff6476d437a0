#include "engine/BoxCollider.h"
#include "game/character/player/UIInputManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/TutorialButton.h"
#include "game/npc/NPCManager.h"
#include "game/tutorial/FieldGuidance.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/support/FieldTest.h"

namespace {

class OverlayTest : public FieldTest {
protected:
    static TutorialManager& Tutorial() { return *TutorialManager::Instance(); }
    static TutorialGameWorldUI& Overlay() { return *Tutorial().TutorialUI(); }
    static Ref<SceneObject> Button(TutorialTag tag) {
        return &TutorialManager::FindTutorialButton(tag)->UiItem->Object();
    }
};

TEST_F(OverlayTest, BlocksAllTapsExceptTheHighlightedButton) {
    Join();
    const auto menu = Button(TutorialTag::MenuButton);
    const float depth = menu->Position().z;
    const Vector3 place = menu->LocalPosition();
    int presses = 0;
    Overlay().ActivateScreen(true);
    EXPECT_NE(WhyNot("Jump"), "");

    Overlay().InitFakeButton({.button = menu, .arrowEffect = true, .dir = 2}, [&] { presses++; });
    Overlay().ActivateInfoMsg(true, "Here is the menu.");
    menu->SetLocalPosition(place); // as if the list had been arranged again
    Wait(0.5);
    Picture("tutorial-fake-button");
    TapAt({0, 0});
    EXPECT_EQ(presses, 0);
    Tap(Overlay().FakeButtonItem());
    EXPECT_EQ(presses, 1);
    EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem()) << "the real button must not be pressed";
    EXPECT_EQ(menu->Position().z, depth);

    Overlay().ActivateInfoMsg(false);
    Overlay().ActivateScreen(false);
    EXPECT_EQ(WhyNot("Jump"), "");
}

TEST_F(OverlayTest, RestoresTheJoystickAndItsArea) {
    Join();
    const VPad& pad = UIInputManager::Instance()->vPad;
    const std::array parts{pad.PadSceneObject(), pad.PadTouchAreaSceneObject()};
    const auto depths = [&] { return std::pair(parts[0]->Position().z, parts[1]->Position().z); };
    const auto before = depths();
    for (const bool isOn : {true, false})
        for (const auto& each : parts) Overlay().HighlightGameUI(isOn, each);
    EXPECT_EQ(depths(), before) << "otherwise the pad would cover the windows";
}

TEST_F(OverlayTest, ClosedOverlayIsNotReused) {
    Join();
    Overlay().Close();
    EXPECT_FALSE(Tutorial().OpenTutorialUI());
    const Ref next = &Overlay();
    next->ActivateScreen(true);
    Wait(0.1);
    EXPECT_TRUE(next);
    EXPECT_TRUE(next->IsMasking());
}

TEST_F(OverlayTest, SurvivesTheDestructionOfItsTarget) {
    Join();
    const auto row = SceneObject::Create("Row", BattleFieldUI::Instance()->containerInst);
    row->Add<BoxCollider>()->size = {10, 5, 1};
    Overlay().InitFakeButton({.button = row, .touchEffect = true, .arrowEffect = true}, [] {});
    Wait(0.1);
    DestroyNow(row);
    Wait(0.1);
    Overlay().ClearFakeButton();
    Overlay().ClearHighlightUI();
    EXPECT_TRUE(Overlay().FakeButtonItem());
}

TEST_F(OverlayTest, ExplainsAnArea) {
    Join();
    const auto menu = Button(TutorialTag::MenuButton);
    Overlay().ActivateScreen(true);
    Overlay().SetHighlightHelp(menu->Position(), {9, 9},
                               "All that you can do begins here: the bag, the shops, and much more.",
                               HudAnchor::LowerLeft, HudAnchor::UpperRight);
    Overlay().InitFakeButton([] { Overlay().ClearHighlightHelp(); });
    Wait(0.3);
    Picture("tutorial-help");
    TapAt({0, 0});
    EXPECT_FALSE(Sees("All that you can do"));
}

TEST_F(OverlayTest, LetsThePlayerTapTheHighlightedNpc) {
    Join({.x = 700});
    Tutorial().SetTutorialStep(1);
    Overlay().ActivateScreen(true);
    ASSERT_TRUE(FieldGuidance::Instance()->HighlightNPC(true, 7002));
    FieldGuidance::Instance()->PreventVerticalInputExceptQuestNPC(7002);
    Overlay().ActivateInfoMsg(true, "Go there and talk.");
    Overlay().ActivateScreen(-1, 0, 0);
    Overlay().ActivateBattleFieldBlackScr(true);
    Wait(1);
    Picture("tutorial-npc");
    Tap("npcTouch");
    WaitFor("I can still hear them");
    FieldGuidance::Instance()->HighlightNPC(false, 0);
    FieldGuidance::Instance()->PreventVerticalInputExceptQuestNPC(-1);
}

TEST_F(OverlayTest, LevelUpDuringTheTutorialIsNotAnnouncedLater) {
    Join({.level = 6});
    Wait(5);
    Tutorial().SetTutorialStep(1);
    Overlay().ActivateInfoMsg(true, "Here is the menu.");
    CharacterManager::Instance()->CharacterLevelUp(Own().CID, 7, 1000, 0);
    Wait(25);
    Overlay().ActivateInfoMsg(false);
    Wait(4);
    EXPECT_FALSE(Sees("Level up!"));
}

TEST_F(OverlayTest, DelayedEventsRunOneAfterAnother) {
    Join();
    std::string order;
    const auto guidance = FieldGuidance::Instance();
    guidance->AddDelayEvent(1, [&] { order += "a"; });
    guidance->AddDelayEvent(2, [&] { order += "b"; });
    guidance->AddDelayEvent(0, [&] { order += "c"; });
    Wait(1.5);
    EXPECT_EQ(order, "a");
    Wait(1);
    EXPECT_EQ(order, "a") << "the second delay starts when the first event is over";
    Wait(1);
    EXPECT_EQ(order, "abc");
    guidance->AddDelayEvent(1, [&] { order += "d"; });
    guidance->ClearDelayEvent();
    Wait(2);
    EXPECT_EQ(order, "abc");
}

} // namespace
