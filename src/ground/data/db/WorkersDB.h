#pragma once
#include "ground/data/db/OrvaneMainDBType.h"

#include <array>

/// The database connections of one worker that loads tables. With shared ones, workers would wait for each other.
class WorkersDB {
public:
    /// The installed files as they were when first read.
    class Files {
    public:
        std::shared_ptr<const Bytes> Read(const std::string& path); // throws if the file can't be read

    private:
        std::mutex lock;
        std::map<std::string, std::shared_ptr<const Bytes>> all;
    };
    explicit WorkersDB(std::shared_ptr<Files> files) : files(std::move(files)) {}
    std::shared_ptr<SQLDataBase> Load(const OrvaneMainDBType& type);

    /// While it lives, OrvaneDB gives this thread these connections.
    class Use {
    public:
        explicit Use(WorkersDB& db) { current = &db; }
        ~Use() { current = nullptr; }
        Use(const Use&) = delete;
    };
    static WorkersDB* Current() { return current; } // null if this thread uses the shared ones

private:
    inline static thread_local WorkersDB* current = nullptr;
    const std::shared_ptr<Files> files;
    std::array<std::shared_ptr<SQLDataBase>, 3> opened;
};
