#pragma once
#include <string>

namespace SerializationConstants {

/// The key text of this run's data-base files: it encrypts them and what is downloaded into them. The server sends it
/// anew in each run; it is never logged nor stored.
std::string AES_IV();
void SetAES_IV(std::string hexkey);

/// Deletes the folder of cached tables.
void RemoveAllCache();

} // namespace SerializationConstants
