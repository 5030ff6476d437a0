#include "features/growth/skilltree/SkillTreeSlot.h"
#include "features/growth/skilltree/SkillTreeUI.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "game/Window.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "sample/server/field/Veteran.h"
#include "tests/support/FieldTest.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/slots/CommonSlot.h"

namespace {

/// Tests how buttons react to taps at different speeds.
class TapsTest : public FieldTest {
protected:
    struct Button {
        std::string name;
        std::function<void()> prepare;
        std::function<Target()> find;
        std::function<int()> state; // a value that changes when a tap has an effect
        double onlyApart = 0;       // test only this interval, if the action can't be repeated often
    };

    void Pass(double seconds) {
        constexpr double frame = 1.0 / 30;
        for (; seconds > 1e-6; seconds -= frame) Step(std::min(seconds, frame));
    }
    /// Returns how many of the taps had an effect.
    int Answered(const Button& button, Vector2 place, int taps, double apart) {
        int answered = 0;
        for (int i = 0; i < taps; i++) {
            const int before = button.state();
            TapAt(place);
            Pass(apart - 1.0 / 30);
            answered += button.state() != before;
        }
        Wait(0.5);
        return answered;
    }

    static ::Ref<SkillTreeSlot> FirstSkill() {
        const auto tree = As<SkillTreeUI>(OrvaneUIManager::FindTopUIControlByUIView(UIControlType::WINDOW_SKILLTREE));
        for (const auto& node : SkillTreeManager::Instance()->m_MySkillTreeList->GetPage(1)->m_NodeList)
            if (node->IsActivated()) return tree->GetSlot(node->m_SkillGroup->m_nGroupId);
        return nullptr;
    }
    void OpenBag(const char* page) {
        Window_Item_Inventory::Open(false, 0);
        Wait(0.5);
        Tap(page);
        Wait(0.3);
    }
    static BattleFieldUI& Hud() { return *BattleFieldUI::Instance(); }
};

TEST_F(TapsTest, SlowTapsAllCountAndADoubleTapCountsOnce) {
    Hero hero = Veteran();
    hero.map = 102;
    Join(hero);
    Wait(5);
    const auto bag = [] {
        return As<ItemUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEM))->ListUI();
    };
    const Button buttons[] = {
        {"raises a skill",
         [&] {
             Tap("Menu");
             Tap("Skills");
             Tap("Skill tree");
             Wait(0.5);
             Tap(FirstSkill());
             Wait(0.5);
         },
         [] { return "m_btnLevelUp"; }, [] { return SkillTreeManager::Instance()->SkillEnchantPoint(); }, 0.25},
        {"plays by itself", [] {}, [] { return "autoButton"; },
         [] { return static_cast<int>(Hud().autoButtonUI->IsAutoMode()); }},
        {"unfolds a group", [&] { Tap("Menu"); }, [] { return "Battle"; },
         [&] { return static_cast<int>(Sees("Arena")); }},
        {"chooses what to grind", [&] { OpenBag("Tabs/Grinding"); },
         [&] { return Target(bag()->Object().GetInChildren<CommonSlot>()); },
         [&] { return static_cast<int>(Sees("What shall be ground?")); }},
        {"opens a list", [&] { OpenBag("Tabs/Inventory"); }, [] { return "dropDownButton"; },
         [&] { return static_cast<int>(Sees("Rarest")); }},
    };
    const struct {
        int taps;
        double apart; // seconds
        int answered;
    } fingers[] = {{4, 0.5, 4}, {8, 0.25, 4}, {10, 0.2, 5}, {2, 0.12, 1}, {3, 0.15, 1}};
    for (const Button& button : buttons)
        for (const auto& finger : fingers) {
            if (button.onlyApart && button.onlyApart != finger.apart) continue;
            SCOPED_TRACE(Format("{0}, {1} s apart", button.name, finger.apart));
            button.prepare();
            const Vector2 place = PlaceOf(button.find());
            EXPECT_EQ(Answered(button, place, finger.taps, finger.apart), finger.answered);
            for (int i = 0; i < 5 && OrvaneUIManager::Instance()->IsActiveUIItem(); i++) Back();
            Wait(0.5);
        }
}

} // namespace
