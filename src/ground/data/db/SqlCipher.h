#pragma once

// Without it the library doesn't declare what takes a key.
#define SQLITE_HAS_CODEC
#include <sqlcipher/sqlite3.h>
