#include "engine/Template.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/model/animation/AnimationHit.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/model/animation/SocialmotionAnimation.h"
#include "game/character/model/components/ModelPrefabConfig.h"
#include "game/character/motion/SocialMotionPlayData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/monster/body/MonsterAnimation.h"
#include "game/pets/InitPet.h"
#include "game/pets/PetAI.h"
#include "game/pets/PetAnimation.h"
#include "ground/data/tables/constants/Templates.h"
#include "tests/game/character/models/FigureWorld.h"

using testing::ElementsAre;

namespace {

struct PlayerAnimationTest : FigureWorld {
    Ref<SceneObject> object = Instantiate(Constants::GetOtherPlayerPrefab());
    Ref<PlayerCharacterInit> root = object->Get<PlayerCharacterInit>();
    Ref<PlayerAnimation> animation = root->playerAnimation;
    Ref<PlayerBaseMovement> movement = root->playerMovement;
    Ref<PlayerHealth> health = root->playerHealth;
    CharacterStateContainer& state = *root->characterState;

    PlayerAnimationTest() {
        root->userCharacterData = Person(GenderType::FEMALE);
        root->charAssemblyData = Make(*root->userCharacterData);
        root->m_bAlreadyCharacterCallBackCalled = true;
        state.movementState = MovementStates::Idle;
        animation->Init(root->charAssemblyData->characterAnimation);
        for (const char* name : {"Std_Idle_All_R", "Std_Idle_All_L", "Std_Run_Ohs_Kni", "Std_BattleIdle_Ohs_Kni",
                                 "Std_JumpUp_W", "Std_JumpDown_W", "Std_RopeUp", "Std_LadderUp"})
            animation->AddAnimation(Clip(name), AnimationLayers::BasicMovementLayer, WrapMode::Loop);
        for (const char* name : {"Std_Idle2_Ohs_Kni", "Std_Enchant_Success_P", "Std_Enchant_Fail_P", "wave", "sit"})
            animation->AddAnimation(Clip(name), AnimationLayers::ExtraAnimationLayer, WrapMode::Once);
        Frame();
    }
    bool Armed() const { return root->charAssemblyData->primaryWeapon->ActiveSelf(); }
};

TEST_F(PlayerAnimationTest, ClipMatchesTheMovement) {
    const auto after = [&](const Signal<>& event) {
        event();
        return animation->BasicAnimationString();
    };
    EXPECT_EQ(after(movement->OnEnterMove), "Std_Run_Ohs_Kni");
    EXPECT_EQ(after(movement->OnSecondJump), "Std_JumpUp_W");
    EXPECT_EQ(after(movement->OnFallDown), "Std_JumpDown_W");
    EXPECT_EQ(after(movement->OnVerticalClimbMoveUp), "Std_LadderUp");
    state.isRope = true;
    EXPECT_EQ(after(movement->OnVerticalClimbMoveUp), "Std_RopeUp");
    state.facingDirection = -1;
    EXPECT_EQ(after(movement->OnEnterIdle), "Std_Idle_All_L");
    state.isBattleMode = state.isKnockback = true;
    EXPECT_EQ(after(health->OnEnterBattle), "Std_Idle_All_L");
    state.isKnockback = false;
    EXPECT_EQ(after(health->OnEnterBattle), "Std_BattleIdle_Ohs_Kni");
}

TEST_F(PlayerAnimationTest, EndCallbacksComeInTimeOrderAtAnySpeed) {
    std::string order;
    const auto play = [&](const char* clip, char mark) {
        animation->PlayAnimation(clip, [&order, mark] { order += mark; }, 2, true, 0.1f, std::string(1, mark));
    };
    play("wave", 'w');
    play("sit", 's');
    play("missing", 'm');
    play("wave", 'x');
    play("wave", 'y');
    play("Std_RopeUp", 'r');
    play("Std_RopeUp", '!');
    animation->RemoveAnimationExtraEvent("x");
    Run(1.5);
    EXPECT_EQ(order, "mr");
    Run(1.6);
    EXPECT_EQ(order, "mrwys");

    animation->SetPlaySpeed(2);
    animation->SetAnimationClipSpeed("sit", 1.5f);
    EXPECT_FLOAT_EQ(animation->GetAnimationPlayTime("sit"), 1);
    animation->PlayAnimation("sit", {}, 4);
    EXPECT_FLOAT_EQ(animation->GetAnimationPlayTime("sit"), 0.5f);
}

TEST_F(PlayerAnimationTest, LongIdlingPlaysAVariationUntilABattleStarts) {
    const auto varies = [&] { return animation->IsPlayingAnimation("Std_Idle2_Ohs_Kni"); };
    double waited = 0;
    for (; !varies() && waited < 31; waited += 0.25) Frame(0.25);
    EXPECT_GE(waited, 15);
    ASSERT_TRUE(varies());
    state.isBattleMode = true;
    Run(0.04);
    EXPECT_FALSE(varies());
}

TEST_F(PlayerAnimationTest, EnchantMotionEndsAutomaticallyOrIsInterrupted) {
    const size_t listeners = movement->OnChangeState.Count();
    std::string done;
    animation->EnchantResultAnimation(true, true, 0, [&] { done += "cut"; });
    EXPECT_FALSE(Armed());
    movement->OnChangeState(MovementStates::Move);
    EXPECT_TRUE(Armed());

    animation->EnchantResultAnimation(true, true, 0, [&] { done += "replaced"; });
    Run(1);
    animation->EnchantResultAnimation(false, true, 0, [&] { done += "whole"; });
    Run(1);
    EXPECT_FALSE(Armed()) << "the end of the earlier clip must not count for this one";
    Run(0.7);
    EXPECT_TRUE(Armed());
    EXPECT_EQ(done, "whole");
    EXPECT_EQ(movement->OnChangeState.Count(), listeners);
}

struct SocialMotionTest : PlayerAnimationTest {
    SocialMotionData record{.id = 1, .social_file_main = "wave"};
    Ref<SocialmotionAnimation> motion = SceneObject::Create("motion")->Add<SocialmotionAnimation>();
    int finished = 0;

    void Play() {
        const auto data = std::make_shared<SocialMotionPlayData>(SocialMotionPlayData{&record, motion, 7, 8, 7});
        motion->Init(data);
        motion->m_OnFinish.Add(nullptr, [this] { finished++; });
        root->playerSocialMotion->m_OnPlaySocialMotion(data);
    }
};

TEST_F(SocialMotionTest, MotionForTwoBlocksMovementAndPlaysEachStepOnce) {
    record = {.id = 10001, .social_file_main = "wave", .social_file_main_flg = true, .social_file_main_2 = "sit"};
    Play();
    EXPECT_FALSE(Armed());
    EXPECT_EQ(state.movementState, MovementStates::None);
    Run(1);
    EXPECT_EQ(state.movementState, MovementStates::Idle);
    root->OnResumeCharacter();
    EXPECT_NEAR(animation->anim->State("wave")->time, 1, 0.03);
    Run(3.4);
    EXPECT_TRUE(animation->IsPlayingAnimation("sit"));
    EXPECT_EQ(finished, 0);
    Run(3);
    EXPECT_EQ(finished, 1);
}

TEST_F(SocialMotionTest, StoppedMotionDoesntReportItsEndAndCanBeReplayed) {
    Play();
    Run(1);
    motion->Stop();
    EXPECT_FALSE(animation->IsPlayingAnimation("wave"));
    motion->Play();
    Run(1);
    EXPECT_EQ(finished, 0);
    Run(1);
    EXPECT_EQ(finished, 1);
}

TEST_F(SocialMotionTest, AMotionWithoutClipsDestroysItself) {
    record.social_file_main = "0";
    Play();
    Frame();
    EXPECT_FALSE(motion);
}

using CreatureAnimationTest = FigureWorld;

TEST_F(CreatureAnimationTest, MonsterHitsOncePerAttackAndStaysDead) {
    const auto model = Spawn(AssetBundleGroupName::PublicMonster, "5003");
    const auto clips = model->Get<ModelPrefabConfig>()->animationClips;
    ACharacterAnimation::RemoveAnimationEvent("Attack", "DoHit", model->Get<Animation>());
    const auto monster = model->Add<MonsterAnimation>();
    monster->Init(model->Get<Animation>(), clips);
    EXPECT_THAT(clips[2]->events, ElementsAre(AnimationEvent{"DoHit", clips[2]->length / 2}));
    EXPECT_EQ(monster->GetAttackAnimationString(3), "Skill3");

    int hits = 0, deaths = 0;
    model->Add<AnimationHit>()->OnDoHit.Add(nullptr, [&] { hits++; });
    for (int i = 0; i < 3; i++) {
        monster->PlayAttackAnimation(7);
        Run(0.2);
    }
    EXPECT_EQ(hits, 1);
    PlayHitAnim_NONE.Execute(*monster, false, false);
    PlayHitAnim_DEFAULT.Execute(*monster, false, true);
    EXPECT_FALSE(monster->IsPlayingAnimation("Damage"));
    PlayHitAnim_DEFAULT.Execute(*monster, false, false);
    EXPECT_TRUE(monster->IsPlayingAnimation("Damage"));

    monster->PlayMonsterDeadAnimation([&] { deaths++; }, true);
    Run(1.9);
    EXPECT_EQ(deaths, 0);
    Run(0.5);
    EXPECT_EQ(deaths, 1);
    EXPECT_TRUE(monster->IsPlayingAnimation("FDie"));
    EXPECT_FALSE(monster->IsPlayingAnimation("Idle"));
}

TEST_F(CreatureAnimationTest, PetUsesItsBattleIdleClipIfItHasOne) {
    for (const auto& [clipCount, idle] : {std::pair{12u, "BattleIdle"}, {7u, "Idle"}}) {
        const auto model = Spawn(AssetBundleGroupName::PublicPet, "9001");
        auto clips = model->Get<ModelPrefabConfig>()->animationClips;
        clips.resize(clipCount);
        const auto root = Instantiate(Constants::GetPetPrefab())->Get<InitPet>();
        root->petAI->playerCharacterState = std::make_shared<CharacterStateContainer>();
        root->petAI->playerCharacterState->isBattleMode = true;
        const auto pet = root->petAnimation;
        pet->Init(model->Get<Animation>(), clips);
        root->petMovement->OnEnterIdle();
        EXPECT_EQ(pet->BasicAnimationString(), idle);
        root->OnPlayerAttackStart();
        EXPECT_EQ(pet->IsPlayingAnimation("Casting"), clipCount == 12);
    }
}

} // namespace
