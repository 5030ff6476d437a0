#pragma once
#include "engine/bundles/FileSet.h"
#include "engine/bundles/LoadRequest.h"

#include <map>

/// A mounted source of resources, which holds what was loaded from it. Until it is unloaded, Resources finds its files
/// as "<its name>/<their bare name>". A name that it lacks gives nothing, silently; a bad file is an error.
class AssetBundle : public std::enable_shared_from_this<AssetBundle> {
public:
    using Loaded = Resources::Loaded;

    /// Throws a BundleError while one of that name is mounted.
    static std::shared_ptr<AssetBundle> Mount(std::string name, std::shared_ptr<const FileSet> files);
    /// What comes with the app. Its files go by their paths.
    static std::shared_ptr<AssetBundle> BuiltIn();
    /// With `alsoLoaded`, the templates and settings that it gave are absent from now on, and its textures blank.
    void Unload(bool alsoLoaded);

    const std::string name;
    const std::vector<std::string>& AssetPaths() const;
    std::vector<std::string> AssetNames() const;
    bool Lists(std::string_view asset) const; // of whatever kind
    bool Has(std::string_view asset, const ResourceKind& kind) const;
    bool CanRead(std::string_view asset) const;

    Loaded Load(std::string_view asset, const ResourceKind& kind);
    /// Only if it is loaded already.
    Loaded Known(std::string_view asset, const ResourceKind& kind) const;
    LoadRequest LoadAsync(std::string_view asset, const ResourceKind& kind);
    /// All of a kind, or those below a folder.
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
        Loaded loaded; // nothing for a bad file, and while it loads
        bool loading = false;
    };
    std::shared_ptr<const FileSet> files;                         // none once it is unloaded
    std::unordered_map<size_t, std::map<std::string, Held>> held; // by the file's place and the kind's name
    bool discarded = false;
};
