#pragma once
#include "ground/data/db/OrvaneDataDBType.h"

namespace SQLHelper {

/// Installs a downloaded file: either a table, which goes into its main database, or a whole main database, which
/// replaces the old one. The file is encrypted with the current key; with use_zip it is in a zip archive, as the entry
/// `downloadName`. Can run several times in parallel on worker threads. If it fails, it throws and leaves everything
/// unchanged.
void ResourceToDB(const std::string& AES_IV, const OrvaneDataDBType& type, const std::string& downloadName,
                  bool use_zip, Bytes bytes, const std::function<void(float)>& progress = {});

} // namespace SQLHelper
