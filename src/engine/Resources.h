#pragma once
#include "engine/DataAsset.h"
#include "engine/SceneObject.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

/// A file that a resource is loaded from. It may have been downloaded, so don't trust its content.
struct ResourceFile {
    std::string folder, name, ending; // "Logo/" or a bundle such as "Public/ICON/"; "Company"; ".png"
    std::string path;                 // folder + name; you can load a file of another kind and the same name with it
    std::shared_ptr<const std::string> content;
    const std::string& bytes = *content;
};

/// How one kind of resource is loaded. A class that can be loaded declares
///     static const ResourceKind Kind;
/// and defines it in its .cpp.
struct ResourceKind {
    std::string name;
    std::vector<std::string> endings; // file extensions: {".png", ".jpg"}
    /// Creates a resource from a file. Exceptions are logged with the file's name.
    std::function<std::shared_ptr<void>(const ResourceFile& file)> load;
    // ReleaseUnused doesn't free it: it is only used through Refs, which don't count as users
    bool staysLoaded = false;
    bool loadsOnWorker = false;            // set this only if `load` uses nothing but its file
    void (*discard)(void* made) = nullptr; // called if its bundle is unloaded with `alsoLoaded`
};

template <class T>
inline constexpr bool hasResourceKind = requires { T::Kind; };

/// Loads files by name, ignoring case and without an extension: a built-in file by its path under `assets`, a file of a
/// loaded bundle (engine/bundles/AssetBundle.h) by the bundle's name and its own.
///     std::shared_ptr<Texture> logo = Resources::Load<Texture>("Logo/Company");
///     Ref<SceneObject> slot = Resources::Load<SceneObject>("Public/UI/TEMPLATE/Slot"); // a template, to Instantiate
/// Templates, components of a template's top object, and settings objects are returned as a Ref and live as long as
/// their bundle. Everything else is returned as a std::shared_ptr, and ReleaseUnused frees it once nobody else holds
/// it. If there is no such file, the result is null and an error is logged.
class Resources {
public:
    template <class T>
    using Handle = std::conditional_t<hasResourceKind<T>, std::shared_ptr<T>, Ref<T>>;

    template <class T>
    static Handle<T> Load(std::string_view path) {
        return To<T>(Load(path, KindOf<T>()));
    }
    /// Calls `done` with the result in a later frame, unless the owner is gone by then.
    template <class T>
    static void LoadAsync(std::string_view path, const Mortal* owner, std::function<void(Handle<T>)> done) {
        LoadLater(path, KindOf<T>(), owner, [done = std::move(done)](const auto& loaded) { done(To<T>(loaded)); });
    }

    /// Whether there is such a file.
    static bool Has(std::string_view path, const ResourceKind& kind);

    /// Creates a settings object without a file, with its initial values. It lives until the run ends.
    template <class T>
    static Ref<T> Create() {
        const auto made = std::make_shared<T>();
        Keep(made);
        return made.get();
    }

    static void ReleaseUnused();
    /// The path that a resource was loaded from; empty if it didn't come from a file.
    static std::string PathOf(const void* resource);

    // The functions above without the C++ type.
    using Loaded = std::shared_ptr<void>;
    static Loaded Load(std::string_view path, const ResourceKind& kind);
    static void LoadLater(std::string_view path, const ResourceKind& kind, const Mortal* owner,
                          std::function<void(const Loaded&)> done);
    static void Keep(Loaded made); // keeps a resource loaded until the run ends
    template <class T>
    static const ResourceKind& KindOf() {
        if constexpr (hasResourceKind<T>) return T::Kind;
        else if constexpr (std::is_base_of_v<DataAsset, T>) {
            static const ResourceKind kind = DataAssetKind(typeid(T), [] { return std::shared_ptr<DataAsset>(new T); });
            return kind;
        } else return TemplateKind;
    }
    template <class T>
    static Handle<T> To(const Loaded& loaded) {
        if constexpr (hasResourceKind<T>) return std::static_pointer_cast<T>(loaded);
        else if constexpr (std::is_base_of_v<DataAsset, T>)
            return static_cast<T*>(static_cast<DataAsset*>(loaded.get()));
        else if constexpr (std::is_same_v<T, SceneObject>) return static_cast<SceneObject*>(loaded.get());
        else return loaded ? static_cast<SceneObject*>(loaded.get())->Get<T>() : nullptr;
    }

private:
    static const ResourceKind TemplateKind;
    static ResourceKind DataAssetKind(const std::type_info& type, std::shared_ptr<DataAsset> (*create)());
};

/// The whole text of a file (.txt, .json, .csv, .xml).
struct TextResource {
    std::string text;
    static const ResourceKind Kind;
};

/// A file as it is (.bytes).
struct BinaryResource {
    std::string bytes;
    static const ResourceKind Kind;
};
