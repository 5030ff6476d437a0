#pragma once
#include "ground/data/db/SQLiteDB.h"

/// The encryption of data-base files; the only place that knows which codec does it.
namespace PageCodec {

void Key(const SQLiteDB& db, const std::string& key);
/// Makes a file, keyed or plain with an empty key, a second data base of the connection; it is made when missing.
void Attach(const SQLiteDB& db, const std::string& path, const std::string& name, const std::string& key);
/// Copies the whole main data base into an attached one that is empty.
void Export(SQLiteDB& db, const std::string& attachedName);

} // namespace PageCodec
