#include "engine/device/ProtectedStorage.h"

#include "engine/Crypto.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"

#include <map>

namespace {

std::string File() { return AppFolders::Persistent() + "/secrets"; }

Bytes Key() {
    const std::string path = File() + ".key";
    std::string key = ReadFile(path);
    if (key.size() != 32) {
        key = TextFrom(Crypto::RandomBytes(32));
        WriteFile(path, key); // readable by its owner only
    }
    return {key.begin(), key.end()};
}

std::map<std::string, std::string> Read() {
    std::map<std::string, std::string> values;
    const std::string sealed = ReadFile(File());
    if (!sealed.empty()) try {
            for (const auto& [key, value] : Json::Parse(TextFrom(Crypto::Unseal(Key(), BytesOf(sealed)))).Members())
                values[key] = value.AsText();
        } catch (...) {
            PlatformLog::CurrentException("protected storage");
        }
    return values;
}

void Write(const std::map<std::string, std::string>& values) {
    Json::Map members;
    for (const auto& [key, value] : values) members.push_back({key, value});
    WriteFile(File(), TextFrom(Crypto::Seal(Key(), BytesOf(Json(std::move(members)).Dump()))));
}

} // namespace

std::string ProtectedStorage::GetText(const std::string& key) { return Read()[key]; }

void ProtectedStorage::SetText(const std::string& key, const std::string& value) {
    auto values = Read();
    values[key] = value;
    Write(values);
}

void ProtectedStorage::Remove(const std::string& key) {
    auto values = Read();
    if (values.erase(key)) Write(values);
}
