#pragma once
#include <string>

namespace SerializationConstants {

/// The key that encrypts the database files and the downloads for them. The server sends it in each run; it is never
/// logged or saved.
std::string AES_IV();
void SetAES_IV(std::string hexkey);

/// Deletes the folder of cached tables.
void RemoveAllCache();

} // namespace SerializationConstants
