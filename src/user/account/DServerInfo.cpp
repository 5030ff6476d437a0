/*
 * Fills the server's values from arguments or from a record of a reply, and reads and writes the
 * saved values one by one. Filling a DServerInfo saves nothing: callers use the setPrefs functions
 * for that. IsSecret picks the storage for reading and writing alike, so a type that changes sides
 * is no longer found where it was saved.
 */
#include "user/account/DServerInfo.h"

#include "engine/Format.h"
#include "engine/Numbers.h"
#include "engine/device/Preferences.h"
#include "engine/device/ProtectedStorage.h"
#include "ground/net/wire/RecordReader.h"

static bool IsSecret(DServerInfo::E_InfoType type) { return type == DServerInfo::E_InfoType::SESSION_KEY; }

void DServerInfo::SetData(std::string ip, int port, int updateKey, int zoneIndex, bool isTossServer,
                          int userSessionKey) {
    *this = {std::move(ip), port, updateKey, zoneIndex, isTossServer, userSessionKey};
}

void DServerInfo::SetData(const GSObject& entry, bool isTossServer, int userSessionKey) {
    const RecordReader read("server", entry);
    SetData(read.Get<std::string>("1"), read.Get<int>("2"), read.Get<int>("3"), read.Get<int>("4"), isTossServer,
            userSessionKey);
}

std::string DServerInfo::ToString() const {
    // -1 is what Reset sets, so it is shown as it is; any other key is masked.
    return Format("ip = {0}, port = {1}, updateKey = {2}, zoneIndex = {3}, isTossServer = {4}, userSessionKey = {5}",
                  ip, port, updateKey, zoneIndex, isTossServer, userSessionKey == -1 ? "-1" : "****");
}

std::string DServerInfo::getPrefsString(E_InfoType type) {
    return IsSecret(type) ? ProtectedStorage::GetText(TextOf(type)) : Preferences::GetText(TextOf(type));
}

int DServerInfo::getPrefsInt(E_InfoType type) {
    if (!IsSecret(type)) return Preferences::GetInt(TextOf(type), -1);
    // Secret numbers are stored as text. Text that is missing or isn't a number gives -1, as in
    // Preferences, and getPrefsBool then returns false.
    int value;
    return TryParse(getPrefsString(type), value) ? value : -1;
}

void DServerInfo::setPrefsString(E_InfoType type, const std::string& value) {
    if (IsSecret(type)) ProtectedStorage::SetText(TextOf(type), value);
    else Preferences::SetText(TextOf(type), value);
}

void DServerInfo::setPrefsInt(E_InfoType type, int value) {
    if (IsSecret(type)) setPrefsString(type, TextOf(value));
    else Preferences::SetInt(TextOf(type), value);
}
