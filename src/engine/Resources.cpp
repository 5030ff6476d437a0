#include "engine/Resources.h"

#include "engine/Engine.h"
#include "engine/Fields.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/Template.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"

#include <filesystem>
#include <mutex>
#include <unordered_map>

namespace {

std::string LowerCase(std::string_view text) {
    std::string lower(text);
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return lower;
}

struct Held {
    std::string path;
    Resources::Loaded loaded; // nothing for a missing one
    bool livesForTheRun = false;
};

struct Store {
    std::unordered_multimap<std::string, std::string> files; // by path in small letters, without the ending
    std::unordered_map<std::string, Held> held;              // by kind and path
    std::vector<std::string> loading;                        // each asked for by the one before
    std::vector<std::shared_ptr<DataAsset>> made;

    void ListFiles() {
        const std::filesystem::path top = AppFolders::Assets();
        std::error_code error;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(top, error))
            if (entry.is_regular_file(error))
                files.emplace(LowerCase(entry.path().lexically_relative(top).replace_extension().string()),
                              entry.path());
    }

    std::string FileOf(const std::string& path, const ResourceKind& kind) {
        if (files.empty()) ListFiles();
        for (const std::string& ending : kind.endings)
            for (auto [file, end] = files.equal_range(path); file != end; ++file)
                if (LowerCase(file->second).ends_with(ending)) return file->second;
        return {};
    }
};
PerRun<Store> store;
std::recursive_mutex lock; // table loaders read settings on their own threads

Resources::Loaded LoadFile(const std::string& file, const ResourceKind& kind) {
    try {
        return kind.load(file);
    } catch (...) {
        PlatformLog::CurrentException(file);
        return nullptr;
    }
}

} // namespace

Resources::Loaded Resources::Load(std::string_view path, const ResourceKind& kind) {
    if (path.empty()) return nullptr;
    std::lock_guard guard(lock);
    const std::string name = LowerCase(path), key = kind.name + ":" + name;
    if (const auto found = store->held.find(key); found != store->held.end()) return found->second.loaded;
    if (std::find(store->loading.begin(), store->loading.end(), key) != store->loading.end()) {
        PlatformLog::Warning(kind.name + " " + std::string(path) + " leads back to itself");
        return nullptr;
    }
    const std::string file = store->FileOf(name, kind);
    if (file.empty()) PlatformLog::Warning("no " + kind.name + " " + std::string(path));
    store->loading.push_back(key);
    const Loaded loaded = file.empty() ? nullptr : LoadFile(file, kind);
    store->loading.pop_back();
    store->held[key] = {std::string(path), loaded, kind.livesForTheRun || !loaded};
    return loaded;
}

bool Resources::Has(std::string_view path, const ResourceKind& kind) {
    std::lock_guard guard(lock);
    return !store->FileOf(LowerCase(path), kind).empty();
}

void Resources::Keep(std::shared_ptr<DataAsset> made) {
    std::lock_guard guard(lock);
    store->made.push_back(std::move(made));
}

void Resources::LoadLater(std::string_view path, const ResourceKind& kind, const Mortal* owner,
                          std::function<void(const Loaded&)> done) {
    Engine::Post(Bound(owner, [path = std::string(path), &kind, done = std::move(done)] { done(Load(path, kind)); }));
}

void Resources::ReleaseUnused() {
    std::lock_guard guard(lock);
    const auto unused = [](const auto& each) {
        return !each.second.livesForTheRun && each.second.loaded.use_count() == 1;
    };
    while (std::erase_if(store->held, unused)) {} // one may have held another
}

std::string Resources::PathOf(const void* resource) {
    std::lock_guard guard(lock);
    if (resource)
        for (const auto& [key, held] : store->held)
            if (held.loaded.get() == resource) return held.path;
    return {};
}

// The kinds that this layer knows itself.

const ResourceKind Resources::TemplateKind{"template", {".json"}, [](const std::string& file) -> Loaded {
    SceneObject* top = BuildTemplate(Json::Parse(ReadFile(file)), file);
    return {top, [](void*) {}}; // the scene owns it
}, true};

ResourceKind Resources::DataAssetKind(const std::type_info& type, std::shared_ptr<DataAsset> (*create)()) {
    return {TypeName(type), {".json"}, [create](const std::string& file) -> Loaded {
        const auto asset = create();
        ReadField(asset.get(), fieldType<DataAsset>, Json::Parse(ReadFile(file)), std::filesystem::path(file).stem());
        return asset;
    }, true};
}

const ResourceKind TextResource::Kind{"text", {".txt", ".json", ".csv", ".xml"}, [](const std::string& file) {
    return std::make_shared<TextResource>(TextResource{ReadFile(file)});
}};

const ResourceKind BinaryResource::Kind{"binary", {".bytes"}, [](const std::string& file) {
    return std::make_shared<BinaryResource>(BinaryResource{ReadFile(file)});
}};
