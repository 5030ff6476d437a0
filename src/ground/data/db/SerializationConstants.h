#pragma once
#include <string>

namespace SerializationConstants {

/// The key of the database files in this run. It encrypts them and the downloads for them. The server sends a new one
/// for each run; it is never logged or saved.
std::string AES_IV();
void SetAES_IV(std::string hexkey);

/// Deletes the folder of cached tables.
void RemoveAllCache();

} // namespace SerializationConstants
