/*
 * Checks the tools that dress, merge and animate character models. The tests tap a button, let
 * some time pass and then ask the model which items hang on it, which clip is playing or where it
 * stands. Several of them also run a tool with nothing to work on, such as an empty list of clips.
 * Most end by starting a clip again, so that the closing picture shows the model in motion.
 */
#include "devtools/animation/AnimationEdit.h"
#include "devtools/animation/TestChainAnimation.h"
#include "devtools/character/CharacterCustomizationTest.h"
#include "devtools/character/MeshCombine.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "tests/devtools/ToolTest.h"

namespace {

TEST_F(StageTool, dress) {
    auto& test = The<CharacterCustomizationTest>();
    const auto hangsAt = [&](const char* node, const char* item) {
        return CustomUtils::FindChildByName(test.player, node)->Find(item) != nullptr;
    };
    // The buttons for clips come from this list, which depends on the weapon type: 19 + 1 + 1 + 2
    // = 23.
    ASSERT_EQ(test.animationStrings.size(), 23u); // 19 that all weapons have, a run, a jump and two of a combo
    EXPECT_EQ(test.animationStrings.back(), "Sword_Combo2");
    EXPECT_TRUE(hangsAt("Bip001 HeadNub", "Hat_Straw"));
    EXPECT_TRUE(hangsAt("R_Wep_Dummy", "Sword_Iron"));
    EXPECT_TRUE(hangsAt("Shd_Dummy", "Shield_Plank"));

    Tap("appendToLeft");
    Tap("weaponType/Next");
    // The changed fields take effect with this tap, which dresses the model again.
    Tap("reset");
    Wait(0.1);
    EXPECT_TRUE(hangsAt("L_Wep_Dummy", "Sword_Iron"));
    EXPECT_EQ(test.animationStrings.size(), 19u); // a mace has no clips of its own

    Tap("Right-Back");
    const Vector3 forward = test.player->Rotation() * Vector3{0, 0, 1};
    // The model looks halfway between -x and -z, so both parts are -cos 45°, about -0.707.
    EXPECT_NEAR(forward.x, -0.707, 0.001);
    EXPECT_NEAR(forward.z, -0.707, 0.001);

    Tap("Std_Enchant_P");
    Wait(0.2);
    auto& clips = *test.player->Get<Animation>();
    EXPECT_TRUE(clips.IsPlaying("Std_Enchant_P"));
    test.PlayByIndex(clips, 1);
    EXPECT_TRUE(clips.IsPlaying("Std_JumpDown_M"));

    // Goes back to the sword and the right hand. Without this the list would have no Sword_Combo1
    // to tap, as the mace has just the 19 common clips.
    test.weaponType = WeaponType::OHS;
    Tap("appendToLeft");
    Tap("reset");
    Wait(0.1);
    Tap("Right-Front");
    Tap("Sword_Combo1");
}

TEST_F(StageTool, combine) {
    auto& test = The<MeshCombine>();
    Tap("Start");
    EXPECT_FALSE(CanTap("Start"));
    const float once = test.totalTime;
    EXPECT_GT(once, 0);
    DestroyNow(Scene::Find("Tunic_Linen_M"));
    test.CombineMeshes();
    // The time adds up over the runs, so a second run must raise it.
    EXPECT_GT(test.totalTime, once);

    // The merged mesh has at least one submesh and material for each part.
    const auto body = MeshCombine::CombineBody(test.hair, test.upper, test.lower);
    const auto renderer = body->GetInChildren<SkinnedMeshRenderer>();
    EXPECT_GE(renderer->mesh->subMeshes.size(), 3u);
    // Materials belong to submeshes by index, and bind poses to bones in the same way, so the
    // numbers of each pair must be equal.
    EXPECT_EQ(renderer->SharedMaterials().size(), renderer->mesh->subMeshes.size());
    EXPECT_EQ(renderer->bones.size(), renderer->mesh->bindPoses.size());
    body->SetPosition({-0.9f, 0, 0});
}

TEST_F(StageTool, clips) {
    auto& test = The<AnimationEdit>();
    Tap("Bow"); // the button for the previous clip: before the first comes the last
    // One step back from index 0 leads to 2, so there are three clips.
    EXPECT_EQ(test.animationValues.currentIndex, 2);
    EXPECT_FALSE(test.playerObject->ActiveSelf());
    Tap("Reset");
    EXPECT_TRUE(test.playerObject->ActiveSelf());
    Tap("Blow");
    EXPECT_EQ(test.animationValues.currentIndex, 0);

    // A tenth of a second later the model leaps, rises ever more slowly, and lands.
    Tap("Play Blow");
    float highest = 0;
    // Samples the height for 20 * 0.04 = 0.8 seconds. The peak lies between start and landing, so
    // it has to be collected on the way; by the end the model is back at height 0 but has moved
    // forward.
    for (int i = 0; i < 20; i++) {
        Wait(0.04);
        highest = std::max(highest, test.playerObject->Position().y);
    }
    EXPECT_GT(highest, 0.05);
    EXPECT_EQ(test.playerObject->Position().y, 0);
    EXPECT_GT(test.playerObject->Position().x, 0.5);

    const auto empty = SceneObject::Create("without clips")->Add<AnimationEdit>();
    Wait(0.1);
    // Without clips both calls must return without effect, and the component stays unloaded.
    empty->ChangeAnimation(1);
    empty->PlayCurrentAnimation();
    EXPECT_FALSE(empty->loaded);
    Tap("Play Blow");
}

TEST_F(StageTool, blend) {
    auto& test = The<BlendTester>();
    Tap("Run test");
    EXPECT_TRUE(test._animation->IsPlaying("Loop"));
    EXPECT_FALSE(test._animation->IsPlaying("Blend"));
    // The second clip starts at some point within these 0.6 seconds, not with the tap.
    Wait(0.6);
    EXPECT_TRUE(test._animation->IsPlaying("Blend"));
    Wait(0.1);
}

TEST_F(StageTool, chain) {
    auto& test = The<TestChainAnimation>();
    std::vector<std::shared_ptr<AnimationClip>> other;
    const auto plays = [&](const char* clip) { return test.model->Get<Animation>()->IsPlaying(clip); };
    Tap("Reset");
    EXPECT_TRUE(plays("Start"));
    Tap("Play");
    EXPECT_TRUE(test.isPlayingChain && plays("0"));
    // The chain goes from clip 0 to End within 0.7 seconds and is over at most 0.4 seconds later.
    Wait(0.7); // the clip has an event that starts fading to the next one
    EXPECT_TRUE(plays("End"));
    EXPECT_FALSE(plays("Start"));
    Wait(0.4);
    EXPECT_FALSE(test.isPlayingChain);

    // Trades the chain's clips for an empty list. The variable keeps them until the second swap
    // puts them back, and each change needs a tap on resetAnimations to reach the model.
    std::swap(test.chain.chainAnimation, other);
    Tap("resetAnimations");
    Wait(0.1);
    Tap("Play");
    Wait(0.1);
    EXPECT_FALSE(test.isPlayingChain); // there is nothing to play
    std::swap(test.chain.chainAnimation, other);
    Tap("resetAnimations");
    Wait(0.1);
    Tap("Play");
}

} // namespace
