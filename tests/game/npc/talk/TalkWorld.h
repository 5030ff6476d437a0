#pragma once
#include "game/npc/NPCManager.h"
#include "game/npc/NpcControl.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "tests/game/quest/QuestWorld.h"

/// A player in the town, near the NPCs.
class TalkWorld : public QuestWorld {
protected:
    static constexpr int Mira = 7001, Tobin = 7002, Harl = 7003, Wren = 7004;

    /// Joins between Tobin and Harl.
    void JoinInTown(Hero hero = {}) {
        hero.x = 1000;
        hero.y = 784;
        Join(hero);
    }
    static Ref<NpcControl> Npc(int no) { return NPCManager::Instance()->GetNpcControl(no); }
    static bool Talking() { return OrvaneUIManager::CheckUIControl(UIControlType::COMMON_TALK_UI2); }

    /// Taps through the lines until this text is visible.
    void ReadOnTo(const std::string& text) {
        for (int i = 0; i < 12 && !Sees(text); i++) CanTap("Next") ? Tap("Next") : Wait(0.2);
        WaitFor(text);
    }
    void ExpectTheField() {
        Wait(2);
        EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem());
        EXPECT_TRUE(CanTap("Jump"));
    }
    void TurnUpright() {
        ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
        Wait(1);
    }
};
