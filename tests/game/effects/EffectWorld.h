#pragma once
#include "engine/Json.h"
#include "engine/Template.h"
#include "engine/particles/ParticleSystem.h"
#include "game/effects/EffectManager.h"
#include "game/effects/EffectPlayer.h"
#include "tests/support/ground/SampleWorld.h"

/// Builds the effect pools, but no field.
class EffectWorld : public SampleWorld {
protected:
    EffectWorld() {
        Effects().Init();
        Frame();
    }

    static EffectManager& Effects() { return *EffectManager::Instance(); }
    static Ref<SceneObject> Template(const std::string& json) { return BuildTemplate(Json::Parse(json), "test"); }
    static Ref<SceneObject> Make(const std::string& json) { return Instantiate(Template(json)); }
    void Pass(double seconds) {
        for (long i = std::lround(seconds * 100); i > 0; i--) Frame(0.01);
    }
    static std::vector<Ref<SceneObject>> Showing(Ref<SceneObject> root) {
        std::vector<Ref<SceneObject>> active;
        for (int i = 0; i < root->ChildCount(); i++)
            if (root->Child(i)->ActiveSelf()) active.push_back(root->Child(i));
        return active;
    }
};
