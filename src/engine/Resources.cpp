/*
 * Turns a path and a ResourceKind into a loaded object: AssetBundle::Locate gives the bundle and
 * the name in it, and the bundle does the loading. The kinds defined below supply the `load`
 * functions that build templates, settings objects, texts and binary data from a file. Results are
 * untyped, and To casts them back, so both must agree on which pointer is stored.
 */
#include "engine/Resources.h"

#include "engine/Fields.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/ReadOnce.h"
#include "engine/Template.h"
#include "engine/bundles/AssetBundle.h"
#include "engine/models/ModelFile.h"

#include <mutex>

static void ReportMissing(std::string_view path, const ResourceKind& kind) {
    if (!path.empty()) PlatformLog::Error("no " + kind.name + " " + std::string(path));
}

Resources::Loaded Resources::Load(std::string_view path, const ResourceKind& kind) {
    const auto [bundle, name] = AssetBundle::Locate(path);
    const Loaded loaded = bundle->Load(name, kind);
    // A null result for a file that exists is a failed load, so it isn't reported as missing.
    if (!loaded && !bundle->Has(name, kind)) ReportMissing(path, kind);
    return loaded;
}

bool Resources::Has(std::string_view path, const ResourceKind& kind) {
    const auto [bundle, name] = AssetBundle::Locate(path);
    return bundle->Has(name, kind);
}

void Resources::LoadLater(std::string_view path, const ResourceKind& kind, const Mortal* owner,
                          std::function<void(const Loaded&)> done) {
    const auto [bundle, name] = AssetBundle::Locate(path);
    // The request is still made for a missing file, as returning here would leave `done` uncalled.
    if (!bundle->Has(name, kind)) ReportMissing(path, kind);
    bundle->LoadAsync(name, kind).Then(owner, [done = std::move(done)](const LoadRequest& request) {
        done(request.First());
    });
}

// Refs don't own their object, so without this entry one made by Create would be freed on return.
// The end of the run resets the list to empty.
void Resources::Keep(Loaded made) {
    static PerRun<std::vector<Loaded>> kept;
    static std::mutex lock; // table loaders create settings objects on their own threads
    std::lock_guard guard(lock);
    kept->push_back(std::move(made));
}

void Resources::ReleaseUnused() { AssetBundle::ReleaseUnused(); }
std::string Resources::PathOf(const void* resource) { return AssetBundle::PathOf(resource); }

// The kinds that this layer itself loads

static SceneObject* BuildModel(const ResourceFile& file, const std::string& where) {
    const auto [bundle, name] = AssetBundle::Locate(file.path);
    // The cast from void is valid only because the lookup uses ModelFile's own Kind.
    if (const auto ready = std::static_pointer_cast<ModelFile>(bundle->Known(name, ModelFile::Kind)))
        return ready->BuildTemplate(where);
    return ModelFile::Of(file).BuildTemplate(where);
}

const ResourceKind Resources::TemplateKind{
    .name = "template",
    .endings = {".json", ".glb"},
    .load = [](const ResourceFile& file) -> Loaded {
        const std::string where = file.path + file.ending;
        SceneObject* top = file.ending == ".glb" ? BuildModel(file, where)
                                                 : BuildTemplate(*ReadOnce::Of<&Json::Parse>(file.bytes), where);
        return {top, [](void*) {}}; // the scene owns the template
    },
    .staysLoaded = true,
    .discard = [](void* top) { DestroyNow(Ref(static_cast<SceneObject*>(top))); }};

ResourceKind Resources::DataAssetKind(const std::type_info& type, std::shared_ptr<DataAsset> (*create)()) {
    const auto load = [create](const ResourceFile& file) -> Loaded {
        // The stored pointer is a DataAsset*, so it must be cast back to that before T*, as the
        // addresses may differ.
        const auto asset = create();
        ReadField(asset.get(), fieldType<DataAsset>, Json::Parse(file.bytes), file.name);
        return asset;
    };
    // Ending the life makes Refs null at once, even while a shared_ptr still holds the memory.
    return {.name = TypeName(type), .endings = {".json"}, .load = load, .staysLoaded = true,
            .discard = [](void* asset) { static_cast<DataAsset*>(asset)->EndLife(); }};
}

// Templates and settings objects use .json too, so the kind that is asked for decides what such a
// file becomes.
const ResourceKind TextResource::Kind{"text", {".txt", ".json", ".csv", ".xml"}, [](const ResourceFile& file) {
    return std::make_shared<TextResource>(TextResource{file.bytes});
}};

const ResourceKind BinaryResource::Kind{"binary", {".bytes"}, [](const ResourceFile& file) {
    return std::make_shared<BinaryResource>(BinaryResource{file.bytes});
}};
