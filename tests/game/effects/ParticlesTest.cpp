#include "game/character/effects/ParticleSystemData.h"
#include "game/effects/ParticleHandle.h"
#include "tests/game/effects/EffectWorld.h"

class ParticlesTest : public EffectWorld {
protected:
    static Ref<ParticleSystem> System(const std::string& fields) {
        return Make(R"({"ParticleSystem": {"sprite": "glow", )" + fields + "}}")->Get<ParticleSystem>();
    }
    /// The bounds of the first particle, in world coordinates.
    static Bounds First(const ParticleSystem& system) {
        const auto corner = [&](int i) { return system.Object().Matrix().Point(system.mesh->Vertices()[i]); };
        return Bounds::Between(corner(0), corner(2));
    }
};

TEST_F(ParticlesTest, EmissionDependsOnTimeNotOnTheFrameRate) {
    const struct {
        const char* fields;
        int afterTwoSeconds;
    } cases[] = {
        {R"("rate": 10.1, "duration": 1)", 10},
        {R"("rate": 10.1, "duration": 0.3, "looping": true)", 20},
        {R"("rate": 10.1, "duration": 5, "delay": 1.5)", 5},
        {R"("bursts": [3, {"range": [4, 4], "time": 0.6}], "duration": 1)", 7},
        {R"("bursts": [3], "duration": 0.7, "looping": true)", 9},
        {R"("bursts": [50], "maxParticles": 20)", 20},
    };
    for (const auto& [fields, count] : cases)
        for (const int steps : {8, 120}) {
            const auto system = System(std::string(fields) + R"(, "lifetime": 9)");
            for (int i = 0; i < steps; i++) system->Simulate(2.f / steps);
            EXPECT_EQ(system->Living(), count) << fields << " in " << steps;
        }
}

TEST_F(ParticlesTest, FacesTheScreenAndScalesByItsMode) {
    const struct {
        const char* scaling;
        float yaw, x, halfWidth;
    } cases[] = {{"Shape", 0, 5, 0.5}, {"Hierarchy", 0, 9, 1.5}, {"Local", 0, 3, 0.5},
                 {"Shape", 180, -5, -0.5}, {"Shape", 70, 5, 0.5}};
    for (const auto& [scaling, yaw, x, halfWidth] : cases) {
        const auto parent = SceneObject::Create("parent");
        parent->SetLocalScale({3, 3, 3});
        parent->SetLocalRotation(Quaternion::Euler(0, yaw, 0));
        const auto system = System(R"("bursts": [1], "direction": 0, "radius": 1, "speed": 2, "lifetime": 9,
                                      "sortingFudge": -2, "scaling": ")" + std::string(scaling) + '"');
        system->Object().SetParent(parent, false);
        system->Simulate(0.01f);
        system->Simulate(1);
        EXPECT_NEAR(First(*system).center.x, x, 1e-3) << scaling << yaw;
        EXPECT_NEAR(First(*system).extents.x, halfWidth, 1e-3) << scaling << yaw;
        EXPECT_NEAR(system->Bounds().center.z, -2, 1e-3);
    }
}

TEST_F(ParticlesTest, TrailStaysBehindAndARestartClearsOldParticles) {
    const auto system = System(R"("rateOverDistance": 2, "worldSpace": true, "looping": true, "lifetime": 1)");
    Pass(0.1);
    for (const float x : {1.f, 5.f}) {
        system->Object().SetPosition({x, 0, 0});
        Pass(0.1);
    }
    EXPECT_EQ(system->Living(), 10);
    EXPECT_NEAR(First(*system).center.x, 1, 1e-4);

    system->Object().SetActive(false);
    system->Object().SetPosition({50, 0, 0});
    system->Object().SetActive(true);
    Pass(0.1);
    EXPECT_TRUE(system->mesh->Triangles().empty());
}

TEST_F(ParticlesTest, WeightsCountFromTheAuthoredValues) {
    const auto system = System(R"("size": {"range": [4, 4], "curve": {"keys": [{"value": 0.5}]}}, "speed": [1, 3],
                                  "rate": 10, "rateOverDistance": 6, "box": [2, 2], "bursts": [[1, 9]])");
    const auto figure = SceneObject::Create("figure");
    system->Object().SetParent(figure);
    figure->SetActive(false); // the handle must also work on an inactive object
    ParticleHandle handle = ParticleHandle::AllBelow(figure).at(0);
    handle.SetSize(0.5f);
    handle.SetSize(2);
    handle.SetEmissionRate(3);
    handle.SetEmissionRate(0.5f);
    Multiply_EmissionBurst(*system, 0.5f);
    const auto& now = system->settings;
    EXPECT_EQ(now.startSize.Evaluate(0, 0), 4);
    EXPECT_EQ(now.startSpeed.range, (Vector2{2, 6}));
    EXPECT_EQ(now.rateOverDistance.range.x, 3);
    EXPECT_EQ(now.rateOverTime.range.x, 5);
    EXPECT_EQ(now.box.x, 2) << "the shape is resized only if the system uses local scaling";
    EXPECT_EQ(now.bursts[0].range, (Vector2{1, 4}));
}

TEST_F(ParticlesTest, LoadedEffectAppliesItsStateUnlessItsRootIsGone) {
    ParticleSystemData on, off, orphan;
    auto gone = std::make_unique<ParticleSystemData>();
    const auto root = SceneObject::Create("root");
    for (ParticleSystemData* each : {&on, &off, &orphan, gone.get()}) {
        each->root = each == &orphan ? SceneObject::Create("short-lived") : root;
        Effects().CreateEffect(each, EffectType::EffectType_Walk);
    }
    on.SetPosition({2, 0, 0});
    off.Deactivate();
    DestroyNow(orphan.root);
    gone.reset();
    Pass(1);
    EXPECT_EQ(root->ChildCount(), 2);
    EXPECT_FALSE(orphan.obj);
    EXPECT_EQ(off.obj->Get<ParticleSystem>()->Living(), 0);
    EXPECT_EQ(on.obj->Position().x, 2);
    on.Deactivate();
    Frame(0.01);
    EXPECT_GT(on.obj->Get<ParticleSystem>()->Living(), 0);
    Pass(1);
    EXPECT_EQ(on.obj->Get<ParticleSystem>()->Living(), 0);
}
