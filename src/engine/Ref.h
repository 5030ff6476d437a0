#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <typeinfo>

/// The base class of objects that may be destroyed while other code still refers to them: scene objects, components and
/// others. Refer to them with a Ref<T>, and never store a T*.
class Mortal {
public:
    Mortal(const Mortal&) : Mortal() {}
    Mortal& operator=(const Mortal&) { return *this; }

    /// Unique for the whole run, never 0 and never reused.
    int InstanceId() const { return id; }

protected:
    Mortal();
    ~Mortal() { EndLife(); }

    /// Makes every Ref to this object null.
    void EndLife();

private:
    template <class> friend class Ref;
    friend class Life;
    std::atomic<int>* slot; // holds the id of the object that uses this slot now
    int id;
};

/// Tells whether an object still exists, whatever its type. Callbacks and routines store one for their owner. A Life
/// made from null never ends.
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

/// Thrown when a null Ref is used, for example because its object was destroyed. The nearest routine, timer job, event
/// handler or component call catches and logs it.
struct AbsentError;
[[noreturn]] void ThrowAbsent(const std::type_info& type);

/// A pointer that becomes null as soon as its object is destroyed. Using a null Ref throws AbsentError. T may be
/// incomplete where the Ref is only stored.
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

    /// Two null Refs are equal, whatever they referred to before.
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a.Get(); }

private:
    template <class> friend class Ref;
    template <class U>
    static const Mortal* AsMortal(U* object) {
        if constexpr (std::is_convertible_v<U*, const Mortal*>) return object;
        else return dynamic_cast<const Mortal*>(object); // an interface that a Mortal implements
    }
    T* object = nullptr;
    const std::atomic<int>* slot = nullptr;
    int id = 0;
};

/// A Ref to the same object as another type; null if the object isn't of that type.
template <class T, class U>
Ref<T> As(const Ref<U>& ref) {
    return dynamic_cast<T*>(ref.Get());
}

template <class T>
struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return static_cast<size_t>(ref.InstanceId()); }
};

/// Wraps a callback so that it does nothing once its owner is destroyed. Use this wherever a function is stored.
template <class F>
auto Bound(const Mortal* owner, F function) {
    return [life = Life(owner), function = std::shared_ptr<F>(new F(std::move(function)))](auto&&... args) {
        if (life.Ended()) return;
        const auto running = function; // a copy, as the function may replace this callback
        (*running)(std::forward<decltype(args)>(args)...);
    };
}
