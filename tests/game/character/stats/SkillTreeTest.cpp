/*
 * Learns, upgrades, equips and resets skills through SkillTreeManager and compares the client's
 * tree with the server's record. The helpers send a request and wait for its reply, so a test can
 * check the result right after them. Requests that the client should hold back are detected by
 * watching the protocol. The last test needs no session and builds a small tree from faulty rows.
 */
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/skills/SkillTreeDataManager.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/data/tables/skills/SkillData.h"
#include "sample/server/growth/LearnedSkills.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"

namespace {

using Ids = std::array<int16_t, 3>;
using enum E_SKILLTREE_SLOT_STYLE;

class SkillTreeTest : public FieldTest {
protected:
    static SkillTreeManager& Skills() { return *SkillTreeManager::Instance(); }
    // Pages count from 1, positions from 0.
    static SkillTreeManager::Node At(int page, int position) {
        return Skills().m_MySkillTreeList->GetPage(page)->GetNode(position);
    }
    void Learn(int page, int position) {
        Skills().Request_ActivateSkill(At(page, position));
        Wait(0.2);
    }
    // Slots count from 1 here, but from 0 in m_nEquipedSkillId and OnTheServer. Equip(3, ...)
    // therefore fills the last element.
    void Equip(int slot, int page, int position) {
        Skills().Request_EquipSkill(slot, At(page, position));
        Wait(0.2);
    }
    Ids OnTheServer() {
        Ids ids;
        // The ids are filled in through a reference, so this relies on OnServer having finished
        // when it returns.
        OnServer([&](::User& user) {
            for (const int i : {0, 1, 2}) ids[i] = static_cast<int16_t>(LearnedSkills::Of(PlayedBy(user)).SkillIn(i));
        });
        return ids;
    }
};

TEST_F(SkillTreeTest, NewCharacterHasSkillsOnButtonsButCantLearnMoreYet) {
    Join({.job = 3});
    // A 0 stands for an empty slot.
    EXPECT_EQ(Skills().m_nEquipedSkillId, (Ids{11002, 11003, 0}));
    EXPECT_EQ(Me().jobSkills.at(0)->skillData->skill_id, 11002);
    EXPECT_EQ(At(1, 2)->GetUIStyle(), REQUIRE_LEVEL);
    EXPECT_EQ(At(1, 1)->m_FirstData()->GetSkillUIType(), SKILL_UI_TYPE::Buff);
    const auto& asked = Watch(Protocol::CHARACTERISTIC_ACTIVE);
    Learn(1, 2);
    EXPECT_TRUE(asked.empty());
}

TEST_F(SkillTreeTest, LearningNeedsParentsAndPoints) {
    Join({.job = 2, .level = 10});
    const auto& asked = Watch(Protocol::CHARACTERISTIC_ACTIVE);
    // Level 10 gives 9 points, one for each level after the first.
    EXPECT_EQ(std::pair(Skills().SkillPoint(), At(2, 1)->GetUIStyle()), std::pair(9, REQUIRE_PARENT_SKILL));
    Learn(2, 1);
    // One point is too few for the parent skill. Neither this attempt nor the one without a parent
    // may reach the server.
    Skills().SetSkillPoint(1);
    Learn(2, 0);
    EXPECT_TRUE(asked.empty());

    Skills().SetSkillPoint(9);
    Learn(2, 0);
    Learn(2, 1);
    // The skill is already learned, so this sends nothing. Two requests cost 5 of the 9 points
    // together.
    Learn(2, 1);
    EXPECT_EQ(std::tuple(asked.size(), Skills().SkillPoint(), At(2, 1)->IsNew), std::tuple(2u, 4, true));

    // The client sees no obstacle here and asks, so the refusal must leave both node and points as
    // they were.
    ChangeAnswer(Protocol::CHARACTERISTIC_ACTIVE, [](auto&, auto&, auto&) { throw Refused{ResultCode::LEVEL_CUT}; });
    Learn(2, 2);
    EXPECT_EQ(std::pair(At(2, 2)->IsActivated(), Skills().SkillPoint()), std::pair(false, 4));
}

TEST_F(SkillTreeTest, UpgradedSkillKeepsItsSlotEvenIfTheTreeWasReloaded) {
    Join({.job = 2, .level = 3});
    Skills().Request_LevelUpSkill(At(1, 0));
    // Rebuilds the tree before the reply is handled, so the reply has to find its skill among the
    // new nodes.
    Skills().LoadData();
    Wait(0.2);
    EXPECT_EQ(Skills().m_nEquipedSkillId, (Ids{11011, 11003, 0}));
    EXPECT_EQ(OnTheServer(), Skills().m_nEquipedSkillId);
    // Level 3 brings 4 enchant points and the upgrade takes 2. Position 1 is the first slot, where
    // 11011 has replaced 11001.
    EXPECT_EQ(std::tuple(At(1, 0)->m_nEquipPos, Skills().SkillEnchantPoint(), Me().jobSkills[0]->skillData->skill_id),
              std::tuple(1, 2, 11011));
    EXPECT_FALSE(At(1, 0)->CanLevelUp(false));
}

TEST_F(SkillTreeTest, SlotsAcceptOneSkillPerSeriesAndAResetClearsThem) {
    Join({.job = 2, .level = 10, .more = [](::User& user, OwnedCharacter& c) {
              for (const int row : {221, 231, 241, 251}) LearnedSkills::Of(c).Learn(row);
              Belongings::Of(user).freeDia = 150;
          }});
    // Belongs to the same series as 11001, which is still in the first slot. The same call
    // succeeds once that one has been removed.
    Equip(3, 2, 1);
    WaitFor(269363);
    Tap("OK");
    Equip(3, 1, 2); // a passive skill
    Skills().Request_UnEquipSkillBySkillId(11001);
    Wait(0.2);
    Equip(3, 2, 1);
    Equip(2, 2, 2);
    EXPECT_EQ(Skills().m_nEquipedSkillId, (Ids{0, 11005, 11501}));
    EXPECT_EQ(OnTheServer(), Skills().m_nEquipedSkillId);
    EXPECT_FALSE(At(1, 1)->IsEquipped());

    const auto account = AccountDataManager::Instance();
    account->SetPaidDia(0);
    // One diamond less than a reset costs. The server has 150 all along, so only the client's
    // count can stop this attempt.
    account->SetFreeDia(99);
    Skills().Request_InitSkillTree();
    Wait(0.2);
    EXPECT_TRUE(Skills().IsSkillEquiped());
    account->SetFreeDia(150);
    Skills().Request_InitSkillTree();
    Wait(0.2);
    // The reset returns all 9 points and takes 100 of the 150 diamonds.
    EXPECT_EQ(std::tuple(Skills().IsSkillEquiped(), Skills().SkillPoint(), account->Dia()), std::tuple(false, 9, 50));
    Equip(1, 1, 0);
    EXPECT_EQ(OnTheServer(), (Ids{11001, 0, 0}));
}

TEST_F(SkillTreeTest, InvalidOrUnsortedRowsAreHarmless) {
    const auto row = [](uint8_t page, uint8_t pos, uint8_t level, int cost) {
        return SkillTreeData(CharacteristicData{.level = level, .pos = pos, .page = page, .need_point = cost});
    };
    // Level 2 stands before level 1 in the first skill. The other two rows lie outside the tree,
    // by their page and by their position.
    const SkillTreeData rows[] = {row(3, 5, 2, 7), row(3, 5, 1, 1), row(4, 0, 1, 1), row(1, 200, 1, 1)};
    SkillTreePageList tree;
    for (const std::span<const SkillTreeData> skill : {std::span(rows, 2), {rows + 2, 1}, {rows + 3, 1}}) {
        const auto group = std::make_shared<SkillTreeGroup>();
        for (const SkillTreeData& level : skill) group->AddSkillTreeData(&level);
        tree.AddNode(group);
    }
    SkillLevels levels;
    // Far above the highest level in the rows, so the node must stop at 2.
    levels.fill(255);
    tree.Init(levels);
    // The same address is expected, so the tree refers to these rows without copying them, and
    // they must outlive it. Index 45 is page 3, position 5, at 20 places a page: 2 * 20 + 5.
    EXPECT_EQ(tree.GetSkillTreeFirstData(45), rows);
    EXPECT_EQ(tree.NodeOf(rows[1])->m_nLevel(), 2);
    EXPECT_EQ(tree.GetTotalSkillPoint(), 7) << "only the first skill is learned, and the first row in the table counts";
}

} // namespace
