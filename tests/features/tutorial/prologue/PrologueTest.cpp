#include "engine/draw/MeshRenderer.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/director/BattleDisplay.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/tutorial/FieldGuidance.h"
#include "game/tutorial/GameScene_Tutorial.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/net/AuthServerList.h"
#include "tests/features/tutorial/TutorialPlayer.h"
#include "tests/support/Pad.h"
#include "user/account/AccountDataManager.h"
#include "user/pets/AccountPetInfo.h"
#include "user/records/DCharSimpleInfo.h"

namespace {

/// The prologue, in which a new character dreams.
class PrologueTest : public TutorialPlayer {
protected:
    void Dream(Hero hero) {
        hero.more = [](::User& user, OwnedCharacter& made) {
            FirstSteps::Of(user).step = 0;
            FirstSteps::Undress(user, made);
        };
        const DCharSimpleInfo info = MakeCharacter(hero);
        Net().SetNetState(NetworkStateType::InGame);
        joins = &Watch(Protocol::JOIN_GAME_MAP);
        GameSceneManager::Instance()->LoadScene(GameScene::Tutorial,
                                                [info] { GameScene_Tutorial::Current()->Init(info); });
        ASSERT_TRUE(UntilScene(GameScene::Tutorial));
        ASSERT_TRUE(PlayUntil(60, [this] { return Sees("Next") || Sees("Skip"); }));
    }
    bool PlayUntil(double seconds, const std::function<bool()>& holds) {
        for (; seconds > 0 && !holds(); seconds -= 0.1) Wait(0.1);
        return holds();
    }
    void ReadTalk(const std::string& picture = {}) {
        ASSERT_TRUE(PlayUntil(15, [this] { return CanTap("Next"); }));
        Wait(1.5);
        EXPECT_FALSE(Controls().jumpButton.RootObject()->ActiveInScene())
            << "the button's edge would be visible below the dialog";
        if (!picture.empty()) Picture(picture);
        while (CanTap("Next")) {
            Tap("Next");
            Wait(0.2);
        }
    }
    static float X() { return Me().characterState->playerPosition.x * 100; }
    static UIInputManager& Controls() { return *UIInputManager::Instance(); }
    /// Runs to the right and jumps over everything in the way.
    void RunTo(float x) {
        const Vector2 pad = PadPlace();
        Press(pad);
        Move(pad + Vector2{40, 0});
        for (int i = 0; i < 300 && X() < x && !Sees("Next"); i++) {
            const float before = X();
            Wait(0.1);
            if (X() - before < 5 && Controls().jumpButton.IsActive()) {
                const Vector2 jump = PlaceOf(Controls().jumpButton.RootObject());
                Press(jump, 1);
                Wait(0.05);
                Lift(1);
            }
        }
        Lift();
    }
    static Ref<MonsterAI> King() {
        const auto all = MonsterSpawnManager::Instance()->GetMonsterAIList();
        return all.empty() ? nullptr : all[0];
    }
    /// Whether the camera moves back and forth while the hero stands still.
    bool GroundShakes() {
        int turns = 0;
        float last = StageMapCamera::Main()->Object().Position().x, step = 0;
        for (int i = 0; i < 10; i++) {
            Wait(0.1);
            const float now = StageMapCamera::Main()->Object().Position().x;
            if ((now - last) * step < 0) turns++;
            step = now - last;
            last = now;
        }
        return turns > 1;
    }
    const std::vector<std::shared_ptr<GSObject>>* joins = nullptr;
};

/// The lessons in their order; the portal comes last.
enum Lesson { Walking, Jumping, Attacking, Skills, Portal };

class WholePrologueTest : public PrologueTest {
protected:
    /// Plays until that lesson is taught.
    void PlayTo(Lesson lesson) {
        ReadTalk(Named("voice"));
        Wait(5);
        Show("move");
        if (lesson == Walking) return;
        RunTo(290);
        Wait(4.5);
        Show("jump");
        if (lesson == Jumping) return;
        RunTo(570);
        Wait(2);
        Show("go");
        RunTo(1550);
        EXPECT_TRUE(GroundShakes());
        ReadTalk();
        ASSERT_TRUE(PlayUntil(20, [] { return bool(King()); }));
        EXPECT_TRUE(GroundShakes());
        ReadTalk(Named("king"));
        ASSERT_TRUE(PlayUntil(20, [this] { return Sees(166002); }));
        Wait(2);
        Show("attack");
        if (lesson == Attacking) return;
        for (int i = 0; i < 60 && King()->monsterHealth->HpPercent() > 0.5f; i++) {
            Tap("Attack");
            Wait(0.4);
        }
        ReadTalk();
        ASSERT_TRUE(PlayUntil(20, [this] { return Sees(166003); }));
        Wait(1);
        Show("skill");
        EXPECT_FALSE(Controls().skillButton[3].RootObject()->Find("uiItem")->ActiveInScene())
            << "an empty button must be hidden";
        if (lesson == Skills) return;
        const int hp = King()->monsterHealth->HP();
        Tap(Controls().skillButton[0].RootObject());
        Wait(2);
        EXPECT_LT(King()->monsterHealth->HP(), hp) << "the first attack with a skill must hit";
        for (int i = 0; i < 60 && King() && !King()->CharacterState().isDying; i++) {
            Tap(Controls().skillButton[i % 3].RootObject());
            Wait(1);
        }
        ReadTalk();
        ASSERT_TRUE(PlayUntil(20, [this] { return Sees(166004); }));
        Wait(5);
        EXPECT_TRUE(GroundShakes());
        for (const auto& text : Me().charUIManager->Object().GetAllInChildren<CustomTextMesh>())
            if (!text->Text().empty())
                EXPECT_EQ(text->TextRenderer()->SharedMaterial()->RenderQueue(), FieldGuidance::HighlightRenderQueue)
                    << "the highlighted portal would cover " << text->Text();
        Show("portal");
    }
    /// Expects the normal field, with nothing left over from the dream.
    void ExpectAwake() {
        UntilPlaying(101);
        EXPECT_EQ(joins->size(), 1u);
        EXPECT_TRUE(Controls().skillButton[3].RootObject()->Find("uiItem")->ActiveInScene());
        EXPECT_TRUE(AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList().empty());
        EXPECT_FALSE(BattleDisplay::Instance()->bd_Shake.IsPlaying());
        EXPECT_EQ(Own().PrimaryWeapon(), 0) << "the weapon from the dream must be gone";
        EXPECT_TRUE(Tutorial().IsPlayingStepController()) << "the tutorial in the field must have started";
    }
    std::string Named(const char* name) const { return takesPictures ? std::string("prologue_") + name : ""; }
    void Show(const char* name) {
        if (takesPictures) Picture(Named(name));
    }
};

struct EachJob : WholePrologueTest, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(, EachJob, testing::Range(1, 5));

TEST_P(EachJob, CanWinAndWakeUpInTheField) {
    takesPictures = GetParam() == 1;
    ASSERT_NO_FATAL_FAILURE(Dream({.job = static_cast<uint8_t>(GetParam())}));
    EXPECT_EQ(Own().PrimaryWeapon(), 1650 + GetParam());
    EXPECT_EQ(Own().SecondaryWeapon(), GetParam() == 2 ? 1655 : 0);
    ASSERT_NO_FATAL_FAILURE(PlayTo(Portal));
    EXPECT_TRUE(joins->empty());
    Push({0, 40}, 1);
    ReadTalk();
    ExpectAwake();
}

struct EachLesson : WholePrologueTest, testing::WithParamInterface<Lesson> {};
INSTANTIATE_TEST_SUITE_P(, EachLesson, testing::Values(Walking, Jumping, Attacking, Skills));

TEST_P(EachLesson, CanBeSkipped) {
    ASSERT_NO_FATAL_FAILURE(Dream({.job = 2}));
    ASSERT_NO_FATAL_FAILURE(PlayTo(GetParam()));
    const Vector3 pets = Controls().skillButton[0].RootObject()->Position();
    Tap("battleTutorialSkipButton");
    WaitFor(269791);
    Back();
    Wait(0.5);
    EXPECT_FALSE(Sees("OK")) << "the back key must cancel the question";
    Tap("battleTutorialSkipButton");
    WaitFor(269791);
    Tap("OK");
    ExpectAwake();
    EXPECT_NE(Controls().skillButton[0].RootObject()->Position().XY(), pets.XY())
        << "the buttons must be back in their places";
}

/// Players who pause or keep tapping must still get to the lesson about skills.
TEST_F(WholePrologueTest, SlowAndFastPlayersReachTheSkillLesson) {
    ASSERT_NO_FATAL_FAILURE(Dream({.job = 3}));
    ASSERT_NO_FATAL_FAILURE(PlayTo(Attacking));
    Tap("Attack");
    Wait(10);
    EXPECT_LT(King()->monsterHealth->HpPercent(), 1) << "the boss must not recover while the player waits";
    for (int i = 0; i < 150 && !Sees("Next"); i++) {
        TryTap("Attack");
        Wait(0.1);
    }
    EXPECT_NE(WhyNot("Next"), "") << "a player who is still tapping must not miss the first line";
    ReadTalk();
    EXPECT_TRUE(PlayUntil(20, [this] { return Sees(166003); }));
}

struct HeldButton : WholePrologueTest, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(, HeldButton, testing::Range(1, 5));

TEST_P(HeldButton, KeepsAttacking) {
    ASSERT_NO_FATAL_FAILURE(Dream({.job = static_cast<uint8_t>(GetParam())}));
    ASSERT_NO_FATAL_FAILURE(PlayTo(Attacking));
    Hold("Attack", 3);
    EXPECT_LT(King()->monsterHealth->HpPercent(), 1);
}

/// During the break the controls are locked, but an attack may still be in progress.
TEST_F(WholePrologueTest, HitDuringTheBreakCanWinTheFight) {
    ASSERT_NO_FATAL_FAILURE(Dream({}));
    ASSERT_NO_FATAL_FAILURE(PlayTo(Attacking));
    for (int i = 0; i < 60 && King()->monsterHealth->HpPercent() > 0.5f; i++) {
        Tap("Attack");
        Wait(0.4);
    }
    Wait(1);
    const int key = MonsterSpawnManager::Instance()->GetMonsterKeyList(5011, MonsterAIType::NONE).at(0);
    King()->OnHit({Own().CID, 0, 0, false, 0, Faction::Player, WeaponType::None},
                  {key, King()->monsterHealth->HP(), Faction::Monster, eDamageCondition::Dead});
    ReadTalk();
    ASSERT_TRUE(PlayUntil(20, [this] { return Sees(166004); })) << "the story must go on to the portal";
    Wait(6);
    Push({0, 40}, 1);
    ReadTalk();
    ExpectAwake();
}

TEST_F(WholePrologueTest, SkippedPrologueIsNotRepeated) {
    ASSERT_NO_FATAL_FAILURE(Dream({}));
    ASSERT_NO_FATAL_FAILURE(PlayTo(Walking));
    Tap("battleTutorialSkipButton");
    WaitFor(269791);
    Tap("OK");
    UntilPlaying(101);
    const int hero = Own().CID;
    Sleep(24);
    SignIn();
    Listed(hero);
    Net().SetNetState(NetworkStateType::Lobby);
    UntilPlaying(101);
    AuthServerList::SetdefaultUserConfiguration("2:Old Willow:0:0:127.0.0.1:1:127.0.0.1:2:3");
    EXPECT_FALSE(GameScene_Tutorial::IsOver(hero)) << "on that server, the same id belongs to another character";
}

/// The server has no room for the dream, so a reconnect can't return to it.
TEST_F(WholePrologueTest, LostConnectionRestartsThePrologue) {
    ASSERT_NO_FATAL_FAILURE(Dream({}));
    ASSERT_NO_FATAL_FAILURE(PlayTo(Jumping));
    Net().Execute_RestartApp(eNetworkConnectType::RECONNECT, "");
    ASSERT_TRUE(UntilScene(GameScene::Login));
    Wait(1);
    Tap("OK"); // closes the message about the lost connection
    EXPECT_FALSE(Overlay());
    EXPECT_FALSE(Sees("battleTutorialSkipButton"));
    ASSERT_NO_FATAL_FAILURE(Dream({.name = "Bo"}));
    PlayTo(Walking);
}

} // namespace
