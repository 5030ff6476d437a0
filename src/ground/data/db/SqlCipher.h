#pragma once

// Without this, the library doesn't declare the functions for keys.
#define SQLITE_HAS_CODEC
#include <sqlcipher/sqlite3.h>
