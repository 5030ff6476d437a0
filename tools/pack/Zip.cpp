/*
 * Builds a zip archive in memory and returns its bytes: first a JSON manifest with the bundle's
 * name and format, then the files in the map's sorted order.
 */
#include "engine/Json.h"
#include "tools/pack/Pack.h"

#include <zip.h>

std::string Pack::Zip(const std::string& bundleName, const std::map<std::string, std::string>& files, int format) {
    const std::unique_ptr<zip_source_t, void (*)(zip_source_t*)> memory(
        zip_source_buffer_create(nullptr, 0, 0, nullptr), zip_source_free);
    zip_source_keep(memory.get()); // the archive frees the memory, too
    zip_t* archive = zip_open_from_source(memory.get(), ZIP_TRUNCATE, nullptr);
    const auto add = [&](const std::string& path, const std::string& bytes) {
        // libzip doesn't copy the bytes here and reads them only in zip_close, so they must live
        // until then. A temporary in place of `manifest` would be gone by that time.
        zip_source_t* source = zip_source_buffer(archive, bytes.data(), bytes.size(), 0);
        const auto entry = static_cast<zip_uint64_t>(zip_file_add(archive, path.c_str(), source, ZIP_FL_ENC_UTF_8));
        zip_file_set_dostime(archive, entry, 0, 33, 0); // the same files give the same bytes
        zip_set_file_compression(archive, entry, path.ends_with(".png") ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 0);
    };
    const std::string manifest = Json(Json::Map{{"name", bundleName}, {"format", format}}).Dump();
    add("manifest", manifest);
    for (const auto& [path, bytes] : files) add(path, bytes);

    zip_stat_t about;
    // Closing writes the archive into the memory source, so its size can be asked and its bytes
    // opened only afterwards.
    if (zip_close(archive) || zip_source_stat(memory.get(), &about) || zip_source_open(memory.get()))
        throw std::runtime_error("can't zip " + bundleName);
    std::string zipped(about.size, '\0');
    zip_source_read(memory.get(), zipped.data(), zipped.size());
    zip_source_close(memory.get());
    return zipped;
}
