#include "ground/core/Singleton.h"

#include "engine/Engine.h"
#include "engine/Scene.h"

static Component* FindLive(const std::type_info& type) {
    for (SceneObject* object : Scene::All(true))
        for (Component* each : object->Components())
            if (*each->Type().info == type) return each;
    return nullptr;
}

static bool Gone(const ManagerState& state) { return Engine::IsPlaying() && state.applicationIsQuitting; }

Component* FindOrCreateManager(ManagerState& state, const ComponentType& type, const std::type_info* parent) {
    if (Gone(state)) return nullptr;
    if (!state._instance) state._instance = FindLive(*type.info);
    if (!state._instance) {
        auto object = SceneObject::Create(type.name);
        object->KeepAcrossScenes();
        state._instance = object->Add(type);
        if (parent)
            if (Component* above = FindLive(*parent)) object->SetParent(&above->Object());
    }
    return state._instance.Get();
}

Component* FindOrAttachManager(ManagerState& state, const ComponentType& type, const std::type_info& parent) {
    if (Gone(state)) return nullptr;
    if (!state._instance) state._instance = FindLive(*type.info);
    if (!state._instance) {
        Component* above = FindLive(parent);
        auto object = above ? Ref(&above->Object()) : SceneObject::Create("Error_" + type.name);
        state._instance = object->Add(type);
    }
    return state._instance.Get();
}

bool ForgetManager(ManagerState& state, Component* destroyed) {
    if (state._instance && state._instance != destroyed) return false; // only a duplicate: the real one stays
    state._instance = nullptr;
    state.applicationIsQuitting = true;
    return true;
}
