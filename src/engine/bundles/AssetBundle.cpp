#include "engine/bundles/AssetBundle.h"

#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/bundles/BundleFile.h"
#include "engine/device/AppFolders.h"

#include <mutex>

namespace {

// By name in lower case; the built-in bundle's name is empty.
PerRun<std::unordered_map<std::string, std::shared_ptr<AssetBundle>>> mounted;
std::recursive_mutex mountLock; // table loaders load settings on their own threads

bool EndsWith(std::string_view path, const std::string& ending) {
    return path.size() >= ending.size() && FileSet::LowerCase(path.substr(path.size() - ending.size())) == ending;
}

} // namespace

AssetBundle::AssetBundle(std::string name, std::shared_ptr<const FileSet> files)
    : name(std::move(name)), files(std::move(files)) {}

std::shared_ptr<AssetBundle> AssetBundle::Mount(std::string name, std::shared_ptr<const FileSet> files) {
    std::lock_guard guard(mountLock);
    auto& bundle = (*mounted)[FileSet::LowerCase(name)];
    if (bundle) throw BundleError(name + ": A file of the same name is already loaded from another AssetBundle.");
    bundle.reset(new AssetBundle(std::move(name), std::move(files)));
    return bundle;
}

std::shared_ptr<AssetBundle> AssetBundle::BuiltIn() {
    std::lock_guard guard(mountLock);
    const auto found = mounted->find("");
    return found != mounted->end() ? found->second
                                   : Mount("", FileSet::OfFolder(AppFolders::Assets(), FileSet::By::Path));
}

void AssetBundle::Unload(bool alsoLoaded) {
    std::lock_guard guard(mountLock);
    const auto self = shared_from_this();
    if (std::exchange(files, nullptr)) mounted->erase(FileSet::LowerCase(name));
    for (auto& [place, kinds] : std::exchange(held, {}))
        for (auto& [kindName, each] : kinds) {
            if (!each.loaded) continue;
            if (alsoLoaded && each.kind->discard) each.kind->discard(each.loaded.get());
            if (!alsoLoaded && each.kind->staysLoaded) Resources::Keep(std::move(each.loaded));
        }
    discarded |= alsoLoaded;
}

// Finding.

std::pair<std::shared_ptr<AssetBundle>, std::string_view> AssetBundle::Locate(std::string_view path) {
    std::lock_guard guard(mountLock);
    const size_t last = path.rfind('/');
    for (size_t end = last; end != path.npos && end > 0; end = path.rfind('/', end - 1))
        if (const auto found = mounted->find(FileSet::LowerCase(path.substr(0, end))); found != mounted->end())
            return {found->second, path.substr(last + 1)};
    return {BuiltIn(), path};
}

const std::vector<std::string>& AssetBundle::AssetPaths() const {
    static const std::vector<std::string> none;
    return files ? files->Paths() : none;
}

std::vector<std::string> AssetBundle::AssetNames() const {
    std::vector<std::string> names;
    for (size_t place = 0; place < AssetPaths().size(); place++) names.emplace_back(files->NameOf(place));
    return names;
}

bool AssetBundle::Lists(std::string_view asset) const { return files && !files->Find(asset).empty(); }
bool AssetBundle::Has(std::string_view asset, const ResourceKind& kind) const { return !!PlaceOf(asset, kind); }

bool AssetBundle::CanRead(std::string_view asset) const try {
    return Lists(asset) && (files->Read(files->Find(asset).front()), true);
} catch (const BundleError&) {
    return false;
}

std::optional<size_t> AssetBundle::PlaceOf(std::string_view asset, const ResourceKind& kind) const {
    if (!files) return {};
    const auto places = files->Find(asset);
    for (const std::string& ending : kind.endings)
        for (const size_t place : places)
            if (EndsWith(files->Paths()[place], ending)) return place;
    return {};
}

std::vector<size_t> AssetBundle::PlacesOf(const ResourceKind& kind, std::string_view folder) const {
    const std::string start = folder.empty() ? "" : FileSet::LowerCase(folder) + "/";
    std::vector<size_t> places;
    for (size_t place = 0; place < AssetPaths().size(); place++)
        if (FileSet::LowerCase(AssetPaths()[place]).starts_with(start) && PlaceOf(files->NameOf(place), kind) == place)
            places.push_back(place);
    return places;
}

std::string AssetBundle::PathAt(const FileSet& from, size_t place) const {
    return (name.empty() ? "" : name + "/") + std::string(from.NameOf(place));
}

// Loading.

ResourceFile AssetBundle::FileAt(const FileSet& from, size_t place) const {
    const std::string path = PathAt(from, place), &whole = from.Paths()[place];
    const size_t start = path.rfind('/') + 1;
    return {path.substr(0, start), path.substr(start), FileSet::LowerCase(whole.substr(whole.rfind('.'))), path,
            from.Read(place)};
}

AssetBundle::Loaded AssetBundle::LoadAt(size_t place, const ResourceKind& kind) {
    std::lock_guard guard(mountLock);
    if (!files) return nullptr;
    const auto [entry, isNew] = held[place].try_emplace(kind.name, Held{&kind, nullptr, true});
    Held& each = entry->second;
    if (!isNew) {
        if (each.loading) PlatformLog::Warning(kind.name + " " + PathAt(*files, place) + " leads back to itself");
        return each.loaded;
    }
    static int depth = 0; // a long chain of references must not overflow the stack
    try {
        if (++depth > 64) throw FormatError("too many files lead to it");
        each.loaded = kind.load(FileAt(*files, place));
        if (!each.loaded) throw FormatError("it is no good " + kind.name);
    } catch (...) {
        PlatformLog::CurrentException((name.empty() ? "" : name + "/") + files->Paths()[place]);
    }
    depth--;
    each.loading = false;
    return each.loaded;
}

bool AssetBundle::Holds(size_t place, const ResourceKind& kind) const {
    std::lock_guard guard(mountLock);
    const auto found = held.find(place);
    return found != held.end() && found->second.contains(kind.name);
}

void AssetBundle::Take(size_t place, const ResourceKind& kind, Loaded made) {
    std::lock_guard guard(mountLock);
    if (files) held[place].try_emplace(kind.name, Held{&kind, std::move(made)});
}

AssetBundle::Loaded AssetBundle::Load(std::string_view asset, const ResourceKind& kind) {
    const auto place = PlaceOf(asset, kind);
    return place ? LoadAt(*place, kind) : nullptr;
}

AssetBundle::Loaded AssetBundle::Known(std::string_view asset, const ResourceKind& kind) const {
    std::lock_guard guard(mountLock);
    const auto place = PlaceOf(asset, kind);
    const auto found = place ? held.find(*place) : held.end();
    const auto each =
        found != held.end() ? found->second.find(kind.name) : std::map<std::string, Held>::const_iterator();
    return found != held.end() && each != found->second.end() ? each->second.loaded : nullptr;
}

LoadRequest AssetBundle::LoadAsync(std::string_view asset, const ResourceKind& kind) {
    const auto place = PlaceOf(asset, kind);
    return {shared_from_this(), kind, place ? std::vector{*place} : std::vector<size_t>()};
}

std::vector<AssetBundle::Loaded> AssetBundle::LoadAll(const ResourceKind& kind, std::string_view folder) {
    std::vector<Loaded> all;
    for (const size_t place : PlacesOf(kind, folder))
        if (Loaded loaded = LoadAt(place, kind)) all.push_back(std::move(loaded));
    return all;
}

LoadRequest AssetBundle::LoadAllAsync(const ResourceKind& kind) {
    return {shared_from_this(), kind, PlacesOf(kind, {})};
}

void AssetBundle::ReleaseUnused() {
    std::lock_guard guard(mountLock);
    const auto unused = [](const auto& each) {
        return !each.second.kind->staysLoaded && each.second.loaded.use_count() == 1;
    };
    for (size_t released = 1; std::exchange(released, 0);) // freeing a resource may leave another one without users
        for (const auto& [name, bundle] : *mounted)
            for (auto& [place, kinds] : bundle->held) released += std::erase_if(kinds, unused);
}

std::string AssetBundle::PathOf(const void* resource) {
    std::lock_guard guard(mountLock);
    if (!resource) return {};
    for (const auto& [name, bundle] : *mounted)
        for (const auto& [place, kinds] : bundle->held)
            for (const auto& [kindName, each] : kinds)
                if (each.loaded.get() == resource) return bundle->PathAt(*bundle->files, place);
    return {};
}
