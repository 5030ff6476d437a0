#pragma once
#include <string>

/// Small secrets, such as a saved login. They lie encrypted under a key that only this app can read: on phones in the
/// device's key store, on a desktop in a file of the user's own. Each change is on the disk at once, or, where the disk
/// doesn't take it, as soon as it does.
namespace ProtectedStorage {

std::string GetText(const std::string& key); // empty if there is none, or if it can't be opened any more
void SetText(const std::string& key, const std::string& value);
void Remove(const std::string& key);
void Save(); // what isn't on the disk, or is there no more

} // namespace ProtectedStorage
