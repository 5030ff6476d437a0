#pragma once
#include "engine/PerRun.h"
#include "engine/SceneObject.h"

#include <atomic>
#include <mutex>

/// Base classes for singletons. Each derived type has its own instance, which is created on first access.

/// A singleton that is a plain object and lives for the whole run. Thread-safe: several threads may access it first.
template <class T>
class Singleton {
public:
    static T& Instance() {
        if (T* made = held.instance) return *made;
        std::lock_guard guard(held.lock);
        if (!held.instance) held.instance = new T;
        return *held.instance;
    }
    /// Deletes the instance; the next access creates a new one.
    static void Destroy() { held.Reset(); }

private:
    struct Held final : PerSpanBase {
        Held() : PerSpanBase(0) {}
        std::atomic<T*> instance = nullptr;
        std::recursive_mutex lock;
        void Reset() override { delete instance.exchange(nullptr); }
    };
    inline static Held held;
};

/// The static state of one manager type.
struct ManagerState {
    Ref<Component> _instance;
    bool applicationIsQuitting = false;
};

/// Returns the live component of the type, or creates one on its own object, which survives scene loads. Returns null
/// once the manager has been destroyed while the app runs. With a parent type, the new object becomes a child of that
/// manager's object.
Component* FindOrCreateManager(ManagerState& state, const ComponentType& type, const std::type_info* parent);
/// Like the function above, but creates the component on the parent manager's object.
Component* FindOrAttachManager(ManagerState& state, const ComponentType& type, const std::type_info& parent);
bool ForgetManager(ManagerState& state, Component* destroyed);

/// A manager with a scene object of its own: SingletonGameObject<CoroutineManager>. With T2, that object is a child of
/// the parent manager's object. Code that can run while the app shuts down must check whether Instance() is null.
template <class T1, class T2 = void>
class SingletonGameObject : public Component {
public:
    static Ref<T1> Instance() {
        if constexpr (std::is_void_v<T2>) return static_cast<T1*>(FindOrCreateManager(*state, TypeOf<T1>(), nullptr));
        else return static_cast<T1*>(FindOrCreateManager(*state, TypeOf<T1>(), &typeid(T2)));
    }
    void OnDestroy() final {
        if (ForgetManager(*state, this)) OnDestroyCall();
    }

protected:
    /// Releases what the manager holds; called once, when it is destroyed.
    virtual void OnDestroyCall() {}

private:
    inline static PerRun<ManagerState> state;
};

/// A manager on the object of its parent manager T2, such as the table managers. A second instance removes itself.
template <class T1, class T2>
class SingletonMonoBehaviour : public Component {
public:
    static Ref<T1> Instance() { return static_cast<T1*>(FindOrAttachManager(*state, TypeOf<T1>(), typeid(T2))); }
    void OnWake() override { CheckInstance(); }
    void OnDestroy() override { ForgetManager(*state, this); }
    void OnQuit() override { state->_instance = nullptr; }

protected:
    /// Becomes the instance if there is none. If there is another one, destroys this component and returns false.
    bool CheckInstance() {
        if (!state->_instance) state->_instance = this;
        if (state->_instance == this) return true;
        Destroy(Ref<Component>(this));
        return false;
    }

private:
    inline static PerRun<ManagerState> state;
};
