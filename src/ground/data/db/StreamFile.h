#pragma once
#include "ground/data/db/SQLiteDB.h"

/// Lets SQLite read a database from bytes in memory, like a file. Real files work as usual.
namespace StreamFile {

const char* Layer();
/// The file name with which this layer opens the bytes. They must stay valid until it is closed.
std::string Name(const Bytes& bytes);

} // namespace StreamFile
