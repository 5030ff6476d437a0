#include "engine/sprites/Kit2dSprite.h"
#include "game/effects/EffectManager.h"
#include "game/effects/EffectPlayer.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "tests/game/effects/WithStills.h"
#include "tests/support/FieldTest.h"

using LookTest = WithStills<FieldTest>;

// Shows every effect of the bundle, fifteen in each picture.
TEST_F(LookTest, EveryEffectShowsSomething) {
    Join({.level = 10, .map = 102});
    EffectManager& effects = *EffectManager::Instance();
    std::vector<Ref<SceneObject>> all;
    const auto templates =
        BundlePatchManager::Instance()->ResourcesLoadAll<SceneObject>(AssetBundleGroupName::PublicEffect);
    for (const auto& each : templates.value())
        if (each->Get<EffectSettingValues>()) all.push_back(each);
    ASSERT_GT(all.size(), 60u);
    const Vector3 middle = Scale(StageMapCamera::Main()->Object().Position(), {1, 1, 0});
    for (size_t first = 0; first < all.size(); first += 15) {
        std::vector<Ref<EffectPlayer>> players;
        for (size_t i = 0; i < 15 && first + i < all.size(); i++) {
            players.push_back(EffectPlayer::CreateEffectPlayer(all[first + i], effects.worldEffectRoot));
            players.back()->Object().SetPosition(middle + Vector3{i % 5 * 1.9f - 4.2f, 1.2f - i / 5 * 1.8f, -6});
            // The speed is chosen so that the picture shows each effect early in its duration.
            const bool lasts = players.back()->esv->playType == EffectPlayer::EffectPlayType::Loop;
            players.back()->PlayEffect(players.back()->effectLength * (lasts ? 1.5f : 0.4f), 1, 0);
        }
        Wait(0.6);
        for (const auto& player : players) {
            const auto drawn = player->Object().GetAllInChildren<MeshRenderer>();
            EXPECT_TRUE(std::ranges::any_of(drawn, [](const auto& each) { return !each->mesh->Triangles().empty(); }))
                << player->effectObject->name;
        }
        Still("effects_" + std::to_string(first / 15));
        for (const auto& player : players) player->StopEffect(true);
    }
}

TEST_F(LookTest, HitNumbersAndDroppedItems) {
    using enum eDmgTxt_DmgType;
    using enum Faction;
    Join({.job = 2, .level = 10, .map = 102});
    Wait(1);
    EffectManager& effects = *EffectManager::Instance();
    const auto monster = MonsterSpawnManager::Instance()->GetMonsterAIList().at(0);
    const Vector3 me = Me().Object().Position();
    const auto beside = [&](float x, float y) { return Vector3{me.x + x, me.y + y, -8}; };
    const auto strike = [&](eDmgTxt_DmgType type, int kind, float x, int amount) {
        effects.PopEffectPool(EffectManager::GetPlayerAtkPoolType(EffectManager::ePlayerAtkPoolType{kind},
                                                                  WeaponType::OHS), beside(x, 0.4f), {}, 1);
        effects.CreateDmgTxt(type, Faction::Player, Monster, nullptr, beside(x, 0.9f), amount, 1);
    };
    strike(ATK, 0, 1.3f, 128);
    strike(CRIT, 2, 3, 2560);
    strike(MISS, 1, 4.7f, 0);
    effects.CreateDmgTxt(BLOCK, Monster, Faction::Player, nullptr, beside(0, 1.3f), 12, 1);
    Wait(0.1);
    Still("effect_hits");
    Wait(2);

    const auto icons = [&] {
        std::vector<std::string> names;
        for (const auto& each : effects.itemDropRoot->GetAllInChildren<Kit2dSprite>())
            names.push_back(each->SpriteName());
        return names;
    };
    effects.StartItemDropEffect(0, -77, 0, 1);
    EXPECT_TRUE(icons().empty()) << "there is no monster with this key";
    for (const auto& [type, grade, icon] : {std::tuple{0, 2, "item"}, {1, 2, "pet"}, {0, 3, "fine_item"}}) {
        monster->Object().SetPosition(me + Vector3{2, 0, 0});
        effects.StartItemDropEffect(0, monster->monsterKey(), type, grade);
        EXPECT_THAT(icons(), testing::ElementsAre(icon));
        const Ref drop = effects.itemDropRoot->GetInChildren<Kit2dSprite>()->Object().Parent();
        effects.StartTokenDropEffect(eTokenDropType::ExpWithElly, 35, 120, beside(3, 0.5f));
        Wait(0.5);
        Still(std::string("effect_drop_") + icon);
        Wait(1.3);
        EXPECT_EQ(drop->ActiveInScene(), grade > 2) << "rare items rotate first";
        Wait(1.3);
        EXPECT_NEAR(drop->Position().x, Me().Object().Position().x, 0.01);
        EXPECT_TRUE(icons().empty());
    }
}
