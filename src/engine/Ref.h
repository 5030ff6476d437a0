#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <typeinfo>

/// Anything that can be gone while others still point at it: scene objects, their components, and plain objects
/// that derive from it. Point at one with Ref<T>, never with a stored T*.
class Mortal {
public:
    Mortal(const Mortal&) : Mortal() {}
    Mortal& operator=(const Mortal&) { return *this; }

    /// Unique for the whole run, never 0 and never reused.
    int InstanceId() const { return id; }

protected:
    Mortal();
    ~Mortal() { EndLife(); }

    /// From here on every Ref to this object is absent.
    void EndLife();

private:
    template <class> friend class Ref;
    friend class Life;
    std::atomic<int>* slot; // holds the id of whoever lives here now
    int id;
};

/// Whether something still lives, without its type: what callbacks and routines are tied to. A Life made from nothing
/// never ends.
class Life {
public:
    Life() = default;
    Life(const Mortal* owner) : slot(owner ? owner->slot : nullptr), id(owner ? owner->id : 0) {}
    bool Ended() const { return slot && slot->load(std::memory_order_relaxed) != id; }
    int Id() const { return id; }
    bool operator==(const Life&) const = default;

private:
    template <class> friend class Ref;
    Life(const std::atomic<int>* slot, int id) : slot(slot), id(id) {}
    const std::atomic<int>* slot = nullptr;
    int id = 0;
};

/// Use of something absent. It ends at the nearest routine, timer job, event handler or component call, which logs it.
struct AbsentError;
[[noreturn]] void ThrowAbsent(const std::type_info& type);

/// A pointer that tests as absent as soon as what it points at is destroyed, wherever it is stored.
/// Using an absent one throws AbsentError. T may be incomplete where the Ref is only stored.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object(object) {
        if (object) {
            const Mortal* mortal = AsMortal(object);
            slot = mortal->slot;
            id = mortal->id;
        }
    }
    template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other)
        : object(other.Get()), slot(object ? other.slot : nullptr), id(object ? other.id : 0) {}

    T* Get() const { return slot && slot->load(std::memory_order_relaxed) == id ? object : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* live = Get()) return *live;
        ThrowAbsent(typeid(T));
    }

    /// The id the object has or had; 0 if there never was one.
    int InstanceId() const { return id; }
    ::Life Life() const { return {slot, id}; }

    /// Two absent ones are equal.
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a.Get(); }

private:
    template <class> friend class Ref;
    template <class U>
    static const Mortal* AsMortal(U* object) {
        if constexpr (std::is_convertible_v<U*, const Mortal*>) return object;
        else return dynamic_cast<const Mortal*>(object); // an interface that a mortal implements
    }
    T* object = nullptr;
    const std::atomic<int>* slot = nullptr;
    int id = 0;
};

/// The same object as another type; absent if it is none.
template <class T, class U>
Ref<T> As(const Ref<U>& ref) {
    return dynamic_cast<T*>(ref.Get());
}

template <class T>
struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return static_cast<size_t>(ref.InstanceId()); }
};

/// A callback that does nothing once its owner is gone. Give one wherever a function is kept for later.
template <class F>
auto Bound(const Mortal* owner, F function) {
    return [life = Life(owner), function = std::shared_ptr<F>(new F(std::move(function)))](auto&&... args) {
        if (life.Ended()) return;
        const auto running = function; // it may replace itself
        (*running)(std::forward<decltype(args)>(args)...);
    };
}
