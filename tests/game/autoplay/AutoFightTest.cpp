#include "engine/Fields.h"
#include "game/autoplay/PlayerAutoSettings.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/player/PlayerHPPotion.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/director/BattleDisplay.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/world/MapSetting.h"
#include "ground/core/settings/UserGameSettings.h"
#include "sample/server/field/fight/Monsters.h"
#include "tests/game/autoplay/AutoWorld.h"
#include "tests/support/Pad.h"

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::IsSupersetOf, testing::Values,
    testing::WithParamInterface;

class AutoFightTest : public AutoWorld {
protected:
    static constexpr int Strike = 3, Cry = 4, Basic = -1; // skill slots of a new character
    static constexpr int TheKing = 24000;                 // the boss of the woods, by its monster key

    void EnterMeadow(uint8_t job = 1) {
        Enter({.job = job, .level = 10, .map = Meadow, .x = 880, .y = 784});
        Wait(3); // until the monsters can be hit
        PlayerBaseAttack& attack = *Me().playerAttack;
        for (auto* began : {&attack.OnPlayerAttackStart, &attack.OnPlayerAttackContinue})
            began->Add(nullptr, [this, &attack](const auto& begun) {
                used.push_back(begun == attack.SkillAt(Strike) ? Strike : begun == attack.SkillAt(Cry) ? Cry : Basic);
            });
    }
    static SkillAutoSetting& Setting(int slot) {
        return (*PlayerAutoSettings::Instance()->m_CurrAutoSetting)->m_AutoSettingList[slot];
    }
    static void FillEnergy() {
        Me().playerHealth->SetMP(1000);
        Me().playerHealth->SetFP(1000);
    }
    static void SetLife(float part) {
        Me().playerHealth->SetHP(static_cast<int>(part * static_cast<float>(Me().playerHealth->MaxHP())));
    }
    int FirstAttack(const std::function<void()>& onceStarted = [] {}) {
        used.clear();
        FillEnergy();
        Auto().StartAutoFight(Slime);
        onceStarted();
        EXPECT_TRUE(PlayUntil(15, [&] { return !used.empty(); })) << Where();
        Auto().StopAuto();
        PlayUntil(5, [] { return !Me().CharacterState().isAttacking; });
        return used.empty() ? -2 : used.front();
    }
    bool KillsMore(int count) {
        const auto all = [] { return Kills(Slime) + Kills(Bee); };
        return PlayUntil(30, [&, goal = all() + count] { return all() >= goal; });
    }
    std::vector<int> used;
};

TEST_F(AutoFightTest, ButtonStartsAndStopsHunting) {
    EnterMeadow();
    EXPECT_EQ(Read("autoButton"), "AUTO");
    Tap("autoButton");
    Tap("autoButton"); // a double tap
    EXPECT_EQ(Button().AutoType(), AUTO_TYPE::HUNTING);
    ASSERT_TRUE(PlayUntil(30, [] { return Kills(Slime) >= 1 && Auto().State() == State::MapMoving_KeyRun; }));
    Picture("auto_hunt", {"NotificationBox", "AlertUI"}); // these two notices may still be sliding in
    std::set<int> foughtOn;
    Me().playerAttack->OnPlayerAttackStart.Add(nullptr,
                                               [&](auto) { foughtOn.insert(Me().CharacterState().nextATRLine()); });
    EXPECT_TRUE(PlayUntil(120, [&] { return Kills(Slime) + Kills(Bee) >= 8 && foughtOn.size() >= 2; })) << Where();

    Tap("autoButton");
    Wait(2);
    EXPECT_FALSE(Button().IsAutoMode());
    const MapCell stopped = Tile();
    used.clear();
    Wait(3);
    EXPECT_EQ(Tile(), stopped);
    EXPECT_THAT(used, IsEmpty());
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(AutoFightTest, TappedSkillsComeFirstThenByPriorityAndHealth) {
    UserGameSettings::SetAllowAutoPotion(0);
    EnterMeadow();
    Setting(Strike).SetHpCondition(2);
    Setting(Cry).SetHpCondition(2);
    EXPECT_EQ(FirstAttack(), Basic);
    EXPECT_EQ(FirstAttack([] {
                  Auto().EnqueueSkillInput(Cry);
                  Auto().EnqueueSkillInput(Cry);
              }),
              Basic);
    const auto tapInHaste = [this] {
        for (int i = 0; i < 2; i++) Tap(UIInputManager::Instance()->skillButton[Strike].RootObject());
    };
    EXPECT_EQ(FirstAttack(tapInHaste), Strike);
    EXPECT_EQ(FirstAttack([] { Auto().EnqueueSkillInput(Strike); }), Basic) << "this skill is still cooling down";

    Me().playerAttack->SetCooltime(Strike, 0);
    Setting(Cry).SetPriority(1);
    EXPECT_EQ(FirstAttack([] { SetLife(0.55f); }), Cry);
    EXPECT_EQ(FirstAttack([] { SetLife(0.55f); }), Strike);
}

TEST_F(AutoFightTest, TappedSelfBuffNeedsNoTarget) {
    EnterMeadow();
    FillEnergy();
    Auto().StartAutoMove(std::make_shared<MapNodeXYLeap>(Town), AUTO_TYPE::MOVING);
    Wait(1);
    Auto().EnqueueSkillInput(Cry);
    Auto().EnqueueSkillInput(Strike);
    Wait(1);
    EXPECT_THAT(used, ElementsAre(Cry));
    EXPECT_TRUE(PlayUntil(30, [] { return Map() == Town; })) << Where();
}

TEST_F(AutoFightTest, AvoidsMonstersThatAreTooStrong) {
    Enter({.level = 7, .map = Woods, .x = 4810, .y = 784}); // next to monsters of level 13
    Wait(3);
    int strongest = 0;
    Auto().StartAutoFight(-1);
    PlayUntil(10, [&] {
        if (const auto& target = Auto().Target()) strongest = std::max(strongest, target->monsterDatas.level());
        return false;
    });
    EXPECT_GT(strongest, 0);
    EXPECT_LT(strongest, 13);
}

TEST_F(AutoFightTest, MonsterThatCantBeHitIsIgnoredUntilTheNextStart) {
    EnterMeadow();
    const auto monsters = MonsterSpawnManager::Instance();
    for (const auto& each : monsters->GetMonsterAIList())
        if (each->monsterKey() == 1000) {
            each->StopUpdate = true;
            each->monsterHealth->SetEnabled(false);
        } else monsters->ClearMonster(each);
    for (int start = 0; start < 2; start++) {
        used.clear();
        EXPECT_TRUE(Auto().StartAutoFight(-1));
        ASSERT_TRUE(PlayUntil(15, [&] { return !used.empty(); })) << Where();
        EXPECT_FALSE(Ends(7.5));
        EXPECT_TRUE(Ends(1.5));
        EXPECT_THAT(std::exchange(errors, {}), ElementsAre("StartAutoFight 현재 맵(102)에서 몬스터(-1) 찾기 에러!! "));
    }
}

TEST_F(AutoFightTest, LowFrameRateDoesntRestartTheHuntDuringAttacks) {
    EnterMeadow();
    OnServer([](::User& user) {
        for (auto& [key, monster] : Monsters::Of(Room::Of(user)).all) monster.hp = 1'000'000;
    });
    for (int changes = 0; changes < 30; changes++) {
        Auto().StartAutoFight(Slime);
        Step(0.1);
        ASSERT_TRUE(PlayUntil(15, [] { return Me().CharacterState().isAttacking; })) << Where();
    }
    int begun = 0;
    Auto().OnAutoStart.Add(nullptr, [&](AUTO_TYPE) { begun++; });
    PlayUntil(20, [] { return false; });
    EXPECT_EQ(begun, 0);
}

TEST_F(AutoFightTest, HeroDefendsItselfWhileWaitingForItsTarget) {
    EnterMeadow();
    const auto monsters = MonsterSpawnManager::Instance();
    for (const auto& each : monsters->GetMonsterAIList())
        if (each->monsterDatas.monsterID() == Slime) each->characterState->isDying = true;
    const auto bee = monsters->GetMonsterAI(monsters->GetMonsterKeyList(Bee, MonsterAIType::NONE).at(0));
    Auto().StartAutoMove(std::make_shared<MapNodeMobLeap>(Meadow, Slime), AUTO_TYPE::QUEST);
    Wait(1);
    EXPECT_FALSE(Auto().Target()) << "he attacks only monsters that attack him";
    bee->aggro.AddAggro(*bee);
    EXPECT_TRUE(PlayUntil(8, [] { return Kills(Bee) > 0; })) << Where();
    EXPECT_TRUE(Button().IsAutoMode());
}

TEST_F(AutoFightTest, MonstersFoughtByOthersAreLeftAlone) {
    EnterMeadow();
    FieldBot isa(server, {.name = "Isa", .map = Meadow});
    Wait(0.5);
    Auto().StartAutoFight(Slime);
    Step(0.05);
    const auto first = Auto().Target();
    first->aggro.AddAggro(*first, isa.cid);
    EXPECT_TRUE(PlayUntil(2, [&] { return Auto().Target() != first; })) << Where();
}

TEST_F(AutoFightTest, WaitsIfOthersFightAllMonsters) {
    EnterMeadow();
    std::optional<FieldBot> isa(std::in_place, server, Hero{.name = "Isa", .map = Meadow});
    Wait(0.5);
    const auto isOverwhelmed = [&] {
        for (const auto& each : MonsterSpawnManager::Instance()->GetMonsterAIList())
            if (each->monsterDatas.monsterID() == Slime) each->aggro.AddAggro(*each, isa->cid);
        return false;
    };
    isOverwhelmed();
    Auto().StartAutoMove(std::make_shared<MapNodeMobLeap>(Meadow, Slime), AUTO_TYPE::QUEST);
    PlayUntil(13, isOverwhelmed);
    EXPECT_THAT(errors, IsEmpty());
    EXPECT_EQ(Kills(Slime), 0);
    CutOff(isa);
    EXPECT_TRUE(PlayUntil(40, [] { return Kills(Slime) > 0; })) << Where();
}

TEST_F(AutoFightTest, PotionsAreUsedAsSetInTheOptions) {
    EnterMeadow();
    const auto& drinks = Watch(Protocol::REQUEST_CONSUME_HP_ITEM);
    UserGameSettings::_AutoPotionPercent() = 50;
    const struct {
        int option;
        bool hunts;
        float life;
        size_t drinks;
    } cases[] = {{0, true, 0.4f, 0}, {1, false, 0.4f, 0}, {2, false, 0.6f, 0}, {1, true, 0.4f, 1}, {2, false, 0.4f, 1}};
    for (const auto& each : cases) {
        const size_t before = drinks.size();
        UserGameSettings::SetAllowAutoPotion(each.option);
        OnServer([](::User& user) { PlayedBy(user).hp = 10; });
        SetLife(each.life);
        if (each.hunts) Auto().StartAutoFight(-1);
        Wait(0.3);
        EXPECT_EQ(drinks.size() - before, each.drinks) << each.option << " at " << each.life;
        Auto().StopAuto();
        UserGameSettings::SetAllowAutoPotion(0);
        Wait(each.drinks * 5.1);
    }
}

TEST_F(AutoFightTest, MissingPotionsAreReportedOnce) {
    EnterMeadow();
    UserGameSettings::_AutoPotionPercent() = 50;
    UserGameSettings::SetAllowAutoPotion(2);
    const auto runOut = [&] {
        OnServer([](::User& user) { PlayedBy(user).potions = 0; });
        Own().hp_potion = 0;
        Own().hp_leftTime = PlayerHPPotion::RechargePeriod;
    };
    const auto hurt = [&] {
        OnServer([](::User& user) { PlayedBy(user).hp = PlayedBy(user).MaxHp() * 2 / 5; });
        SetLife(0.4f);
    };
    const auto isTold = [&] {
        bool told = false;
        for (int i = 0; i < 80; i++) {
            hurt();
            Step(0.1);
            told |= Sees("No potions left");
        }
        return told;
    };
    runOut();
    EXPECT_FALSE(isTold()) << "he isn't hunting";
    Auto().StartAutoFight(-1);
    hurt();
    Wait(1);
    picturesShowNotices = true;
    Picture("hunt-without-potions");
    EXPECT_TRUE(Sees("No potions left"));
    Wait(6);

    EXPECT_FALSE(isTold());
    Auto().StopAuto();
    Me().hpPotion->SetPotionLimit(); // the game also does this when the map changes and after a reconnect
    Auto().StartAutoFight(-1);
    EXPECT_FALSE(isTold());

    OnServer([](::User& user) { PlayedBy(user).potions = 1; });
    Own().hp_potion = 1;
    Me().hpPotion->SetPotionLimit();
    Wait(0.3);
    runOut();
    EXPECT_TRUE(isTold());
}

TEST_F(AutoFightTest, MapChangeOrDeathEndsHunting) {
    EnterMeadow();
    Auto().StartAutoFight(-1);
    Wait(0.2);
    Me().CharacterState().isDying = true;
    Step(0.05);
    Me().CharacterState().isDying = false;
    EXPECT_FALSE(Button().IsAutoMode());

    Auto().StartAutoFight(-1);
    Wait(0.2);
    World().OnStartMapChange();
    EXPECT_FALSE(Button().IsAutoMode());
    EXPECT_THAT(errors, ElementsAre(HasSubstr("캐릭터가 사망"), HasSubstr("MapChange Start")));
}

TEST_F(AutoFightTest, MapCanForbidWalkingAndHunting) {
    EnterMeadow();
    const auto forbid = [](const char* list) {
        FromJson(dynamic_cast<MapSetting&>(*CustomConfig::MapSetting()), Json::Map{{list, Json::List{Meadow}}}, "maps");
    };
    forbid("mapIndexToIgnoreAutoAttack");
    Tap("autoButton");
    WaitFor(262514);
    EXPECT_FALSE(Button().IsAutoMode());
    forbid("mapIndexToIgnoreAutoMove");
    EXPECT_FALSE(Auto().StartAutoMove(std::make_shared<MapNodeXYLeap>(Town), AUTO_TYPE::QUEST));
    WaitFor(262513);
    EXPECT_FALSE(Button().IsAutoMode());
}

TEST_F(AutoFightTest, WithoutAWeaponOnlyANoticeAppears) {
    Enter({.level = 10, .map = Meadow, .more = [](::User&, OwnedCharacter& character) { character.items.clear(); }});
    Tap("autoButton");
    WaitFor("Equip a weapon to attack.");
    EXPECT_FALSE(Button().IsAutoMode());
    EXPECT_EQ(Auto().State(), State::None);
}

TEST_F(AutoFightTest, HuntingContinuesAfterSteeringButEndsAtAReconnect) {
    EnterMeadow();
    Tap("autoButton");
    Wait(0.5);
    Drag("PadArea", {-50, 0});
    EXPECT_TRUE(KillsMore(1)) << Where();
    Tap("Menu");
    EXPECT_TRUE(KillsMore(1)) << Where();
    Back();

    LoseConnection();
    UntilPlaying(Meadow);
    Wait(1);
    EXPECT_EQ(std::pair(Button().IsAutoMode(), Auto().State()), std::pair(false, State::None));
    Tap("autoButton");
    EXPECT_TRUE(KillsMore(1)) << Where();
}

TEST_F(AutoFightTest, OnlyRaidBossesAreAvoided) {
    Enter({.job = 3, .level = 40, .map = Woods, .x = 5400, .y = 784});
    Wait(3);
    const auto king = MonsterSpawnManager::Instance()->GetMonsterAI(TheKing);
    const int kind = king->monsterDatas.monsterID();
    UserGameSettings::SetAllowAvoidBoss(true);
    MonsterAIType& type = king->monsterDatas.monsterSpawnData->monsterAIType;
    ASSERT_EQ(type, MonsterAIType::FIELD_SPAWN_BOSS);
    type = MonsterAIType::FIELD_RAID_BOSS;
    EXPECT_FALSE(Auto().StartAutoFight(kind));

    type = MonsterAIType::FIELD_SPAWN_BOSS;
    ASSERT_TRUE(Auto().StartAutoFight(kind));
    EXPECT_TRUE(PlayUntil(60, [&] { return king->monsterHealth->HpPercent() < 0.9f; })) << Where();
}

TEST_F(AutoFightTest, BossIsIgnoredUnlessItIsTheTarget) {
    constexpr int beforeHisPlace = 5820, slime = 23000; // this slime is far away from the boss
    Enter({.job = 3, .level = 14, .map = Woods, .x = beforeHisPlace, .y = 784});
    Wait(3);
    const auto monsters = MonsterSpawnManager::Instance();
    for (const auto& each : monsters->GetMonsterAIList())
        if (each->monsterKey() != TheKing && each->monsterKey() != slime) monsters->ClearMonster(each);
    Auto().StartAutoFight(-1);
    EXPECT_TRUE(PlayUntil(2, [] { return bool(Auto().Target()); }));
    EXPECT_EQ(Auto().Target()->monsterKey(), slime);

    const auto king = monsters->GetMonsterAI(TheKing);
    const auto steer = [&](float way, float distance) { // way 1: towards the boss, -1: away from it
        const auto left = [&] { return king->Object().Position().x - Me().Object().Position().x; };
        Press(PadPlace());
        Move(PadPlace() + Vector2{way * 40, 0});
        EXPECT_TRUE(PlayUntil(5, [&] { return way > 0 ? left() < distance : left() > distance; }));
        Lift();
        Wait(0.1);
        return Auto().Target() == king;
    };
    UserGameSettings::SetAllowAvoidBoss(true);
    EXPECT_FALSE(steer(1, 2));
    UserGameSettings::SetAllowAvoidBoss(false);
    EXPECT_FALSE(steer(-1, 2.5f));
    EXPECT_TRUE(steer(1, 1));
    EXPECT_TRUE(PlayUntil(10, [&] { return king->monsterHealth->HpPercent() < 0.99f; })) << Where();
}

TEST_F(AutoFightTest, WaitsForADeadBossToRespawn) {
    constexpr int kind = 5010, untilHeIsBack = 180;
    FieldBot isa(server, {.name = "Isa", .map = Woods});
    server.Do([&](::World& world) {
        Monsters& monsters = Monsters::Of(Room::Of(*WhoPlays(world, isa.cid)));
        monsters.Die(monsters.all.at(TheKing));
    });
    Enter({.job = 3, .level = 40, .map = Woods});
    Wait(3);
    Auto().StartAutoMove(std::make_shared<MapNodeMobLeap>(Woods, kind), AUTO_TYPE::QUEST);
    EXPECT_TRUE(PlayUntil(untilHeIsBack + 60, [] {
        const auto king = MonsterSpawnManager::Instance()->GetMonsterAI(TheKing);
        const bool isMarked = king && std::ranges::any_of(BattleDisplay::Instance()->bd_OnScreenPointer.Pool(),
                                                          [&](auto& each) { return each->target == &king->Object(); });
        EXPECT_FALSE(isMarked && !king->prefabDatas.modelRoot->ActiveInScene()) << "the boss must appear first";
        return king && king->monsterHealth->HpPercent() < 1;
    })) << Where();
    OnServer([](::User& user) { Monsters::Of(Room::Of(user)).all.at(TheKing).hp = 1; });
    EXPECT_TRUE(Ends(10)) << "auto play doesn't start another fight";
    EXPECT_THAT(errors, IsEmpty());
}

class EveryWeaponTest : public AutoFightTest, public WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(ByJob, EveryWeaponTest, Values(2, 3, 4, 6, 8, 10, 12));

TEST_P(EveryWeaponTest, HuntsWithSkillsAndBasicAttacks) {
    EnterMeadow(static_cast<uint8_t>(GetParam()));
    Tap("autoButton");
    EXPECT_TRUE(KillsMore(4)) << Where();
    EXPECT_TRUE(PlayUntil(60, [&] { return testing::Matches(IsSupersetOf({Basic, Strike}))(used); })) << Where();
}
