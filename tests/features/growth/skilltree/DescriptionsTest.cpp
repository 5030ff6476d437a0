/*
 * Checks the texts that SkillTreeUIHelper composes for rows of the skill tree, down to the last
 * number. Full texts are compared for the detail view, short ones for the slot view after their
 * tags are removed. The result also depends on the edition, on the character's kind of energy and
 * on the skill's costs, so tests vary one of these and ask again.
 */
#include "features/growth/skilltree/SkillTreeUIHelper.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/skills/SkillTreeDataManager.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/tables/skills/SkillData.h"
#include "tests/support/FieldTest.h"

using SkillTreeUIHelper::VIEW_TYPE;

namespace {

class DescriptionsTest : public FieldTest {
protected:
    using FieldTest::FieldTest;
    // The result is dereferenced at once, so the id has to exist in the table.
    static const SkillTreeData& Row(int id) { return *SkillTreeDataManager::Instance()->GetSkillTreeData(id); }
    static std::string Text(int id, VIEW_TYPE view = VIEW_TYPE::DETAIL) {
        return SkillTreeUIHelper::GetDescription(Row(id), view);
    }
};

TEST_F(DescriptionsTest, DescriptionsContainTheSkillsNumbers) {
    Join({.job = 1, .level = 40}); // a job that has fury
    const std::pair<int, const char*> inFull[] = {
        {11231,
         "Spins through up to 5 monsters for 14 extra damage. Ready again after 7 s. Damage: 130% of your attack, "
         "threat: 1"},
        {11241,
         "Strikes 2 monsters for 14 extra damage and stuns them for a while. Ready again after 10 s. Damage: "
         "120% of your attack, threat: 1"},
        {16291,
         "Cuts up to 4 monsters for 14 extra damage. Each goes on losing HP (-5). Ready again after 8 s. "
         "Damage: "
         "150% of your attack, threat: 1"},
        {12241, "Holds off 40 damage for a while. Ready again after 40 s."},
        {15471,
         "As long as it is on, attack rises by 15.5% and defence by 80. It takes 6, and can be switched every 5 s."},
        {14241, "Critical chance rises by 30.0% for a while. Ready again after 40 s."},
        {11251, "Defence rises by 30."},
        {101,
         "A heavy blow for 10 extra damage to up to 3 monsters. Ready again after 4 s. Damage: 150% of your attack, "
         "threat: 1"},
    };
    for (const auto& [row, text] : inFull) EXPECT_EQ(Text(row), text) << row;
    // The EQUIP view has no text for these rows and returns an error text, not an empty string.
    // The number differs between the two rows.
    EXPECT_EQ(SkillTreeUIHelper::GetDescription(Row(11231), VIEW_TYPE::EQUIP, nullptr, nullptr, false), "Error 01");
    EXPECT_EQ(SkillTreeUIHelper::GetDescription(Row(11251), VIEW_TYPE::EQUIP, nullptr, nullptr, false), "Error 02");
    // With the last argument set, the sentence on the waiting time ends in a line break, where the
    // texts above go on with a space.
    EXPECT_NE(SkillTreeUIHelper::GetDescription(Row(11231), VIEW_TYPE::DETAIL, Row(11231).m_SkillData(), nullptr, true)
                  .find("after 7 s.\n"),
              std::string::npos);
}

class KoreanDescriptionsTest : public DescriptionsTest {
protected:
    KoreanDescriptionsTest() : DescriptionsTest({.edition = ProjectType::Tessary_KR}) {}
};

TEST_F(KoreanDescriptionsTest, AttackRateIsOmitted) {
    // The sentence with the damage rate and the threat is missing in this edition; the rest equals
    // the text above. No character joins, so the text must not need one.
    EXPECT_EQ(Text(11231), "Spins through up to 5 monsters for 14 extra damage. Ready again after 7 s.");
}

TEST_F(DescriptionsTest, ShortDescriptionsNameTheKindOfEnergy) {
    Join({.job = 1, .level = 40});
    // Drops everything in square brackets. The closing bracket is tested last, so it is dropped
    // too: "[b]14[/b]" becomes "14".
    const auto plain = [](int row) {
        std::string text = Text(row, VIEW_TYPE::SLOT), shown;
        bool inTag = false;
        for (const char c : text) {
            inTag = inTag || c == '[';
            if (!inTag) shown += c;
            if (c == ']') inTag = false;
        }
        return shown;
    };
    EXPECT_EQ(plain(11231), "14 extra damage to 5 monsters, for 14 fury every 7 s");
    EXPECT_EQ(plain(12241), "Holds off 40 damage. For 18 fury every 40 s");
    EXPECT_EQ(plain(11251), "");
    // The cost changes along with the word: the same skill takes 14 fury but 12 mana, so each kind
    // of energy has a number of its own.
    Me().playerHealth->energyType = EnergyPoolType::Mana;
    EXPECT_EQ(plain(11231), "14 extra damage to 5 monsters, for 12 mana every 7 s");
    EXPECT_NE(plain(15471).find("It takes 6 mana."), std::string::npos) << plain(15471);
}

TEST_F(DescriptionsTest, HealWithoutCostHasNoDescription) {
    Join({.job = 1, .level = 40});
    constexpr int poison = 12002, battleCry = 111;
    // This changes the table's own row, not a copy, so later readers of this buff see the new type
    // as well.
    const_cast<BuffGameData&>(*BuffDataManager::Instance()->GetBuffDatas(poison)).eBuffType = BuffType::BUFF;
    // The skill is copied, so its buff and costs can change without touching the table.
    SkillData skill = *Row(battleCry).m_SkillData();
    skill.skill_buff_id1 = poison;
    // The skill is captured by reference, so the second call sees the costs that were set to 0 in
    // between.
    const auto text = [&] {
        return SkillTreeUIHelper::GetDescription(Row(battleCry), VIEW_TYPE::DETAIL, &skill, nullptr, false);
    };
    EXPECT_NE(text(), "");
    // Both costs have to be 0, whichever energy the character uses. Nothing else changes between
    // the two calls, so the cost alone decides whether there is a text.
    skill.consume_mana = skill.consume_fury = 0;
    EXPECT_EQ(text(), "");
}

} // namespace
