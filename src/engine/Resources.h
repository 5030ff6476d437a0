#pragma once
#include "engine/DataAsset.h"
#include "engine/SceneObject.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

/// A file that a resource is made from. It may have been downloaded: trust nothing in it.
struct ResourceFile {
    std::string folder, name, ending; // "Logo/" or the bundle, "Public/ICON/"; "Company"; ".png"
    std::string path;                 // folder + name: another kind's file of the same name is loaded by it
    std::shared_ptr<const std::string> content;
    const std::string& bytes = *content;
};

/// How one kind of resource comes out of its files. A class that is to be loaded declares
///     static const ResourceKind Kind;
/// and defines it in its .cpp.
struct ResourceKind {
    std::string name;
    std::vector<std::string> endings; // of its files: {".png", ".jpg"}
    /// Makes one from a file. What it throws is logged with the file's name.
    std::function<std::shared_ptr<void>(const ResourceFile& file)> load;
    bool staysLoaded = false;              // ReleaseUnused spares it, as it is held by Refs
    bool loadsOnWorker = false;            // `load` touches nothing but its file
    void (*discard)(void* made) = nullptr; // its bundle goes with all that it gave
};

template <class T>
inline constexpr bool hasResourceKind = requires { T::Kind; };

/// What the app loads by name, in any case and without an ending: a built-in file by its path under `assets`, a file of
/// a loaded bundle (engine/bundles/AssetBundle.h) by the bundle's name and its own.
///     std::shared_ptr<Texture> logo = Resources::Load<Texture>("Logo/Company");
///     Ref<SceneObject> slot = Resources::Load<SceneObject>("Public/UI/TEMPLATE/Slot"); // a template, to Instantiate
/// Templates, components on top of one, and settings objects come as a Ref and live as long as their bundle. All else
/// comes as a std::shared_ptr, and ReleaseUnused drops it once nobody else holds it. A missing one is absent and an
/// error.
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

    /// A settings object that no file holds, with its initial values; it lives for the run.
    template <class T>
    static Ref<T> Create() {
        const auto made = std::make_shared<T>();
        Keep(made);
        return made.get();
    }

    static void ReleaseUnused();
    /// The path that something was loaded from; empty if it wasn't.
    static std::string PathOf(const void* resource);

    // The same without the C++ type.
    using Loaded = std::shared_ptr<void>;
    static Loaded Load(std::string_view path, const ResourceKind& kind);
    static void LoadLater(std::string_view path, const ResourceKind& kind, const Mortal* owner,
                          std::function<void(const Loaded&)> done);
    static void Keep(Loaded made); // until the run ends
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
