#pragma once
#include "engine/Resources.h"

class AssetBundle;

/// Loads resources in the background; the result is available in a later frame. Copies refer to the same request. A
/// default-constructed one has nothing to load and is done.
///     co_yield request;
///     const auto hair = request.Asset<SceneObject>();
class LoadRequest {
public:
    LoadRequest() = default;
    explicit operator bool() const { return state != nullptr; }
    bool IsDone() const;
    bool keepWaiting() const { return !IsDone(); }
    /// Calls the function once loading is done, unless the owner has been destroyed.
    void Then(const Mortal* owner, std::function<void(const LoadRequest&)> done) const;

    /// Null until loading is done, or if the result isn't a T.
    template <class T>
    Resources::Handle<T> Asset() const {
        return Is(Resources::KindOf<T>()) ? Resources::To<T>(First()) : nullptr;
    }
    template <class T>
    std::vector<Resources::Handle<T>> AllAssets() const {
        std::vector<Resources::Handle<T>> all;
        if (Is(Resources::KindOf<T>()))
            for (const Resources::Loaded& each : All())
                if (auto asset = Resources::To<T>(each)) all.push_back(std::move(asset));
        return all;
    }
    Resources::Loaded First() const;

    /// How many requests can be decoded at the same time: one more than the priority's number.
    enum class Priority : int { Low = 0, BelowNormal = 1, Normal = 2, High = 4 };
    static void SetPriority(Priority priority);

private:
    friend class AssetBundle;
    LoadRequest(std::shared_ptr<AssetBundle> bundle, const ResourceKind& kind, std::vector<size_t> places);
    bool Is(const ResourceKind& kind) const;
    std::vector<Resources::Loaded> All() const;
    void Decode() const;
    void Finish() const;

    struct State;
    std::shared_ptr<State> state;
};
using ThreadPriority = LoadRequest::Priority;
