#pragma once
#include <string>

struct sqlite3;

/// The encryption of data-base files; the only place that knows which codec does it.
namespace PageCodec {

void Key(sqlite3* connection, const std::string& key);

} // namespace PageCodec
