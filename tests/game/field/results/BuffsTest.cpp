#include "game/character/combat/buffs/BuffEffect.h"
#include "game/character/combat/buffs/BuffIcon.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "sample/server/field/fight/Fighter.h"
#include "tests/game/field/results/ResultsTest.h"
#include "user/items/UserItemData.h"

class BuffsTest : public ResultsTest {
protected:
    enum { Courage = 12001, Poison, Haste, Teamwork, Stun, Sleep, Shield, Frozen, Silence, Guard, Focus };
    static std::shared_ptr<BuffTimeData> Buff(int id, int milliseconds) {
        return std::make_shared<BuffTimeData>(BuffDataManager::Instance()->GetBuffDatas(id), milliseconds);
    }
    static std::string Able() {
        const CharacterStateContainer& state = Me().CharacterState();
        return std::string(state.CanMove() ? "m" : "") + (state.CanAttack() ? "a" : "") +
               (state.CanUseSkill() ? "s" : "");
    }
    static size_t Effects(const Component& bearer) { return bearer.Object().GetAllInChildren<BuffEffect>().size(); }
};

TEST_F(BuffsTest, StatusEffectsBlockActionsUntilTheLastOneEnds) {
    Join();
    for (const auto& [id, able] :
         std::map<int, std::string>{{Stun, ""}, {Sleep, ""}, {Frozen, "as"}, {Silence, "ma"}, {Poison, "mas"}}) {
        Own().AddBuff(Buff(id, 200));
        Own().AddBuff(Buff(id, 200));
        EXPECT_EQ(Able(), able) << id;
        Wait(0.3);
        EXPECT_EQ(Able(), "mas") << id;
    }

    Own().AddBuff(Buff(Stun, 500));
    Own().AddBuff(Buff(Sleep, 9000));
    Own().AddBuff(Buff(Haste, 9000));
    Wait(0.6);
    EXPECT_EQ(Able(), "");
    EXPECT_EQ(Health().healthStatusCounter.GetLastStatus(), E_HEALTH_STATUS::Sleep);
    EXPECT_FLOAT_EQ(Me().CharacterState().extraSpeed, 0.2f);
    Land({"02 00000065 00000001 0000"});
    Wait(0.1);
    EXPECT_EQ(Able(), "mas") << "a hit wakes the hero up";
    EXPECT_EQ(BuffsOn(Health()), std::vector<int>{Haste});
}

TEST_F(BuffsTest, DebuffsShowIconsOtherBuffsOnlySharedEffects) {
    Join({.x = 500});
    FieldBot isa(server, {.name = "Isa", .x = 700});
    Wait(0.5);
    for (const int id : {Courage, Poison, Stun, Frozen})
        for (const int cid : {Mine, Isa}) Seen(cid)->userCharacterData->AddBuff(Buff(id, id == Stun ? 1000 : 9000));
    EXPECT_EQ(Effects(Me()), 4u);
    EXPECT_EQ(Effects(*Seen(Isa)), 3u);

    const auto expectRow = [](std::vector<float> halfWidths) {
        const auto icons = Me().Object().GetAllInChildren<BuffIcon>();
        ASSERT_EQ(icons.size(), halfWidths.size());
        for (size_t i = 0; i < icons.size(); i++) {
            EXPECT_NEAR(icons[i]->IconHalfWidth(), 0.13, 0.05);
            EXPECT_NEAR(icons[i]->Object().LocalPosition().x, halfWidths[i] * icons[i]->IconHalfWidth(), 1e-4);
        }
    };
    expectRow({-2, 0, 2});
    Wait(0.5);
    Picture("buffs");
    Wait(0.7);
    expectRow({-1, 1});

    Me().playerBuff->AddBuffEffect(Buff(Teamwork, 300));
    EXPECT_EQ(Effects(Me()), 4u);
    Wait(0.5);
    EXPECT_EQ(Effects(Me()), 3u) << "the effect ended, as it has no buff";

    Rejoin(101);
    EXPECT_EQ(Able(), "as");
    Wait(9);
    Wait(2);
    EXPECT_EQ(Able(), "mas");
    EXPECT_EQ(Effects(Me()), 0u) << "effects end with a rejoin";
    expectRow({});
}

TEST_F(BuffsTest, BuffRecordNamesItsBearerAndCountsWaitingTime) {
    Join({.map = 102});
    const std::string courage = "2EE1 0000000000001388 00000007"; // lasts 5 s
    for (const std::string head : {"10 00000065", "02 00000065", "12 00000999", "11 00000065"})
        Hub().ProcessBuffPacket(*Hex(head + courage), 0);
    EXPECT_TRUE(Own().BuffList.empty());

    Hub().ProcessBuffPacket(*Hex("11 000003E8" + courage), 0);
    EXPECT_EQ(BuffsOn(*Mob().monsterHealth), std::vector<int>{Courage});

    Hub().ProcessBuffPacket(*Hex("13 00000065" + courage + "2EE3 00000000000009C4 00000000" +
                                 "2EE4 00000000000007D0 00000000" + "2EE5 0000000000001388 000000"), 2.5f);
    ASSERT_EQ(BuffsOn(Health()), (std::vector<int>{Courage, Teamwork}));
    EXPECT_EQ(Own().BuffList[0]->buffDuration, 2500);
    EXPECT_EQ(Own().BuffList[0]->applyValue, 7);
    Step(0.03);
    EXPECT_EQ(BuffsOn(Health()), std::vector<int>{Courage});
}

TEST_F(BuffsTest, AuraSurvivesARejoinUntilSwitchedOff) {
    Join();
    PlayerBuff& buffs = *Me().playerBuff;
    Hub().RequestAuraSkill_Toggle(11005, 11005);
    Wait(0.1);
    EXPECT_TRUE(buffs.HasSameAura(11005));
    EXPECT_FALSE(buffs.IsAuraRequesting);

    Rejoin(101);
    EXPECT_TRUE(buffs.HasAura());
    EXPECT_EQ(BuffsOn(Health()), std::vector<int>{Courage});
    FieldBot isa(server, {.name = "Isa"});
    EXPECT_TRUE(isa.contents->GetGSArray("2")->GetGSObject(0)->ContainsKey("b"))
        << "a player who joins later is told about the aura";

    Hub().RequestAuraSkill_Toggle(11005, 11005);
    Wait(0.1);
    EXPECT_FALSE(buffs.HasAura());
    EXPECT_TRUE(Own().BuffList.empty());
}

TEST_F(BuffsTest, AnAuraEndsWithItsSkill) {
    Join();
    Hub().RequestAuraSkill_Toggle(11005, 11005);
    Wait(0.1);
    ASSERT_TRUE(Me().playerBuff->HasAura());
    Protocol::REQUEST_UNREGISTER_SKILL->Send(Keys({{"1", uint8_t{1}}}));
    Wait(0.1);
    EXPECT_FALSE(Me().playerBuff->HasAura());
    EXPECT_TRUE(Own().BuffList.empty());
}

TEST_F(BuffsTest, EventBonusesAreRenewedOnEachMap) {
    const auto tell = [](int left) {
        const int64_t start = Clock::UtcMilliseconds();
        const Message event = Keys({{"1", start}, {"2", start + 86'400'000}, {"3", int16_t{50}}, {"4", int16_t{20}},
                                    {"5", int16_t{0}}, {"6", int16_t{10}}});
        return Keys({{"eb", Keys({{"a", event}, {"b", left}})}});
    };
    Join();
    for (const int left : {60'000, 30'000}) {
        const Answer move = [contents = tell(left)](::User& mover, const GSObject&, GSObject& reply) {
            reply = *Keys({{"1", 320.f}, {"2", 784.f}, {"3", 101}});
            mover.AfterReply([&mover, contents] { Room::Enter(mover, 101, 320, 784, contents); });
        };
        OnServer([&](::User& user) { user.world.answers[Protocol::REQUEST_MOVE_FIELDMAP] = move; });
        TakePortal(1);
        EXPECT_EQ(BuffsOn(Health()), (std::vector{21027, 21028, 21030}));
        for (const auto& buff : Own().BuffList) EXPECT_EQ(buff->buffDuration, left);
    }
    const std::string& description = BattleFieldUI::Instance()->m_strEventDiscribe;
    EXPECT_TRUE(description.starts_with("An event is on!\nExperience +50%, from ")) << description;
    EXPECT_EQ(std::ranges::count(description, '\n'), 3);
    EXPECT_EQ(description.find('{'), std::string::npos);
    WaitFor(Own().BuffList.back()->buffReference->desc); // each description replaces the previous one
}

TEST_F(BuffsTest, ItemOptionsExpireOnTheirDates) {
    Join();
    const auto weapon = *std::ranges::find_if(Own().CharItemInfo.UserItemList(), &UserItemData::IsEquipped);
    std::vector options(2, *BuffDataManager::Instance()->GetOptionData(1503)); // adds 20 HP
    const int plain = Health().MaxHP();
    for (const int i : {0, 1}) {
        options[i].timeLimitType = TimeLimit::FixedDate;
        options[i].timeLimitDate = ServerTime().AddSeconds(i ? 2 : 8);
        weapon->m_BasicOptionDataList[i] = {1503, 0, &options[i]};
    }
    CharacterManager::Instance()->CalculateStat();
    Hub().AddUpdateStat_ByTimeLimitOption();
    EXPECT_EQ(Health().MaxHP(), plain + 40);
    Wait(6);
    EXPECT_EQ(Health().MaxHP(), plain + 20);
    Wait(6);
    EXPECT_EQ(Health().MaxHP(), plain);
    weapon->m_BasicOptionDataList = {};
}

TEST_F(BuffsTest, FocusRaisesTheCriticalChance) {
    Join();
    OnServer([](::User& user) {
        const auto chance = [&] { return Fighter(Room::Of(user), PlayedBy(user)).criticalChance; };
        const int before = chance();
        PlayedBy(user).Of<Buffs>().Add(user.world.Now(), Focus);
        EXPECT_EQ(chance(), before + 300);
    });
}
