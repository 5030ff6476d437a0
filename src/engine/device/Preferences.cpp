#include "engine/device/Preferences.h"

#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"

#include <map>

namespace Preferences {
namespace {

struct Store {
    std::map<std::string, Json> values;
    bool loaded = false, changed = false;
};
PerRun<Store> store;

std::string PreferencesFile() { return AppFolders::Persistent() + "/preferences.json"; }

std::map<std::string, Json>& Values() {
    if (store->loaded) return store->values;
    store->loaded = true;
    const std::string text = ReadFile(PreferencesFile());
    if (!text.empty()) try {
            for (const auto& [key, value] : Json::Parse(text).Members()) store->values[key] = value;
        } catch (...) {
            PlatformLog::CurrentException("preferences");
        }
    return store->values;
}

const Json& Get(const std::string& key) {
    static const Json none;
    const auto found = Values().find(key);
    return found == Values().end() ? none : found->second;
}

void Set(const std::string& key, Json value) {
    Values()[key] = std::move(value);
    store->changed = true;
}

} // namespace

bool Has(const std::string& key) { return Values().contains(key); }
int GetInt(const std::string& key, int fallback) { return Get(key).AsInt(fallback); }
float GetFloat(const std::string& key, float fallback) { return Get(key).AsFloat(fallback); }
std::string GetText(const std::string& key, const std::string& fallback) { return Get(key).AsText(fallback); }

void SetInt(const std::string& key, int value) { Set(key, value); }
void SetFloat(const std::string& key, float value) { Set(key, value); }
void SetText(const std::string& key, const std::string& value) { Set(key, value); }

void Remove(const std::string& key) { store->changed |= Values().erase(key) > 0; }
void Clear() {
    Values().clear();
    store->changed = true;
}

void Save() {
    if (!store->changed) return;
    Json::Map members;
    for (const auto& [key, value] : store->values) members.push_back({key, value});
    store->changed = !WriteFile(PreferencesFile(), Json(std::move(members)).Dump(true));
}

} // namespace Preferences
