#pragma once
#include "ground/data/db/OrvaneDataDBType.h"

namespace SQLHelper {

/// Installs one downloaded file: a table into its main data base, or a whole main data base in place of the old one.
/// The file is encrypted with the run's key, and a zip archive that holds it under `downloadName` when use_zip is set.
/// Several may run at once on worker threads. On a failure, which is thrown, everything is as it was before.
void ResourceToDB(const std::string& AES_IV, const OrvaneDataDBType& type, const std::string& downloadName,
                  bool use_zip, Bytes bytes, const std::function<void(float)>& progress = {});

} // namespace SQLHelper
