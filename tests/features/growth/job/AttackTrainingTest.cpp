#include "features/growth/job/AttackEnchantTreeUI.h"
#include "features/growth/job/CharacterInfo_AttackEnhance.h"
#include "game/Window.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/FieldTest.h"
#include "user/requests/Window_Character_Info.h"

using testing::HasSubstr;

namespace {

class AttackTrainingTest : public FieldTest {
protected:
    void Enter(int jobExp) {
        Join({.job = 1, .level = 45, .more = [=](::User&, OwnedCharacter& c) { c.jobExp = jobExp; }});
        Wait(4);
    }
    static const AttackEnchant& Step(int level) {
        return JobBaseDataManager::Instance()->GetAttackEnchantList(JobBaseType::WARRIOR)[level - 1];
    }
};

TEST_F(AttackTrainingTest, EveryTenthStepCanBeUnfolded) {
    Enter(Step(12).job_exp + 5);
    OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_ATTACK_ENCHANT_TREE);
    Wait(0.5);
    Picture("training");
    EXPECT_EQ(Read("jobLevelNameTMesh"), "Job LV.12 Arin");
    EXPECT_EQ(Read("jobExpTMesh"), std::to_string(Step(12).job_exp + 5) + "/" + std::to_string(Step(13).job_exp));
    EXPECT_TRUE(Sees("Job level 10") && Sees("Job level 20"));
    EXPECT_FALSE(Sees("Job level 11"));
    Tap(Target("openButton").Beside("Job level 10"));
    Wait(0.3);
    EXPECT_TRUE(Sees("Job level 11"));
    Picture("training_open");
    Tap(Target("openButton").Beside("Job level 10"));
    Wait(0.3);
    EXPECT_FALSE(Sees("Job level 11"));
    Tap("CloseButton");
    Wait(0.3);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_ATTACK_ENCHANT_TREE));
    const AttackEnchant step{.dmg1 = 1500, .dmg2 = 1500, .area1 = 5};
    EXPECT_EQ(AttackEnchantTreeSlot::GetAttackEnchantOptionText(step, 0), "Reach +5%")
        << "only the last value is shown";
    EXPECT_EQ(AttackEnchantTreeSlot::GetAttackEnchantOptionText(step, 1), "Damage +1.50%");
}

TEST_F(AttackTrainingTest, PanelComparesTheCurrentStepWithTheNext) {
    Enter(0);
    Window_Character_Info::Open(0, false);
    Wait(3);
    Tap("enhanceUIToggleButton");
    Wait(0.3);
    const auto panel =
        OrvaneUIManager::GetTopUIControlByUIView()->Object().GetInChildren<CharacterInfo_AttackEnhance>();
    Picture("training_panel_first");
    EXPECT_EQ(Read("leftJobLevel") + " " + Read("rightJobLevel"), "JOB LV.1 JOB LV.2");
    EXPECT_TRUE(panel->leftNowMark->ActiveSelf() && !panel->rightNowMark->ActiveSelf());
    Own().SetJobExp(Step(25).job_exp);
    panel->Init();
    Wait(0.2);
    EXPECT_EQ(Read("leftJobLevel") + " " + Read("rightJobLevel"), "JOB LV.24 JOB LV.25");
    EXPECT_TRUE(!panel->leftNowMark->ActiveSelf() && panel->rightNowMark->ActiveSelf());
    Picture("training_panel");

    const AttackEnchant step{.dmg1 = 1500, .area2 = 5, .buff_id2 = 12002, .buff2_pro = 25500, .buff2_target = 1};
    EXPECT_EQ(CharacterInfo_AttackEnhanceSlot::GetEffectString(step, 0), "Damage +150.00%");
    EXPECT_EQ(CharacterInfo_AttackEnhanceSlot::GetEffectString(step, 1), "\nReach +5%");
    EXPECT_EQ(CharacterInfo_AttackEnhanceSlot::GetEffectString(step, 3), "\n25%: Poison for the monster");
    const AttackEnchant nothing{};
    panel->slots[0]->Show(0, &nothing, nullptr, true);
    EXPECT_FALSE(panel->slots[0]->Object().ActiveSelf());
}

class ThaiAttackTrainingTest : public FieldTest {
protected:
    ThaiAttackTrainingTest() : FieldTest({.edition = ProjectType::Marlowe_TH}) {}
};

TEST_F(ThaiAttackTrainingTest, DamageUsesAnotherUnit) {
    EXPECT_EQ(CharacterInfo_AttackEnhanceSlot::GetEffectString({.dmg1 = 1500}, 0), "Damage +1.50%");
}

} // namespace
