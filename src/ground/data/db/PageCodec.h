#pragma once
#include "ground/data/db/SQLiteDB.h"

/// The encryption of database files. Only PageCodec.cpp calls the codec; ResourceToDB.cpp also names a function of it.
namespace PageCodec {

void Key(const SQLiteDB& db, const std::string& key);
/// Attaches a file to the connection as a second database. An empty key means that it isn't encrypted. Creates the file
/// if it is missing.
void Attach(const SQLiteDB& db, const std::string& path, const std::string& name, const std::string& key);
/// Copies the whole main database into an attached, empty one.
void Export(SQLiteDB& db, const std::string& attachedName);

} // namespace PageCodec
