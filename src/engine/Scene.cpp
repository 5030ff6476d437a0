#include "engine/Scene.h"

#include "engine/Clock.h"
#include "engine/Log.h"

#include <algorithm>
#include <unordered_map>

/// The components that get one of the main loop's callbacks, such as OnFrame. A removed component leaves a gap until no
/// loop over the list is running, so that each component is called exactly once.
struct Hooks {
    std::vector<Component*> list;
    int holes = 0, walks = 0;

    static constexpr int Count = 6;
    static Hooks all[Count];

    static void StartNewOnes();
    static void Add(Component* component) {
        for (int i = 0; i < Count; i++)
            if (component->type->moments >> i & 1) {
                // It can take days until OnPause or OnQuit is called, so the gaps in their lists are also closed here.
                if (all[i].holes > std::ssize(all[i].list) / 2) all[i].CloseGaps(i);
                component->hookPlace[i] = static_cast<int>(all[i].list.size());
                all[i].list.push_back(component);
            }
    }
    static void Remove(Component* component) {
        for (int i = 0; i < Count; i++)
            if (int& place = component->hookPlace[i]; place >= 0) {
                all[i].list[static_cast<size_t>(place)] = nullptr;
                all[i].holes++;
                place = -1;
            }
    }

    void CloseGaps(int moment) {
        if (walks || !holes) return;
        size_t next = 0;
        for (Component* component : list)
            if (component) {
                component->hookPlace[moment] = static_cast<int>(next);
                list[next++] = component;
            }
        list.resize(next);
        holes = 0;
    }

    template <class Call>
    void Walk(int moment, Call call) {
        walks++;
        const size_t end = list.size(); // components added during the loop wait for the next call
        for (size_t i = 0; i < end; i++) {
            try {
                for (; i < end; i++)
                    if (Component* component = list[i]) call(component);
            } catch (...) {
                PlatformLog::CurrentException(list[i] ? list[i]->Type().name : "component");
            }
        }
        walks--;
        CloseGaps(moment);
    }
};
Hooks Hooks::all[Count];

namespace {

struct Running {
    Routine routine;
    Ref<Component> owner;
    std::shared_ptr<bool> ended;
    RoutineWait::Until until;
    double due;

    /// Stores what the routine is waiting for after its last step; false if it ends here.
    bool Wait() {
        using enum RoutineWait::Until;
        const RoutineWait& wait = routine.Current();
        until = wait.until;
        if (until == Seconds) due = Clock::Time() + wait.seconds;
        if (until == RealSeconds) due = Clock::RealTime() + wait.seconds;
        return until != Never;
    }
    bool IsDue(RoutineWait::Until moment) const {
        using enum RoutineWait::Until;
        if (moment != NextFrame) return until == moment;
        if (until == Seconds) return Clock::Time() >= due;
        return until == RealSeconds ? Clock::Reached(due) : until == NextFrame || until == Done;
    }
};

struct Doomed {
    Ref<SceneObject> object;
    Ref<Component> component;
    double due;
};

std::vector<SceneObject*> roots, templates;
std::vector<Ref<Component>> unstarted;
std::vector<Running> routines;
std::vector<Doomed> doomed;
std::vector<SceneObject*> graveyard; // destroyed objects, freed at the end of the frame
std::vector<Component*> componentGraveyard;

void CallOne(Component* component, void (Component::*moment)()) {
    try {
        (component->*moment)();
    } catch (...) {
        PlatformLog::CurrentException(component->Type().name);
    }
}

std::unordered_map<std::string_view, const ComponentType*>& TypesByName() {
    static std::unordered_map<std::string_view, const ComponentType*> types;
    return types;
}

} // namespace

const ComponentType* ComponentType::ByName(std::string_view name) {
    const auto found = TypesByName().find(name);
    return found == TypesByName().end() ? nullptr : found->second;
}
void ComponentType::Register(const char* name, const ComponentType& type) { TypesByName()[name] = &type; }

// Components.

void Hooks::StartNewOnes() {
    for (size_t i = 0; i < unstarted.size(); i++) { // OnStart may add components
        Component* component = unstarted[i].Get();
        if (!component) continue;
        if (component->live) CallOne(component, &Component::OnStart);
        else component->started = false; // OnStart is called once the component is enabled again
    }
    unstarted.clear();
}

void Component::SetEnabled(bool on) {
    enabled = on;
    const bool next = enabled && object && object->active && woke && !dying;
    if (next == live) return;
    live = next;
    if (live) {
        Hooks::Add(this);
        if (!started) {
            unstarted.push_back(this);
            started = true;
        }
        CallOne(this, &Component::OnEnable);
    } else {
        Hooks::Remove(this);
        CallOne(this, &Component::OnDisable);
    }
}

Component* SceneObject::Add(const ComponentType& type) {
    if (dying) {
        PlatformLog::Error("can't add " + type.name + " to " + name + ", which is being destroyed");
        return nullptr;
    }
    Component* component = type.create();
    component->object = this;
    component->type = &type;
    components.push_back(component);
    if (active) {
        component->woke = true;
        CallOne(component, &Component::OnWake);
        component->SetEnabled(component->enabled);
    }
    return component;
}

void SceneObject::MarkActive(bool on, std::vector<Ref<Component>>& concerned) {
    active = on;
    concerned.insert(concerned.end(), components.begin(), components.end());
    for (SceneObject* child : children)
        if (child->active != on && (!on || child->activeSelf)) child->MarkActive(on, concerned);
}

// Sets all flags first, so that each component sees its whole tree changed. A component may change anything when
// called.
void SceneObject::Activate(bool on) {
    if (active == on) return;
    std::vector<Ref<Component>> concerned;
    MarkActive(on, concerned);
    for (const Ref<Component>& each : concerned) {
        Component* component = each.Get();
        if (!component || component->dying) continue;
        if (!component->object->active) component->StopAllRoutines();
        else if (!std::exchange(component->woke, true)) CallOne(component, &Component::OnWake);
        component->SetEnabled(component->enabled);
    }
}

void SceneObject::Refresh() { Activate(inScene && activeSelf && !dying && (!parent || parent->active)); }

void SceneObject::SetActive(bool on) {
    activeSelf = on;
    Refresh();
}

Ref<SceneObject> SceneObject::Create(std::string name, Ref<SceneObject> parent) {
    SceneObject* above = parent.Get();
    if (above && !above->inScene) return Scene::CreateTemplate(std::move(name), above);
    auto* object = new SceneObject(std::move(name));
    object->inScene = true;
    object->parent = above;
    (above ? above->children : roots).push_back(object);
    object->Refresh();
    return object;
}

// Routines.

Yield Component::StartRoutine(Routine routine) {
    if (!routine || !object || !object->active) return {};
    const auto ended = std::make_shared<bool>(false);
    Running running{std::move(routine), this, ended};
    bool more = false;
    try {
        more = running.routine.Step() && running.Wait();
    } catch (...) {
        PlatformLog::CurrentException("routine");
    }
    if (more && running.owner && object->active) {
        mayHaveRoutines = true;
        routines.push_back(std::move(running));
    } else {
        *ended = true;
    }
    return {RoutineWait::Until::Done, 0, [ended] { return *ended; }};
}

static void End(Running& running) {
    *running.ended = true;
    running.routine = nullptr;
}

void Component::StopRoutine(const Routine& routine) {
    for (Running& running : routines)
        if (running.routine && running.routine == routine && running.owner == this) End(running);
}

void Component::StopAllRoutines() {
    if (!std::exchange(mayHaveRoutines, false)) return;
    for (Running& running : routines)
        if (running.routine && running.owner == this) End(running);
}

size_t Scene::RoutineCount() { return routines.size(); }

void Scene::StepRoutines(RoutineWait::Until moment) {
    using enum RoutineWait::Until;
    const size_t end = routines.size();
    bool ended = false;
    for (size_t i = 0; i < end; i++) {
        Running& running = routines[i];
        if (running.routine && (!running.owner || running.routine.Finished())) End(running);
        if (!running.routine) {
            ended = true;
            continue;
        }
        if (!running.IsDue(moment)) continue;
        const Routine routine = running.routine;
        bool more = false;
        try {
            if (running.until == Done && !routine.Current().done()) continue;
            more = routine.Step();
        } catch (...) {
            PlatformLog::CurrentException("routine");
        }
        Running& after = routines[i]; // a new reference, as the step may have started routines
        if (after.routine && !(more && after.Wait())) End(after);
        ended |= !after.routine;
    }
    if (ended) std::erase_if(routines, [](const Running& running) { return !running.routine; });
}

// Destruction.

void Destroy(Ref<SceneObject> object, float afterSeconds) {
    if (object) doomed.push_back({object, nullptr, Clock::Time() + afterSeconds});
}
void Destroy(Ref<Component> component, float afterSeconds) {
    if (component) doomed.push_back({nullptr, component, Clock::Time() + afterSeconds});
}
void DestroyNow(Ref<Component> component) {
    if (component) Scene::Kill(*component);
}
void DestroyNow(Ref<SceneObject> object) {
    if (object) Scene::Kill(*object);
}

void Scene::Kill(Component& component) {
    if (component.dying) return;
    component.StopAllRoutines();
    component.dying = true;
    component.SetEnabled(component.enabled);
    if (component.woke) CallOne(&component, &Component::OnDestroy);
    if (component.object->dying) return; // the component is freed together with its object
    std::erase(component.object->components, &component);
    component.EndLife();
    componentGraveyard.push_back(&component);
}

// OnDisable and OnDestroy may destroy anything, even this object and its parents, but each object is freed only once.
void Scene::Kill(SceneObject& object) {
    if (object.dying) return;
    const Ref<SceneObject> there = &object;
    object.Activate(false);
    // Objects added by an OnDestroy are found in the next round.
    std::vector<SceneObject*> tree;
    for (bool more = true; more && there;) {
        more = false;
        tree = object.Tree(true);
        for (SceneObject* each : tree) {
            // a handler has moved this object out of the destroyed one: keep it
            if (!each->dying && !each->IsBelow(object)) continue;
            more |= !std::exchange(each->dying, true);
            for (size_t i = 0; i < each->components.size(); i++) Kill(*each->components[i]);
        }
    }
    if (!there) return;
    std::erase(Row(object), &object);
    for (SceneObject* each : tree) {
        for (Component* component : each->components) component->EndLife();
        each->EndLife();
        each->children.clear();
        graveyard.push_back(each);
    }
}

void Scene::EndFrame() {
    const double now = Clock::Time();
    for (size_t i = 0; i < doomed.size(); i++) {
        if (doomed[i].due > now) continue;
        const Doomed each = doomed[i];
        doomed[i] = {nullptr, nullptr, 0};
        DestroyNow(each.object);
        DestroyNow(each.component);
    }
    std::erase_if(doomed, [](const Doomed& each) { return !each.object && !each.component; });
    while (!graveyard.empty() || !componentGraveyard.empty()) {
        const auto objects = std::exchange(graveyard, {});
        const auto components = std::exchange(componentGraveyard, {});
        for (SceneObject* each : objects) delete each;
        for (Component* each : components) delete each;
    }
}

// The whole scene

const std::vector<SceneObject*>& Scene::Roots() { return roots; }

std::vector<SceneObject*>& Scene::Row(const SceneObject& object) {
    return object.parent ? object.parent->children : object.inScene ? roots : templates;
}

std::vector<SceneObject*> Scene::All(bool includeInactive) {
    std::vector<SceneObject*> all;
    for (SceneObject* root : roots)
        if (includeInactive || root->active) {
            const auto tree = root->Tree(includeInactive);
            all.insert(all.end(), tree.begin(), tree.end());
        }
    return all;
}

Ref<SceneObject> Scene::Find(std::string_view path) {
    const size_t end = path.find('/');
    if (end == path.npos) {
        for (SceneObject* each : All(false))
            if (each->name == path) return each;
        return nullptr;
    }
    for (SceneObject* root : roots)
        if (root->name == path.substr(0, end))
            if (auto found = root->Find(path.substr(end + 1))) return found;
    return nullptr;
}

void Scene::Clear() {
    for (SceneObject* root : std::vector(roots))
        if (std::find(roots.begin(), roots.end(), root) != roots.end() && !root->keep) Kill(*root);
}

SceneObject* Scene::CreateTemplate(std::string name, SceneObject* parent) {
    auto* object = new SceneObject(std::move(name));
    object->parent = parent;
    Row(*object).push_back(object);
    return object;
}

void Scene::Enter(SceneObject& root, Ref<SceneObject> parent, bool keepWorldPlacement) {
    const Ref<SceneObject> self = &root;
    std::erase(templates, &root);
    for (SceneObject* each : root.Tree(true)) each->inScene = !parent || parent->inScene;
    Row(root).push_back(&root);
    root.SetParent(parent, keepWorldPlacement);
    if (self) root.Refresh();
}

void Scene::Call(Moment moment, bool paused) {
    if (moment <= Moment::LateFrame && !unstarted.empty()) Hooks::StartNewOnes();
    const int i = static_cast<int>(moment);
    Hooks& hooks = Hooks::all[i];
    switch (moment) {
    case Moment::FixedStep: return hooks.Walk(i, [](Component* each) { each->OnFixedStep(); });
    case Moment::Frame: return hooks.Walk(i, [](Component* each) { each->OnFrame(); });
    case Moment::AfterFrame: return hooks.Walk(i, [](Component* each) { each->OnAfterFrame(); });
    case Moment::LateFrame: return hooks.Walk(i, [](Component* each) { each->OnLateFrame(); });
    case Moment::Pause: return hooks.Walk(i, [paused](Component* each) { each->OnPause(paused); });
    case Moment::Quit: return hooks.Walk(i, [](Component* each) { each->OnQuit(); });
    }
}

void Scene::EndRun() {
    Call(Moment::Quit);
    // Objects created meanwhile are destroyed in the next round. Memory is only freed at the end of the frame.
    for (int round = 0; !roots.empty() && round < 100; round++) {
        const std::vector all(roots.rbegin(), roots.rend());
        for (SceneObject* root : all) Kill(*root);
    }
    while (!templates.empty()) Kill(*templates.back());
    EndFrame();
    routines.clear();
    doomed.clear();
    unstarted.clear();
}
