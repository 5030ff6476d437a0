/*
 * Passes the key to SQLCipher, before any page is read.
 */
#include "data/db/PageCodec.h"

#define SQLITE_HAS_CODEC
#include <sqlcipher/sqlite3.h>

void PageCodec::Key(sqlite3* connection, const std::string& key) {
    sqlite3_key(connection, key.data(), static_cast<int>(key.size()));
}
