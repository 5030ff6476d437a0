#include "engine/Rects.h"
#include "engine/device/Files.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Picture.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/effects/PlayerEffect.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/effects/EffectManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/game/director/DirectorTest.h"
#include "tests/game/director/HitRain.h"

TEST_F(DirectorInFieldTest, HitIsSeenAndHeardAtItsVictim) {
    InTheMeadow();
    Monster(slime).StopUpdate = true;
    StandAt(XOf(slime) - 1);
    Wait(1);
    const auto effects = EffectManager::Instance();
    const auto sparks = [&] {
        return std::ranges::any_of(effects->playerAtkRoot->GetAllInChildren<MeshRenderer>(), [](const auto& each) {
            return std::fabs(each->Object().Position().x - XOf(slime)) < 0.6f;
        });
    };
    for (int blow = 0; blow < 5 && !sparks(); blow++) { // an attack may miss
        Hold("Attack", 0.1);
        Within(1, sparks);
    }
    ASSERT_TRUE(sparks());
    EXPECT_TRUE(effects->dmgTxtRoot->GetInChildren<CustomTextMesh>());
    EXPECT_TRUE(Within(
        0.2, [] { return SoundManager::FindAudioObject("hurt") || SoundManager::FindAudioObject("hit_critical"); }));
    Wait(0.05);
    Still("blow");
    Director().bd_OnScreenAlert.Play(Alert::FEVER_TIME);
    Wait(0.6);
    Still("alert_fever_in_a_fight");
}

TEST_F(HitRain, ThousandHitsAreSeenAndHeardWithoutNewObjects) {
    WarmUp();
    const auto [sparks, numbers, sounds, made] = Rain(1000);
    EXPECT_EQ(std::tuple(sparks, numbers, sounds), std::tuple(1000, 1000, 1000));
    EXPECT_THAT(made, testing::IsEmpty());
}

TEST_F(DirectorInFieldTest, HitsSparkAtTheVictimAndOnlyOwnCriticalsFlash) {
    InTheMeadow();
    StandAt(XOf(slime) - 2);
    Wait(1);
    const auto sparks = [] {
        std::vector<Vector3> places;
        const auto root = EffectManager::Instance()->Object().Find("PlayerAtk");
        for (int i = 0; i < root->ChildCount(); i++)
            if (root->Child(i)->ActiveSelf()) places.push_back(root->Child(i)->Position());
        return places;
    };
    AttackerPacketData attacker{.id = Own().CID, .faction = Faction::OtherPlayer, .weaponType = WeaponType::OHS};
    VictimPacketData victim(slime, 0, Faction::Monster, eDamageCondition::None);
    victim.isCrit = true;
    Director().HandleOnHit(attacker, victim);
    EXPECT_TRUE(sparks().empty());

    victim.damageAmount = 5;
    Director().HandleOnHit(attacker, victim);
    EXPECT_FALSE(Director().bd_FlashEffect.IsPlaying());
    attacker.faction = Faction::Player;
    Director().HandleOnHit(attacker, victim);
    EXPECT_TRUE(Director().bd_FlashEffect.IsPlaying());
    const Rect body = Monster(slime).monsterHealth->HitAreaWorldCoord();
    ASSERT_EQ(sparks().size(), 2u);
    for (const Vector3 at : sparks()) EXPECT_TRUE(RectAround(CenterOf(body), SizeOf(body) * 1.01f).Contains(at.XY()));
    Director().HandlePlayerSkillStart(1);
    Wait(0.1);
    Still("skill_hit");
    Wait(5.1);
    EXPECT_TRUE(sparks().empty());

    const auto place = BattleDisplay::Get_HitEffect_Transform({.id = slime, .faction = Faction::Monster},
                                                              {Own().CID, 1, Faction::Player, eDamageCondition::None});
    EXPECT_EQ(place.hitPos.XY(), CenterOf(Me().playerHealth->HitAreaWorldCoord()));
    EXPECT_EQ(place.hitRot.y, XOf(slime) < Me().Object().Position().x ? 0 : 180);
}

TEST_F(DirectorInFieldTest, BossEntranceRestoresTheViewEvenIfTheBossDisappears) {
    InTheMeadow();
    StandAt(XOf(slime) + 6);
    Wait(2);
    const float home = MainCamera().Object().Position().x;
    for (const bool goes : {false, true}) {
        calls = 0;
        Director().StartDungeonBossAppearDisplay(&Monster(slime), Counted());
        Wait(3.5);
        EXPECT_FLOAT_EQ(Zoom(), 1.7f);
        EXPECT_LT(MainCamera().Object().Position().x, home - 2);
        EXPECT_FALSE(Sees("Bag"));
        if (goes) DestroyNow(&Monster(slime).Object());
        else Still("boss_entrance");
        Wait(goes ? 0.2 : 2.8);
        EXPECT_EQ(calls, 1);
        EXPECT_EQ(Zoom(), 1);
        Wait(1.5);
        EXPECT_TRUE(Sees("Bag"));
        EXPECT_NEAR(MainCamera().Object().Position().x, home, 0.1);
    }
}

TEST_F(DirectorInFieldTest, BossDiesInSlowMotionBeforeTheClearZoom) {
    InTheMeadow();
    Director().onEffectEnd.Add(nullptr, Counted());
    Director().StartDungeonBossDeathDisplay(987654, slime, 1); // killed by a player who has left
    Director().StartLocalDungeonClearDisplay(0.1f, [] { ADD_FAILURE() << "called outside of a local dungeon"; });
    Wait(1.1);
    EXPECT_LT(Clock::Scale(), 0.4);
    EXPECT_FLOAT_EQ(Zoom(), 1.6f);
    EXPECT_EQ(calls, 0);
    Wait(2);
    EXPECT_EQ(std::tuple(calls, Clock::Scale(), Zoom()), std::tuple(1, 1.f, 1.f));

    Director().StartLocalDungeonClearDisplay(0.5f, Counted());
    Wait(0.7);
    EXPECT_EQ(std::tuple(calls, Zoom()), std::tuple(2, 1.4f));
    Director().FinishLocalDungeonClearDisplay();
    EXPECT_EQ(Zoom(), 1);
}

TEST_F(DirectorInFieldTest, LevelUpDuringABossDeathIsReadable) {
    UseScreen(720, 1280);
    InTheMeadow();
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    const Camera& camera = *MainCamera().ScreenCamera();
    const auto pixel = [&](float x) { return camera.WorldToScreen({x, 0, 0}).x; };
    for (const float side : {-1.5f, 1.5f}) { // the camera moves to the boss, so the hero leaves the screen on this side
        StandAt(XOf(slime) + side);
        Wait(2);
        Director().StartDungeonBossDeathDisplay(Own().CID, slime, 3);
        Me().playerEffect->OnLevelUp();
        Wait(0.1);
        const auto word = Me().uiRoot->Find("EffectPlayer")->GetInChildren<Kit2dSprite>();
        int looks = 0;
        for (; camera.PixelRect().Contains({pixel(Me().Object().Position().x), 1}) && looks < 30; looks++) {
            const float middle = word->Object().Position().x,
                        half = word->GetBounds().extents.x * word->Object().WorldScale().x;
            ASSERT_GE(pixel(middle - half), -1) << looks;
            ASSERT_LE(pixel(middle + half), 721) << looks;
            if (looks == 5) Still(side < 0 ? "level_up_by_a_boss" : "level_up_by_a_boss_right");
            Wait(0.1);
        }
        EXPECT_GT(looks, 5);
        Wait(7);
    }
}

TEST_F(DirectorInFieldTest, SkillsDarkenTheMapUntilTheLastOneEnds) {
    InTheMeadow();
    const auto brightness = [] {
        const auto shot = ::Picture::FromPng(ReadFile("build/pictures/skill_tint.png"));
        return shot.At(300, 150).r; // a pixel of the soil
    };
    const auto after = [&](double seconds) { return Wait(seconds), Still("skill_tint"), brightness(); };
    const int plain = after(0);
    Director().HandlePlayerSkillStart(1);
    Wait(0.6);
    Director().HandlePlayerSkillStart(1);
    EXPECT_NEAR(after(0.6), plain * 0.4, 2);
    EXPECT_EQ(after(0.6), plain);
    Director().HandlePlayerSkillStart(10);
    Director().bd_ChangeMapColor.Reset();
    EXPECT_EQ(after(0.1), plain);
}

TEST_F(DirectorInFieldTest, TheBlurSoftensTheFieldUntilTheMapChanges) {
    InTheMeadow();
    const auto grassEdges = [&](const std::string& name) { // counts sharp edges in a column next to the joystick
        Still(name);
        const auto shot = ::Picture::FromPng(ReadFile("build/pictures/" + name + ".png"));
        int edges = 0;
        for (int y = 100; y < 300; y++) edges += std::abs(shot.At(290, y).g - shot.At(290, y + 1).g) > 20;
        return edges;
    };
    Director().mainCam.ActivateBlurFX(true);
    EXPECT_EQ(grassEdges("blur"), 0);
    constexpr int toTown = 5;
    TakePortal(toTown);
    UntilPlaying(101);
    Wait(2);
    EXPECT_GT(grassEdges("blur_gone"), 0);
}
