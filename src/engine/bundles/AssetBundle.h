#pragma once
#include "engine/bundles/FileSet.h"
#include "engine/bundles/LoadRequest.h"

#include <map>

/// Files that resources are loaded from; it also holds the loaded resources. Until Unload, Resources finds its files as
/// "<bundle name>/<file name>". A missing file gives null without an error, a damaged file logs an error.
class AssetBundle : public std::enable_shared_from_this<AssetBundle> {
public:
    using Loaded = Resources::Loaded;

    /// Throws a BundleError if a bundle with this name is already mounted.
    static std::shared_ptr<AssetBundle> Mount(std::string name, std::shared_ptr<const FileSet> files);
    /// The files that are installed with the app. They are found by their paths.
    static std::shared_ptr<AssetBundle> BuiltIn();
    /// With `alsoLoaded`, its templates and settings are destroyed and its textures become blank.
    void Unload(bool alsoLoaded);

    const std::string name;
    const std::vector<std::string>& AssetPaths() const;
    std::vector<std::string> AssetNames() const;
    bool Lists(std::string_view asset) const; // whether there is a file with this name, of any kind
    bool Has(std::string_view asset, const ResourceKind& kind) const;
    bool CanRead(std::string_view asset) const;

    Loaded Load(std::string_view asset, const ResourceKind& kind);
    /// Returns a resource only if it is already loaded.
    Loaded Known(std::string_view asset, const ResourceKind& kind) const;
    LoadRequest LoadAsync(std::string_view asset, const ResourceKind& kind);
    /// All resources of a kind, or only those below a folder.
    std::vector<Loaded> LoadAll(const ResourceKind& kind, std::string_view folder = {});
    LoadRequest LoadAllAsync(const ResourceKind& kind);

    // For Resources.
    static std::pair<std::shared_ptr<AssetBundle>, std::string_view> Locate(std::string_view path);
    static void ReleaseUnused();
    static std::string PathOf(const void* resource);

private:
    friend class LoadRequest;
    AssetBundle(std::string name, std::shared_ptr<const FileSet> files);
    std::optional<size_t> PlaceOf(std::string_view asset, const ResourceKind& kind) const;
    std::vector<size_t> PlacesOf(const ResourceKind& kind, std::string_view folder) const;
    std::string PathAt(const FileSet& from, size_t place) const;
    ResourceFile FileAt(const FileSet& from, size_t place) const;
    Loaded LoadAt(size_t place, const ResourceKind& kind);
    bool Holds(size_t place, const ResourceKind& kind) const;
    void Take(size_t place, const ResourceKind& kind, Loaded made);

    struct Held {
        const ResourceKind* kind;
        Loaded loaded; // null if the file is damaged, and while it is being loaded
        bool loading = false;
    };
    std::shared_ptr<const FileSet> files;                         // null after Unload
    std::unordered_map<size_t, std::map<std::string, Held>> held; // by the file's index and the kind's name
    bool discarded = false;
};
