#pragma once
#include "ground/data/db/SQLiteDB.h"

/// Lets SQLite read a data base from bytes in memory as if they were a file; real files it uses as always.
namespace StreamFile {

const char* Layer();
/// The file name under which the layer opens the bytes; they must stay until it is closed.
std::string Name(const Bytes& bytes);

} // namespace StreamFile
