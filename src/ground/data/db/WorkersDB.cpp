/*
 * Opens databases for one worker from bytes that all workers share. Load keeps a connection for
 * each database type; Files::Read keeps each file's bytes after the first read.
 */
#include "ground/data/db/WorkersDB.h"

#include "ground/data/db/SerializationConstants.h"

#include <filesystem>
#include <fstream>

std::shared_ptr<const Bytes> WorkersDB::Files::Read(const std::string& path) {
    // Held while reading, so that a second worker waits for the bytes instead of reading the file
    // again.
    std::lock_guard guard(lock);
    std::shared_ptr<const Bytes>& bytes = all[path];
    if (bytes) return bytes;
    std::ifstream file(path, std::ios::binary);
    Bytes read(file ? std::filesystem::file_size(path) : 0);
    if (!file.read(reinterpret_cast<char*>(read.data()), std::ssize(read)))
        throw SqliteException("Error with opening database " + path + " !");
    return bytes = std::make_shared<const Bytes>(std::move(read));
}

std::shared_ptr<SQLDataBase> WorkersDB::Load(const OrvaneMainDBType& type) {
    std::shared_ptr<SQLDataBase>& own = opened[type.Key];
    if (own) return own;
    const std::string path = type.filePath();
    const auto bytes = files->Read(path);
    const auto db =
        std::make_shared<SQLDataBase>(SQLDataBaseType::STREAM, path, SerializationConstants::AES_IV(), bytes);
    if (bytes->size() < db->DB()->Size()) throw SqliteException(path + " is cut short");
    db->ExecQuery("PRAGMA cache_size = -32000"); // room for a table, which is counted before it is read
    // Stored only now, so after a failure the next call tries again.
    return own = db;
}
