#pragma once
#include <string>

/// Small secrets, such as a saved login. They are encrypted with a key that only this app can read: on phones it is in
/// the device's key store, on a desktop in a file that only the user can read. Changes are written to disk immediately
/// or, if that fails, as soon as it works again.
namespace ProtectedStorage {

std::string GetText(const std::string& key); // empty if there is none or it can't be decrypted
void SetText(const std::string& key, const std::string& value);
void Remove(const std::string& key);
void Save(); // writes values that aren't on the disk yet, or whose file was deleted

} // namespace ProtectedStorage
