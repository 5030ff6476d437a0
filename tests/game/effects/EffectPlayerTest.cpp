#include "game/effects/CObjectPool.h"
#include "ground/data/tables/skills/EffectGroupDataManager.h"
#include "ground/net/wire/MovementPacket.h"
#include "tests/game/effects/EffectWorld.h"

using testing::IsEmpty;
using enum EffectManager::eEffectPoolType;

class EffectPlayerTest : public EffectWorld {
protected:
    static Ref<EffectPlayer> ThreeSeconds(const std::string& settings = "") {
        return EffectPlayer::CreateEffectPlayer(Template(R"({"EffectSettingValues": {)" + settings + R"(}, "children": {
            "High": {}, "Low": {"active": false, "ParticleSystem": {"sprite": "glow", "delay": 1, "duration": 2}}}})"),
                                                nullptr);
    }
};

TEST_F(EffectPlayerTest, PlaysEndInOrderAndCallbacksCanPlayAgain) {
    const auto a = ThreeSeconds(), b = ThreeSeconds(), c = ThreeSeconds();
    EXPECT_FALSE(a->esv->high->ActiveSelf());
    EXPECT_TRUE(a->esv->low->ActiveSelf());
    std::string ends;
    a->AddEndEffectCallback([&] {
        ends += "a";
        a->AddEndEffectCallback([&] { ends += "A"; });
        a->Play();
    });
    b->AddEndEffectCallback([&] { ends += "b"; });
    c->AddEndEffectCallback([&] { ends += "c"; });
    c->destroyOnFinish = true;
    c->PlayEffect(30, 1, 0);
    a->PlayEffect(2, 1, 0);
    b->PlayEffect(2, 1, 0);
    c->PlayEffect(1.5f, 1, 0);
    Pass(1.45);
    EXPECT_EQ(ends, "");
    Pass(0.1);
    EXPECT_EQ(ends, "ab");
    EXPECT_TRUE(a->effectObject->ActiveSelf());
    EXPECT_FALSE(b->effectObject->ActiveSelf());
    Pass(1.6);
    EXPECT_EQ(ends, "abcA");
    EXPECT_FALSE(c);
}

TEST_F(EffectPlayerTest, EndlessPlayReplacesAnotherWithoutBlockingOthers) {
    const auto endless = ThreeSeconds(), other = ThreeSeconds();
    bool ended = false;
    endless->AddEndEffectCallback([&] { ended = true; });
    endless->PlayEffect(6, 1, 0);
    other->PlayEffect(3, 1, 0);
    endless->PlayAsLoop(1, 1, EffectPlayer::Never, 0);
    Pass(1.1);
    EXPECT_TRUE(endless->effectObject->ActiveSelf());
    EXPECT_FALSE(other->playState);
    endless->StopEffect();
    EXPECT_FALSE(endless->effectObject->ActiveSelf() || ended);
}

TEST_F(EffectPlayerTest, ScalesDontAccumulateAndStayWithinBounds) {
    const auto player = ThreeSeconds(R"("ApplyMinMax": true, "ApplyScaleMultipler": true, "m_fScaleMultipler": 2)");
    for (const auto& [asked, size] : {std::pair{5.f, 2.f}, {0.2f, 0.5f}, {0.75f, 1.5f}, {0.f, 1.5f}}) {
        player->PlayEffect(1, asked, 0);
        EXPECT_EQ(player->esv->particles[0]->settings.startSize.range.x, size) << asked;
    }
}

TEST_F(EffectPlayerTest, CallsBeforeTheTemplateLoadsApplyAfterwards) {
    const auto load = [](const char* name) { return Effects().CreateEffect(name, false, false, nullptr); };
    const auto idle = load("poison_loop"), timed = load("poison_loop"), late = load("poison_loop");
    const auto gone = load("poison_loop"), missing = load("no_such_effect");
    Effects().CreateEffect(idle, "FX_Food"); // ignored, as `idle` is already loading an effect
    timed->PlayAsLoop(1, 1, Clock::Time() + 1, 0);
    late->PlayAsLoop(1, 1, Clock::Time() + 0.001f, 0);
    missing->Play();
    DestroyNow(&gone->Object());
    Pass(0.5);
    EXPECT_EQ(idle->esv->playType, EffectPlayer::EffectPlayType::Loop);
    EXPECT_FALSE(idle->effectObject->ActiveSelf());
    EXPECT_FALSE(late->effectObject->ActiveSelf());
    EXPECT_TRUE(timed->effectObject->ActiveSelf());
    Pass(0.6);
    EXPECT_FALSE(timed->effectObject->ActiveSelf());
}

TEST_F(EffectPlayerTest, PoolGrowsInStepsUpToItsLimit) {
    int made = 0;
    const auto create = [&] {
        made++;
        return SceneObject::Create("pooled");
    };
    CObjectPool pool({2, 3, 4}, create), stuck({0, 0, 5}, create);
    EXPECT_TRUE(stuck.canPop() && !stuck.pop());
    EXPECT_EQ(made, 2);
    const Ref<SceneObject> taken[] = {pool.pop(), pool.pop(), pool.pop(), pool.pop()};
    EXPECT_EQ(made, 4);
    EXPECT_FALSE(pool.canPop() || pool.pop());
    pool.push(taken[1]);
    pool.Clear();
    Frame();
    EXPECT_TRUE(taken[0] && !taken[1]);
    EXPECT_FALSE(pool.canPop() || pool.pop());
}

TEST_F(EffectPlayerTest, HitTypeAndWeaponSelectThePool) {
    using Kind = EffectManager::ePlayerAtkPoolType;
    using enum WeaponType;
    for (const auto& [kind, weapon, pool] :
         {std::tuple{2, Gun, 33}, {0, Mace, 16}, {1, OHS, 26}, {1, DualBlade, 23},
          {2, WeaponType{13}, 16}, {3, Bow, 16}})
        EXPECT_EQ(static_cast<int>(EffectManager::GetPlayerAtkPoolType(Kind{kind}, weapon)), pool);
    for (const auto& [attribute, pool] : {std::pair{3, 9}, {4, 8}, {6, 5}})
        EXPECT_EQ(static_cast<int>(EffectManager::GetMonsterAtkPoolType(AttributeType{attribute})), pool);
    for (int type = 0; type < 34; type++) EXPECT_TRUE(Effects().PopEffectPool(EffectManager::eEffectPoolType{type}));
}

TEST_F(EffectPlayerTest, HitEffectFollowsItsVictimAndReturnsToThePool) {
    const auto victim = SceneObject::Create("victim");
    Clock::SetScale(0);
    Effects().PopEffectPool(PLAYER_ATK_SKILL01, {1, 0, -5}, {}, 1, victim);
    victim->SetPosition({3, 2, 9});
    Pass(0.1);
    EXPECT_EQ(Showing(Effects().playerAtkRoot).at(0)->Position(), (Vector3{4, 2, -5}));
    DestroyNow(victim);
    Pass(0.5);
    EXPECT_THAT(Showing(Effects().playerAtkRoot), IsEmpty());
}

TEST_F(EffectPlayerTest, ThousandHitsCreateNoObjectsAfterWarmUp) {
    const auto fight = [&](int hits) {
        for (int i = 0; i < hits; i++) {
            Effects().PopEffectPool(PLAYER_ATK_CRITICAL05, {}, {}, 1);
            Effects().CreateDmgTxt(eDmgTxt_DmgType::CRIT, Faction::Player, Faction::Monster, nullptr, {}, i, 1);
            Frame(0.05);
        }
        return Effects().Object().Tree(true);
    };
    const auto warm = fight(100);
    EXPECT_EQ(fight(1000), warm);
}

TEST_F(EffectPlayerTest, DownloadReplacesThePoolsAndTheTitleClearsThem) {
    const auto count = [&] {
        Frame();
        return Effects().Object().Tree(true).size();
    };
    const size_t fresh = count();
    Effects().CreateDmgTxt(eDmgTxt_DmgType::ATK, Faction::Player, Faction::Monster, nullptr, {}, 1, 1);
    Effects().Init();
    EXPECT_EQ(count(), fresh);

    const auto window = SceneObject::Create("window");
    const auto own = Effects().CreateUIEffect("UI_FX_SKill_Icon", window, false);
    const auto pooled = Effects().CreateUIEffect("UI_FX_ItemSlot_Red", window, true);
    const auto inWorld = Effects().CreateWorldEffect(EffectType::EffectType_Fever);
    Effects().PopEffectPool(BOSS_DEAD, {}, {}, 1);
    Effects().OnGameStart();
    Pass(0.1);
    EXPECT_FALSE(own || inWorld || Effects().PopEffectPool(ITEM_DROP));
    EXPECT_TRUE(pooled);
    EXPECT_EQ(Effects().monsterEtcRoot->ChildCount(), 0);
}

TEST_F(EffectPlayerTest, EffectRowsRotateAndMirrorByType) {
    using enum HORIZONTALINPUT;
    const struct {
        int create, position, rotate;
        HORIZONTALINPUT facing;
        float x, yaw;
    } cases[] = {{0, 2, 1, LEFT, 19, 180}, {0, 2, 1, RIGHT, 21, 0}, {0, 1, 0, LEFT, 31, 0},
                 {0, 0, 1, NONE, 9, 180},  {1, 4, 1, LEFT, -1, 0}};
    for (const auto& [create, position, rotate, facing, x, yaw] : cases) {
        Vector3 place, angles;
        EffectGroupDataManager::GetTransformData({1, create, position, rotate, 0, "", 1, 2, 0, 100}, {10}, {20}, {30},
                                                 facing, place, angles, true);
        EXPECT_EQ(place, (Vector3{x, 2, 0}));
        EXPECT_EQ(angles.y, yaw) << x;
    }
}
