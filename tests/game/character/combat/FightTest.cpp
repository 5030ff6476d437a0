// Fights against the sample server in the meadow, played by touch.
#include "game/character/combat/ComboCounter.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/combat/buffs/PlayerBuff.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/hub/DamageProcessor.h"
#include "game/hub/GameScene_Base.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterHealth.h"
#include "ground/data/tables/jobs/AttackEnchant.h"
#include "ground/data/tables/jobs/CharacteristicData.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "sample/server/field/fight/DamageList.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/growth/LearnedSkills.h"
#include "tests/support/FieldTest.h"
#include "tests/support/Pad.h"

using testing::AnyOf, testing::IsEmpty, testing::Range, testing::SizeIs, testing::WithParamInterface;

class FightTest : public FieldTest {
protected:
    enum Job : uint8_t { Warrior = 1, Knight = 2, Wizard = 3, Artist = 10, TreasureHunter = 11 };
    static constexpr int Slime = 5001, Thumb = 1;

    void Enter(uint8_t job, decltype(Hero::more) more = {}) {
        UseScreen(1280, 720);
        Join({.job = job, .level = 10, .map = 102, .x = 880, .y = 784, .more = more});
        Wait(3); // until the monsters can be hit
        Me().playerHealth->SetMP(Me().playerHealth->MaxMP());
    }
    static int Kills() { return MonsterSpawnManager::Instance()->GetMonsterKillCount(Slime); }
    static float Ahead(const MonsterAI& monster) { return monster.Object().Position().x - Me().Object().Position().x; }

    /// Moves up to the nearest slime on the ground and faces it.
    ::Ref<MonsterAI> Approach() {
        ::Ref<MonsterAI> slime;
        for (int key = 1000; key < 1004; key++) {
            const auto each = MonsterSpawnManager::Instance()->GetMonsterAI(key);
            if (!each || !each->monsterHealth->CanHit()) continue;
            if (!slime || std::fabs(Ahead(*each)) < std::fabs(Ahead(*slime))) slime = each;
        }
        const Vector2 pad = PadPlace();
        const auto inReach = [&] {
            const float ahead = Ahead(*slime) * static_cast<float>(Me().CharacterState().facingDirection);
            return ahead > 0 && ahead < 1;
        };
        Press(pad, Thumb);
        for (int i = 0; i < 200 && !inReach(); i++) Move(pad + Vector2{Ahead(*slime) < 0 ? -40.f : 40, 0}, Thumb);
        Lift(Thumb);
        return slime;
    }
    static decltype(Hero::more) OnThirdButton(int treeRow) {
        return [treeRow](::User&, OwnedCharacter& character) {
            LearnedSkills& skills = LearnedSkills::Of(character);
            skills.Learn(treeRow);
            for (const auto& [place, row] : skills.learned)
                if (row->id == treeRow) skills.slots[2] = place;
        };
    }
    /// Gives the monsters more HP, so that the fight lasts longer.
    void Toughen(int hp) {
        OnServer([hp](::User& user) {
            for (auto& [key, monster] : Monsters::Of(Room::Of(user)).all) monster.hp = hp;
        });
        for (const auto& each : MonsterSpawnManager::Instance()->GetMonsterAIList()) {
            each->monsterHealth->SetMaxHP(hp);
            each->monsterHealth->SetHP(hp);
        }
    }
};

TEST_F(FightTest, DamageTakenWhileHealingCounts) {
    Enter(Warrior, [](::User& user, OwnedCharacter& character) {
        OwnedPet& pet = Belongings::Of(user).GivePet(user.world, 9003);
        pet.cid = character.cid;
        pet.position = 1;
    });
    OnServer([](::User& user) { PlayedBy(user).hp = 300; });
    Me().playerHealth->SetHP(300);
    ASSERT_TRUE(Me().playerAttack->ClickPetSkill(0));
    Step(0.03);
    OnServer([](::User& user) {
        Monsters& monsters = Monsters::Of(Room::Of(user));
        Monster& slime = *monsters.Living(1000);
        DamageList list;
        for (int blow = 0; blow < 5; blow++) monsters.Strike(slime, nullptr, PlayedBy(user), list);
        user.Send(Protocol::REQUEST_ATTACK_FIELD_PLAYER, Keys({{"1", slime.key}, {"2", 0}, {"3", list.entries}}));
    });
    Wait(2);
    int left = 0;
    OnServer([&](::User& user) { left = PlayedBy(user).hp; });
    EXPECT_EQ(Me().playerHealth->HP(), left);
}

TEST_F(FightTest, JobExperienceRaisesDamage) {
    Enter(Warrior);
    constexpr int tough = 10'000;
    /// The least damage of several attacks, as some may be critical.
    const auto blow = [&](int jobExp) {
        int least = tough;
        for (int i = 0; i < 5; i++) {
            OnServer([=](::User& user) {
                PlayedBy(user).jobExp = jobExp;
                for (auto& [key, monster] : Monsters::Of(Room::Of(user)).all)
                    monster.buffs.Clear(); // no poison from the last attack
            });
            Toughen(tough);
            Approach();
            Hold("Attack", 0.1);
            Wait(1.5);
            OnServer([&](::User& user) {
                for (const auto& [key, monster] : Monsters::Of(Room::Of(user)).all)
                    if (monster.hp < tough) least = std::min(least, tough - monster.hp);
            });
        }
        return least;
    };
    const AttackEnchant& last = JobBaseDataManager::Instance()->GetAttackEnchantList(JobBaseType::WARRIOR)[24];
    const int untrained = blow(0);
    EXPECT_EQ(blow(last.job_exp), untrained + untrained * last.dmg1 / 1000);
    EXPECT_GT(last.dmg1, 200);
}

class EachJob : public FightTest, public WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Fight, EachJob, Range(1, 13));

TEST_P(EachJob, KillsASlimeWithItsBasicAttack) {
    Enter(static_cast<uint8_t>(GetParam()));
    const int gold = Own().Gold();
    for (int blow = 0; blow < 15 && Kills() == 0; blow++) {
        Approach();
        Hold("Attack", 0.1);
        Wait(0.5);
    }
    EXPECT_GE(Kills(), 1);
    Wait(1);
    EXPECT_GT(Own().Gold(), gold);
}

TEST_F(FightTest, SkillKillsAndThenHasACooldown) {
    Enter(Wizard);
    Wait(2); // until the map's name has disappeared
    const int mana = Me().playerHealth->MP();
    Me().playerHealth->SetMP(0);
    Tap("Skill1");
    WaitFor("You don't have enough MP.");
    Me().playerHealth->SetMP(mana);
    Approach();
    Tap("Skill1");
    Wait(0.2);
    EXPECT_LT(Me().playerHealth->MP(), mana);
    picturesShowNotices = true;
    Picture("fight_skill"); // with the notices of two simultaneous kills
    Wait(1);
    EXPECT_GE(Kills(), 1);
    EXPECT_THAT(Read("Skill1"), AnyOf("4", "5"));
}

TEST_F(FightTest, AttackingBeeCanBeHitFromTheGround) {
    Join({.job = Knight, .level = 10, .map = 102, .x = 1500, .y = 784});
    const auto spawns = MonsterSpawnManager::Instance();
    for (int wait = 0; wait < 100 && spawns->playerAggroList.empty(); wait++) Wait(0.1);
    const auto bee = spawns->playerAggroList.at(0);
    Wait(1);
    for (int blow = 0; blow < 24 && !bee->CharacterState().isDying; blow++) { // some attacks miss
        Me().CharacterState().facingDirection = Ahead(*bee) < 0 ? -1 : 1;
        Hold("Attack", 0.1);
        Wait(0.5);
    }
    EXPECT_TRUE(bee->CharacterState().isDying);
}

TEST_F(FightTest, TapsChainIntoACombo) {
    Enter(Knight);
    Toughen(150);
    for (int blow = 0; blow < 4; blow++) {
        Approach();
        Hold("Attack", 0.1);
        Wait(0.35);
    }
    const auto slime = Approach();
    Me().playerMovement->SetToPosition(slime->Object().Position().x - 0.9f, Me().CharacterState().playerPosition.y);
    // The hero stands next to the slime, so that both are visible.
    Me().playerMovement->ShowMotionByDirection(Me().CharacterState().facingDirection = 1);
    Hold("Attack", 0.1);
    Clock::SetScale(0.7f);
    Picture("fight"); // just after the hit
    EXPECT_GE(ComboCounter::Instance()->currentComboCount, 4);
}

TEST_F(FightTest, FullChargeKillsWithOneHit) {
    Enter(Warrior);
    Approach();
    Hold("Attack", 0.1);
    Wait(0.6); // the combo is over, so the next attack doesn't move the hero
    Press(PlaceOf("Attack"));
    Wait(3.2);
    EXPECT_EQ(Kills(), 0);
    Lift();
    Picture("fight_charge", {"NotificationBox"});
    Wait(0.5);
    EXPECT_GE(Kills(), 1);
}

TEST_F(FightTest, KnightsChargeGivesAShield) {
    Enter(Knight);
    Hold("Attack", 1);
    Wait(0.2);
    EXPECT_TRUE(Me().playerHealth->m_bHasShield);
}

TEST_F(FightTest, ArtistsTuneHurtsItsAttackers) {
    Enter(Artist);
    Toughen(500);
    const auto slime = Approach();
    Hold("Attack", 0.1);
    Wait(0.6);
    const int hp = slime->monsterHealth->HP();
    Hold("Attack", 2.8);
    EXPECT_LT(slime->monsterHealth->HP(), hp);
}

TEST_F(FightTest, WithoutAServerTheClientCalculatesDamage) {
    Enter(Knight);
    GameScene_Base::Current()->damageProcessor->localDamage = true;
    const auto& sent = Watch(Protocol::REQUEST_ATTACK_FIELD_MONSTER);
    const auto slime = Approach();
    Hold("Attack", 0.1);
    Wait(0.5);
    EXPECT_EQ(slime->monsterHealth->HP(), 30); // the sword does 8 to 12 damage
    EXPECT_TRUE(slime->aggro.isPlayerMine());
    EXPECT_EQ(Me().playerHealth->FP(), Me().playerHealth->MaxFP());
    for (int blow = 0; blow < 3; blow++) {
        Approach();
        Hold("Attack", 0.1);
        Wait(0.5);
    }
    EXPECT_EQ(slime->AiStateType(), eAiStateType::DEAD);
    EXPECT_THAT(sent, IsEmpty());
}

TEST_F(FightTest, PetSkillHasItsOwnButtonAndOthersSeeIt) {
    Enter(Knight, [](::User& user, OwnedCharacter& character) {
        OwnedPet& pip = Belongings::Of(user).GivePet(user.world, 9001);
        pip.cid = character.cid;
        pip.position = 2;
    });
    FieldBot isa(server, {.name = "Isa", .map = 102});
    Toughen(500);
    Wait(2); // until the map's name has disappeared
    Approach();
    Tap("Pet2");
    Picture("fight_pet");
    Wait(0.5);
    EXPECT_THAT(Read("Pet2"), AnyOf("7", "8"));
    EXPECT_EQ(ComboCounter::Instance()->currentComboCount, 1);

    const auto seen = isa.Await(Protocol::REQUEST_ATTACK_FIELD_MONSTER);
    EXPECT_EQ(std::tuple(seen->GetShort("1"), seen->GetShort("2"), seen->GetInt("7")), std::tuple(9001, 16001, 1));
}

TEST_F(FightTest, SkillThatCostsGoldGivesItsBuff) {
    const auto& hits = Watch(Protocol::REQUEST_ATTACK_FIELD_MONSTER);
    Enter(TreasureHunter, OnThirdButton(1161));
    OnServer([](::User& user) { PlayedBy(user).gold = 70; }); // the reply contains the remaining gold
    Tap("Skill3");
    Wait(1);
    EXPECT_THAT(Me().playerBuff->BuffList(), SizeIs(1));
    EXPECT_EQ(Own().Gold(), 70);
    EXPECT_EQ(Read("Skill3"), "19");
    EXPECT_THAT(hits, IsEmpty());
}

TEST_F(FightTest, AuraCanBeSwitchedOnAndOff) {
    Enter(Wizard, OnThirdButton(351));
    Tap("Skill3");
    Wait(5.2);
    EXPECT_TRUE(Me().playerBuff->HasAura());
    Tap("Skill3");
    Wait(1);
    EXPECT_FALSE(Me().playerBuff->HasAura());

    Wait(5);
    Tap("Skill3");
    Wait(5.2);
    ASSERT_TRUE(Me().playerBuff->HasAura());
    Protocol::REQUEST_UNREGISTER_SKILL->Send(Keys({{"1", uint8_t{3}}}));
    Wait(0.2);
    EXPECT_FALSE(Me().playerBuff->HasAura()) << "its button is gone, so the aura must end";
    EXPECT_TRUE(Own().BuffList.empty());
}
