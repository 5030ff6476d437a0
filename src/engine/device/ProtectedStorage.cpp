#include "engine/device/ProtectedStorage.h"

#include "engine/Crypto.h"
#include "engine/Engine.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"

#include <functional>
#include <map>
#include <optional>

namespace {

std::string SecretsFile() { return AppFolders::Persistent() + "/secrets"; }

using Secrets = std::map<std::string, std::string>;

/// What the files should contain. Writing fails on a full disk, and the files may be deleted while the game runs.
struct Kept {
    Secrets values;
    bool isWritten = true;
};
PerRun<std::optional<Kept>> kept;

Bytes Key() {
    const std::string key = ReadFile(SecretsFile() + ".key");
    return {key.begin(), key.end()};
}
bool HasFiles() { return Key().size() == 32 && !ReadFile(SecretsFile()).empty(); }

Secrets Read() {
    Secrets values;
    if (HasFiles()) try {
            const Bytes plain = Crypto::Unseal(Key(), BytesOf(ReadFile(SecretsFile())));
            for (const auto& [key, value] : Json::Parse(TextFrom(plain)).Members()) values[key] = value.AsText();
        } catch (...) {
            PlatformLog::CurrentException("protected storage");
        }
    return values;
}

bool Write(const Secrets& values) {
    if (Key().size() != 32 && !WriteFile(SecretsFile() + ".key", TextFrom(Crypto::RandomBytes(32))))
        return false; // the key couldn't be saved
    Json::Map members;
    for (const auto& [key, value] : values) members.push_back({key, value});
    return WriteFile(SecretsFile(), TextFrom(Crypto::Seal(Key(), BytesOf(Json(std::move(members)).Dump()))));
}

Secrets& Current() {
    if (!*kept) {
        kept->emplace();
        Engine::OnSuspend().Add(nullptr, [] { ProtectedStorage::Save(); });
    }
    ProtectedStorage::Save();
    if ((*kept)->isWritten) (*kept)->values = Read();
    return (*kept)->values;
}

void Change(const std::function<void(Secrets&)>& change) {
    change(Current());
    (*kept)->isWritten = Write((*kept)->values);
}

} // namespace

void ProtectedStorage::Save() {
    if (!*kept) return;
    Kept& now = **kept;
    if (!now.isWritten || (!now.values.empty() && !HasFiles())) now.isWritten = Write(now.values);
}

std::string ProtectedStorage::GetText(const std::string& key) {
    const Secrets& values = Current();
    const auto found = values.find(key);
    return found == values.end() ? "" : found->second;
}

void ProtectedStorage::SetText(const std::string& key, const std::string& value) {
    Change([&](Secrets& values) { values[key] = value; });
}

void ProtectedStorage::Remove(const std::string& key) {
    if (Current().contains(key)) Change([&](Secrets& values) { values.erase(key); });
}
