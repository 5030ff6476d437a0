#include "engine/particles/ParticleSystem.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/effects/PlayerEffect.h"
#include "game/character/effects/TouchEffect.h"
#include "game/character/model/CharacterAssemblyData.h"
#include "game/character/model/animation/AnimationHit.h"
#include "game/character/motion/SocialMotionPlayData.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/effects/EffectManager.h"
#include "game/effects/EffectPlayer.h"
#include "game/effects/ParticleHandle.h"
#include "ground/net/wire/MovementPacket.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "tests/game/effects/WithStills.h"
#include "tests/support/FieldTest.h"

using testing::Contains, testing::ElementsAre, testing::IsEmpty, testing::Key;

class CharacterEffectsTest : public WithStills<FieldTest> {
protected:
    using Names = std::vector<std::string>;
    using enum eAttackProtocolType;

    /// Joins in the town. The server doesn't reply to attacks.
    void Enter(uint8_t job = 2) {
        Join({.job = job, .level = 10, .x = 1000, .y = 784});
        Unanswered({Protocol::REQUEST_ATTACK_FIELD_MONSTER, Protocol::REQUEST_CAST_SKILL_ATTACK,
                    Protocol::REQUEST_START_CHARGE, Protocol::REQUEST_STOP_CHARGE});
        Wait(0.1);
    }
    static PlayerBaseAttack& Arms() { return *Me().playerAttack; }
    void Button(bool down, double seconds) {
        Arms().attackInput = down;
        Wait(seconds);
    }
    static EffectManager& Effects() { return *EffectManager::Instance(); }
    /// The effects currently playing on a character or in the world, by template name.
    static std::map<std::string, Ref<SceneObject>> Playing(PlayerCharacterInit& character = Me()) {
        std::map<std::string, Ref<SceneObject>> found;
        for (const auto& root : {Ref(&character.Object()), Effects().worldEffectRoot})
            for (const auto& each : root->GetAllInChildren<EffectSettingValues>())
                found[each->Object().name] = &each->Object();
        return found;
    }
    static int Dust(const ParticleSystemData& holder) { return holder.obj->GetInChildren<ParticleSystem>()->Living(); }
    static size_t InTheWorld() { return Effects().worldEffectRoot->GetAllInChildren<EffectPlayer>(true).size(); }
    void Face(HORIZONTALINPUT way) {
        Me().playerMovement->SetInput(way, {}, false);
        Wait(0.1);
        Me().playerMovement->SetInput({}, {}, false);
        Wait(0.6);
    }
};

TEST_F(CharacterEffectsTest, AttackEffectsAppearInFacingDirection) {
    Enter();
    Arms().SetChargeSkill(nullptr);
    for (const int way : {1, -1}) {
        Face(HORIZONTALINPUT{way});
        Button(true, 0.05);
        Button(false, 0.15);
        const auto arc = Playing().at("swing_blade")->Find("Arc")->Get<ParticleSystem>();
        EXPECT_GT((arc->Bounds().center.x - Me().Object().Position().x) * way, 0.2);
        Still(way > 0 ? "effect_swing_right" : "effect_swing_left");
        Wait(1);
        EXPECT_THAT(Playing(), IsEmpty());
    }
    Me().playerHealth->SetMaxFP(100);
    Me().playerHealth->SetEnergy(100);
    Arms().SetJobSkills({Me().GetAttackGroup(JOBSKILL, 11001), Me().GetAttackGroup(JOBSKILL, 11002)});
    Arms().ClickJobSkill(0);
    Wait(0.25);
    EXPECT_THAT(Playing(), ElementsAre(Key("power_slash")));
    Still("effect_strike");
    Wait(1);
    Arms().ClickJobSkill(1);
    Wait(0.6);
    EXPECT_LT(Playing().at("fire_burst")->Position().x, Me().Object().Position().x - 1);
    Still("effect_fire");
    Arms().CancelCurrentAttack();
    EXPECT_THAT(Playing(), IsEmpty());

    // Effects in the world that belong to the old model are removed with it.
    ASSERT_GT(InTheWorld(), 0u);
    Me().ChangeCostume();
    Wait(0.1);
    EXPECT_EQ(InTheWorld(), 0u);
}

TEST_F(CharacterEffectsTest, ChargeGlowsWhileHeld) {
    Enter(1);
    Button(true, 0.6);
    Arms().StartCharge(true);
    Wait(2);
    EXPECT_THAT(Playing(), ElementsAre(Key("charge_loop")));
    Still("effect_charge");
    Button(false, 0.5);
    EXPECT_THAT(Playing(), ElementsAre(Key("charge_burst")));

    FieldBot isa(server, {.name = "Isa", .job = 1, .level = 10, .x = 900, .y = 784});
    Wait(2);
    PlayerCharacterInit& other = *Seen(isa.cid);
    other.playerAttack->Attack(172, 1, NORMAL, -1);
    other.playerAttack->StartCharge(true);
    Wait(2);
    EXPECT_THAT(Playing(other), ElementsAre(Key("charge_loop")));
    other.playerAttack->StopCharge(true);
    Wait(1);
    EXPECT_THAT(Playing(other), IsEmpty());
}

TEST_F(CharacterEffectsTest, StepsAndJumpsRaiseDust) {
    Enter();
    const PlayerEffect& effect = *Me().playerEffect;
    EXPECT_EQ(Dust(effect.walkEffect) + Dust(effect.firstJumpEffect) + Dust(effect.miningEffect), 0);
    Me().playerMovement->SetInput(HORIZONTALINPUT::RIGHT, {}, false);
    Wait(0.5);
    EXPECT_GT(Dust(effect.walkEffect), 0);
    const float takeOff = Me().Object().Position().x;
    Me().playerMovement->SetInput(HORIZONTALINPUT::RIGHT, {}, true);
    Wait(0.1);
    EXPECT_GT(Dust(effect.firstJumpEffect), 0);
    EXPECT_NEAR(effect.firstJumpEffect.obj->Position().x, takeOff, 0.2);
    Still("effect_dust");
    Me().playerMovement->SetInput({}, {}, false);
    Wait(2);
    EXPECT_EQ(Dust(effect.walkEffect), 0);
}

TEST_F(CharacterEffectsTest, EffectsOfLevelUpPotionDeathAndRevival) {
    Enter();
    Me().playerEffect->OnLevelUp();
    Wait(0.3);
    Still("effect_level_up");
    Wait(2);
    Me().playerEffect->OnDrinkPotion();
    Effects().CreateHealText(Own().CID, 150);
    Wait(0.3);
    EXPECT_THAT(Playing(), ElementsAre(Key("FX_Potion")));
    EXPECT_TRUE(Sees("150"));
    Still("effect_potion");
    Me().playerEffect->ToggleFeverEffect();
    Me().playerHealth->OnDeath();
    Wait(3);
    EXPECT_THAT(Playing(), ElementsAre(Key("FX_021_Fever"), Key("FX_08_Charactor_Die")));
    Me().playerEffect->StopFeverEffect();
    Me().playerHealth->OnRevival();
    Wait(0.3);
    EXPECT_THAT(Playing(), ElementsAre(Key("FX_023_Resurrection")));
}

TEST_F(CharacterEffectsTest, LevelUpEffectWaitsUntilNoWindowCoversIt) {
    Enter();
    OrvaneUIManager::YesPopup("Thank you!");
    CharacterManager::Instance()->CharacterLevelUp(Own().CID, Own().Level() + 1, 0, 0);
    Wait(0.5);
    EXPECT_THAT(Playing(), IsEmpty());
    Tap("OK");
    Wait(0.3);
    EXPECT_THAT(Playing(), Contains(Key("FX_09_Character_Level_up")));
}

TEST_F(CharacterEffectsTest, LevelUpEffectsFollowTheirOwnerAndGatheredItemsFlyToIt) {
    Enter();
    const auto pet = SceneObject::Create("pet", &Me().Object());
    Effects().CharacterLevelUp(987654);
    EXPECT_THAT(Playing(), IsEmpty());
    Effects().CharacterLevelUp(-1);
    Effects().PetLevelUpEffect(pet, true);
    Wait(9.5);
    EXPECT_THAT(Playing(), Contains(Key("FX_09_Character_Level_up")));
    ASSERT_TRUE(pet->Find("FX_012_Pet_leve_max"));
    EXPECT_NEAR(pet->Child(0)->Position().y, pet->Position().y + 0.5, 0.01);
    Wait(1);
    EXPECT_FALSE(Playing().contains("FX_09_Character_Level_up"));

    const Vector3 home = Me().Object().Position();
    Effects().StartResourceDropEffect(home + Vector3{3, 0, 0});
    Wait(0.5);
    const auto icon = Effects().itemDropRoot->GetInChildren<MeshRenderer>();
    ASSERT_TRUE(icon);
    EXPECT_NEAR(icon->Object().Position().x, home.x + 3, 0.01);
    Wait(1.5);
    EXPECT_NEAR(icon->Object().Position().x, home.x, 0.01);
    EXPECT_FALSE(icon->Object().ActiveInScene());
}

TEST_F(CharacterEffectsTest, TeleportsReuseEffectPlayersEvenAfterAReset) {
    Enter();
    for (int round = 0; round < 3; round++) {
        if (round == 2) {
            Effects().DeleteWorldEffect();
            Wait(0.1);
        }
        for (int i = 0; i < 2; i++) Effects().CreateTeleportEffect(Own().CID);
        Wait(2);
        EXPECT_EQ(InTheWorld(), 2u) << round;
    }
}

TEST_F(CharacterEffectsTest, LeavingPlayersEffectsAreRemoved) {
    Enter();
    const int before = Effects().worldEffectRoot->ChildCount();
    FieldBot isa(server, {.name = "Isa"});
    Wait(1);
    const int cid = CharacterManager::Instance()->GetNearbyUserCharacterDatas().at(0)->CID;
    Seen(cid)->playerAttack->Attack(11001, 1, JOBSKILL, 0);
    for (int i = 0; i < 10 && !Playing().contains("power_slash"); i++) Wait(0.1);
    EXPECT_THAT(Playing(), Contains(Key("power_slash")));
    CharacterManager::Instance()->RemoveCharGameObject(cid);
    Wait(0.1);
    EXPECT_EQ(Effects().worldEffectRoot->ChildCount(), before + 1) << "only the teleport's effect player is kept";
}

TEST_F(CharacterEffectsTest, SocialMotionShowsItsEffectsUntilHidden) {
    Enter();
    SocialMotionData motion{};
    motion.effect_group_id_sub = 23;
    for (const int played : {0, 7}) {
        const auto play = std::make_shared<SocialMotionPlayData>(&motion, nullptr, 0, 7, played);
        Me().playerSocialMotion->m_OnShowSocialMotionEffect(play, {});
        Wait(0.2);
        EXPECT_EQ(Playing().contains("charge_loop"), played == 7);
        Me().playerSocialMotion->m_OnHideSocialMotionEffect(play);
        Wait(0.1);
        EXPECT_THAT(Playing(), IsEmpty());
    }
}

TEST_F(CharacterEffectsTest, WeaponFlashesBeforeItDisappears) {
    Enter();
    const CharacterAssemblyData& model = *Me().charAssemblyData;
    const auto light = [&] { return model.primaryWeaponRenderer->OwnMaterial()->GetColor("_Flash").r; };
    model.characterAnimationEvent->OnHideWeapon();
    Wait(0.1);
    EXPECT_TRUE(model.primaryWeapon->ActiveSelf());
    EXPECT_GT(light(), 0.3);
    Wait(0.2);
    EXPECT_FALSE(model.primaryWeapon->ActiveSelf());
    model.characterAnimationEvent->OnShowWeapon();
    Wait(0.3);
    EXPECT_TRUE(model.primaryWeapon->ActiveSelf());
    EXPECT_EQ(light(), 0);
}

TEST_F(CharacterEffectsTest, WeaponGlowsByGradeAndGrinding) {
    Enter();
    const std::tuple<int, int, Names> cases[] = {
        {4, 0, {}}, {5, 0, {"G10"}}, {1, 1, {"P5"}}, {1, 6, {"P5", "T8"}}, {1, 11, {"P10", "T8"}},
        {5, 16, {"P10", "T16", "G10"}},
    };
    for (const auto& [grade, grind, pointsAndRates] : cases) {
        Me().ChangeCostume();
        const auto weapon = Me().charAssemblyData->primaryWeapon;
        Effects().CreateWeaponEffect(true, weapon, Own().PrimaryWeapon(), WeaponType::OHS, grade, grind);
        Names found;
        for (const auto& each : weapon->GetAllInChildren<ParticleSystem>())
            found.push_back(each->Object().Parent()->Parent()->name + TextOf(each->settings.rateOverTime.range.x));
        EXPECT_EQ(found, pointsAndRates) << grade << " " << grind;
    }
    Wait(1);
    Still("effect_weapon");
}

TEST_F(CharacterEffectsTest, TouchEffectAppearsOnlyInWindows) {
    Enter();
    TouchEffect::Instance();
    const auto effects = [] {
        return std::ranges::count(OrvaneUIManager::Instance()->Object().Tree(true), "UI_FX_Click",
                                  [](SceneObject* each) { return each->name; });
    };
    TapAt({0, 0});
    EXPECT_EQ(effects(), 0);
    OrvaneUIManager::YesPopup("Hello!");
    for (int i = 0; i < 5; i++) TapAt({-200.f + 100.f * static_cast<float>(i), 150});
    EXPECT_EQ(effects(), 4) << "after four effects, the first one is reused";
}
