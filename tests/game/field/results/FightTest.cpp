#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "sample/server/field/fight/Monsters.h"
#include "tests/game/field/results/ResultsTest.h"
#include "user/items/UserItemData.h"

/// Complete fights against the sample server.
class FightTest : public ResultsTest {
protected:
    static constexpr int Bee = 3000, King = 24000;

    /// Runs frames until `holds` returns true; false after a timeout.
    bool Within(double seconds, const std::function<bool()>& holds) {
        for (double time = 0; time < seconds && !holds(); time += 0.05) Step(0.05);
        return holds();
    }
    int HpOnServer(int key) {
        int hp = 0;
        OnServer([&](::User& user) { hp = key ? Monsters::Of(Room::Of(user)).all.at(key).hp : PlayedBy(user).hp; });
        return hp;
    }
};

TEST_F(FightTest, SlimesFightBackAndGiveRewards) {
    Join({.map = 102, .x = 860, .more = [](auto&, OwnedCharacter& hero) { hero.exp = 25; }});
    FieldBot isa(server, {.name = "Isa", .map = 102});
    const int full = Health().HP();
    Provoke(Slime);
    EXPECT_TRUE(Within(20, [&] { return Health().HP() < full; }));
    EXPECT_EQ(Health().HP(), HpOnServer(0));

    for (int tries = 0; tries < 200 && Own().Gold() < 9; tries++) {
        const auto spawns = MonsterSpawnManager::Instance();
        const auto next = spawns->GetNearestMonsterAI({1000, 1001, 1002, 1003}, 0, true, true, true, true);
        if (!next->aggro.isExist()) Provoke(next->monsterKey());
        Me().CharacterState().facingDirection = next->Object().Position().x < Me().Object().Position().x ? -1 : 1;
        Tap("Attack");
        Wait(0.5);
    }
    picturesShowNotices = true;
    Picture("rewards", {"LevelUpNotificationUI"}); // this notice waits above the screen
    EXPECT_EQ(Own().Gold(), 9);
    EXPECT_EQ(Own().EXP(), 55);
    EXPECT_EQ(Own().Level(), 2);
    EXPECT_EQ(std::ranges::count(Own().CharItemInfo.UserItemList(), 4001, &UserItemData::m_nItemId), 1);
    EXPECT_EQ(isa.Await(Protocol::RESULT_FIELDMAP_USER_LEVELUP)->GetGSObject("lv2")->GetShort("2"), 2);
}

TEST_F(FightTest, ArrivingPlayerSeesTheMonstersCurrentState) {
    FieldBot isa(server, {.name = "Isa", .map = 102});
    isa.Send(Protocol::REQUEST_ATTACK_FIELD_MONSTER, Strike(Slime + 1, 300));
    for (int i = 0; i < 6; i++) isa.Send(Protocol::REQUEST_ATTACK_FIELD_MONSTER, Strike(Slime, 300));
    isa.Settle();
    EXPECT_EQ(std::ranges::count(isa.heard, Protocol::MONSTER_DEATH_INFO, &Bot::Message::command), 1);

    Join({.map = 102});
    MonsterAI& hurt = Mob(Slime + 1);
    EXPECT_EQ(Mob().AiStateType(), eAiStateType::RESPAWNING);
    EXPECT_LT(hurt.monsterHealth->HP(), 40);
    EXPECT_EQ(hurt.aggro.cid(), isa.cid);

    const int hp = HpOnServer(0);
    isa.Send(Protocol::REQUEST_ATTACK_FIELD_PLAYER, Keys({{"1", Slime + 1}, {"2", 0}, {"6", Own().CID}}));
    isa.Settle();
    EXPECT_EQ(HpOnServer(0), hp) << "a client can't report hits on another player";

    isa.TakePortal(5);
    Wait(0.1);
    EXPECT_FALSE(hurt.aggro.isExist());
    EXPECT_EQ(HpOnServer(Slime + 1), 40);
    EXPECT_TRUE(Within(11, [&] { return Mob().monsterHealth->CanHit(); }));
    EXPECT_EQ(HpOnServer(Slime), 40);
}

TEST_F(FightTest, MonsterKeepsItsWoundsWhenItSwitchesTargets) {
    constexpr int between = 1300, plenty = 900;
    Join({.level = 5, .map = 102, .x = between});
    FieldBot isa(server, {.name = "Isa", .level = 5, .map = 102, .x = between});
    for (const int key : {Slime, Bee}) { // the client controls the slime, and the server the bee
        OnServer([=](::User& user) { Monsters::Of(Room::Of(user)).all.at(key).hp = plenty; });
        for (int blows = 0; blows < 5; blows++) Provoke(key); // some attacks miss
        OnServer([&](::User& user) {
            Monsters::Of(Room::Of(user)).all.at(key).target = isa.cid;
            PlayedBy(*WhoPlays(user.world, isa.cid)).hp = 0;
        });
        isa.Send(Protocol::REQUEST_BROADCAST_AI_GIVEUP, Keys({{"1", key}})); // in the game, Isa's client sends this
        isa.Settle();
        Wait(1);
        EXPECT_EQ(Mob(key).aggro.cid(), Own().CID);
        EXPECT_GT(HpOnServer(key), plenty / 2);
    }
}

TEST_F(FightTest, DeadPlayerSeesTheMonsterAttackAFriend) {
    constexpr int between = 1300, left = 20;
    Join({.level = 5, .map = 102, .x = between});
    FieldBot isa(server, {.name = "Isa", .level = 5, .map = 102, .x = between});
    OnServer([&](::User& user) {
        Monster& slime = Monsters::Of(Room::Of(user)).all.at(Slime);
        slime.hp = left;
        slime.target = Own().CID;
        slime.wounds[isa.cid] = 1;
        PlayedBy(user).hp = 0;
    });
    Mob().monsterHealth->SetHP(left);
    Mob().SetNewAggro(eAiStateType::CHASE, Own().CID, 0);
    Health().StartPlayDeath();
    Wait(1);
    EXPECT_EQ(Mob().aggro.cid(), isa.cid);
    EXPECT_EQ(Mob().monsterHealth->HP(), left);
}

// If a monster kills its target, the target's client doesn't always tell the server that the monster gives up.
TEST_F(FightTest, MonsterLosesADeadTargetWithoutItsClientsMessage) {
    Join({.level = 5, .map = 102});
    FieldBot isa(server, {.name = "Isa", .level = 5, .map = 102, .x = 1300});
    OnServer([&](::User& user) {
        Monster& slime = Monsters::Of(Room::Of(user)).all.at(Slime);
        slime.hp = 20;
        slime.target = isa.cid;
        PlayedBy(*WhoPlays(user.world, isa.cid)).hp = 1;
    });
    for (int blows = 0; blows < 5; blows++) // some miss
        isa.Send(Protocol::REQUEST_ATTACK_FIELD_PLAYER, Keys({{"1", Slime}, {"2", 0}, {"6", isa.cid}}));
    isa.Settle();
    Wait(1);
    EXPECT_EQ(HpOnServer(Slime), 20) << "her client may still say so";
    Wait(2);
    EXPECT_EQ(HpOnServer(Slime), 40);
}

TEST_F(FightTest, MonsterIgnoresAPlayerWhoJustReconnected) {
    constexpr int between = 1300;
    Join({.level = 5, .map = 102, .x = between});
    FieldBot isa(server, {.name = "Isa", .level = 5, .map = 102, .x = between});
    for (const int key : {Slime, Bee}) {
        OnServer([=](::User& user) { Monsters::Of(Room::Of(user)).all.at(key).hp = 900; });
        for (int blows = 0; blows < 5; blows++) Provoke(key); // some attacks miss
        OnServer([&](::User& user) { Monsters::Of(Room::Of(user)).all.at(key).target = isa.cid; });
    }
    LoseConnection();
    UntilPlaying(102);
    OnServer([&](::User& user) { PlayedBy(*WhoPlays(user.world, isa.cid)).hp = 0; });
    for (const int key : {Slime, Bee}) isa.Send(Protocol::REQUEST_BROADCAST_AI_GIVEUP, Keys({{"1", key}}));
    isa.Settle();
    Wait(1);
    for (const int key : {Slime, Bee}) EXPECT_FALSE(Mob(key).aggro.isExist()) << key;
}

TEST_F(FightTest, ServerControlsABeeWhileItFights) {
    Join({.level = 5, .map = 102, .x = 1580});
    const int full = Health().HP();
    ASSERT_TRUE(Within(20, [&] { return Health().HP() < full - 20; }));
    MonsterAI& bee = Mob(Bee).aggro.isExist() ? Mob(Bee) : Mob(Bee + 1);
    EXPECT_TRUE(bee.IsServerControlled());
    EXPECT_NEAR(bee.Object().Position().x, Me().Object().Position().x, 2.5);

    Rejoin(102);
    EXPECT_TRUE(Within(3, [&] { return Health().HP() == HpOnServer(0); }));
    for (int i = 0; i < 10 && HpOnServer(Bee) > 0; i++) Provoke(Bee);
    EXPECT_EQ(Mob(Bee).AiStateType(), eAiStateType::DEAD);
    EXPECT_EQ(Own().Gold(), 9);
}

TEST_F(FightTest, KingStunsKillsWaitsForRevivalsAndRespawns) {
    Join({.level = 5, .map = 103, .x = 3200 + 2960, .more = [](auto&, OwnedCharacter& hero) { hero.potions = 0; }});
    OnServer([](::User& user) { Monsters::Of(Room::Of(user)).all.at(King).hp = 400; });
    ASSERT_TRUE(Within(20, [&] { return !Me().CharacterState().CanMove(); }));
    Wait(0.2);
    Picture("stunned");
    ASSERT_TRUE(Within(60, [&] { return Me().CharacterState().isDying; }));
    Wait(5);
    EXPECT_EQ(HpOnServer(King), 400) << "the boss doesn't heal while the player can still pay for a revival";
    Tap(262367);
    Tap("OK"); // revived on the spot, before the window sends the hero to town
    Me().playerMovement->SetToPosition(44.5f, -7.45f); // too far away for any monster

    FieldBot isa(server, {.name = "Isa", .map = 103, .x = 3200 + 2960});
    OnServer([](::User& user) { Monsters::Of(Room::Of(user)).all.at(King).hp = 1; });
    isa.Send(Protocol::REQUEST_ATTACK_FIELD_MONSTER, Strike(King, 3200 + 2960));
    isa.Settle();
    Wait(0.1);
    EXPECT_EQ(Mob(King).AiStateType(), eAiStateType::DEAD);
    EXPECT_TRUE(Within(195, [&] { return Fighters::Monster(King) && Mob(King).monsterHealth->CanHit(); }));
}

TEST_F(FightTest, WalkingKingFightsFromItsVisiblePosition) {
    Join({.level = 30, .map = 103, .x = 3200 + 1600});
    const auto onServer = [&](auto read) {
        int value = 0;
        OnServer([&](::User& user) { value = read(Monsters::Of(Room::Of(user)).all.at(King), user.world.Now()); });
        return value;
    };
    const auto wayLeft = [](const Monster& king, long long now) { return std::abs(king.x - king.XAt(now)); };
    ASSERT_TRUE(Within(40, [&] { return onServer(wayLeft) > 100; }));
    Wait(0.3);
    const float seenAt = Mob(King).Object().Position().x * 100;
    // the hit comes from where the client shows the boss
    Protocol::REQUEST_ATTACK_FIELD_MONSTER->Send(Strike(King, static_cast<int>(seenAt)));
    Settle();
    EXPECT_NEAR(onServer([](const Monster& king, long long) { return king.x; }), seenAt, 25);
}

TEST_F(FightTest, WizardArrivesWithFullManaAndWarriorWithoutFury) {
    FieldBot warrior(server, {.name = "Isa"});
    EXPECT_EQ(std::ranges::count(warrior.heard, Protocol::RESULT_MONSTER_SENDDATA, &Bot::Message::command), 0);
    Join({.job = 3});
    EXPECT_EQ(Health().MP(), 60);
    EXPECT_EQ(Health().fv, 0);
    EXPECT_TRUE(Me().playerAttack->ClickJobSkill(0));
}

TEST_F(FightTest, SkillUsedDuringAReconnectDoesntDisturbIt) {
    Join({.job = 3});
    ASSERT_TRUE(Me().playerAttack->ClickJobSkill(0));
    Rejoin(101);
    EXPECT_THAT(Popups(), testing::IsEmpty());
    EXPECT_EQ(Health().MP(), 60);
}

TEST_F(FightTest, ConnectionLostDuringAnAttackEndsOnlyThatFight) {
    Join({.map = 102, .x = 860});
    FieldBot isa(server, {.name = "Isa", .map = 102});
    const auto swing = [&] {
        const bool isLeft = Mob().Object().Position().x < Me().Object().Position().x;
        Me().CharacterState().facingDirection = isLeft ? -1 : 1;
        Tap("Attack");
    };
    const int full = Health().HP();
    Provoke(Slime);
    ASSERT_TRUE(Within(20, [&] { return Health().HP() < full; }));
    swing();
    Step(0.03);
    ASSERT_TRUE(Me().CharacterState().isAttacking);

    Rejoin(102);
    isa.Settle();
    EXPECT_EQ(isa.Await(Protocol::RESULT_EXIT_FIELDMAP)->GetInt("1"), Mine);
    EXPECT_EQ(isa.Await(Protocol::RESULT_ENTER_FIELDMAP)->GetInt("2"), Hub().channelInfo.roomID);
    EXPECT_EQ(Health().HP(), HpOnServer(0));
    EXPECT_FALSE(Mob().aggro.isExist());
    EXPECT_EQ(Mob().monsterHealth->HP(), 40);

    Provoke(Slime);
    for (int tries = 0; tries < 40 && Own().Gold() == 0; tries++) {
        swing();
        Wait(0.5);
    }
    EXPECT_GT(Own().Gold(), 0);
    Picture("rejoined", {"NotificationBox"});
}

TEST_F(FightTest, DeadPlayerWhoReconnectsRevivesInTown) {
    const auto asksForRevival = [] {
        return bool(OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_REBIRTH));
    };
    Join({.map = 102});
    OnServer([](::User& user) { PlayedBy(user).hp = 0; });
    Land({"02 00000065 00000400 0002"});
    ASSERT_TRUE(Within(5, asksForRevival));
    Rejoin(101);
    EXPECT_FALSE(Me().CharacterState().isDying || asksForRevival());
    EXPECT_EQ(Health().HP(), Health().MaxHP());
}
