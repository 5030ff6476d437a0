/*
 * Adds a layer to SQLite that serves a database out of a byte buffer. Name writes the buffer's
 * address into a file name, and Open turns that name back into a pointer, which ReadBytes and Size
 * then use. Names without the prefix go on to the system's own layer. Layer must be called before
 * a connection asks for this layer, because its first call registers it.
 */
#include "ground/data/db/StreamFile.h"

#include "ground/data/db/SqlCipher.h"

#include <charconv>

namespace {

struct File : sqlite3_file {
    const Bytes* bytes;
};

int Close(sqlite3_file*) { return SQLITE_OK; }
int ReadBytes(sqlite3_file* file, void* target, int count, sqlite3_int64 offset) {
    const Bytes& bytes = *static_cast<File*>(file)->bytes;
    const auto size = static_cast<sqlite3_int64>(bytes.size());
    const auto there = static_cast<size_t>(std::clamp<sqlite3_int64>(size - offset, 0, count));
    if (there) std::memcpy(target, bytes.data() + offset, there);
    // SQLite requires the rest of the target to be zeroed after a short read. With 100 bytes,
    // reading 16 at offset 90 copies 10 and clears 6; an offset past the end copies none.
    std::memset(static_cast<char*>(target) + there, 0, static_cast<size_t>(count) - there);
    return there == static_cast<size_t>(count) ? SQLITE_OK : SQLITE_IOERR_SHORT_READ;
}
int Write(sqlite3_file*, const void*, int, sqlite3_int64) { return SQLITE_READONLY; }
int Truncate(sqlite3_file*, sqlite3_int64) { return SQLITE_READONLY; }
int Sync(sqlite3_file*, int) { return SQLITE_OK; }
int Size(sqlite3_file* file, sqlite3_int64* size) {
    *size = static_cast<sqlite3_int64>(static_cast<File*>(file)->bytes->size());
    return SQLITE_OK;
}
int Lock(sqlite3_file*, int) { return SQLITE_OK; }
int IsReserved(sqlite3_file*, int* result) {
    *result = 0;
    return SQLITE_OK;
}
int Control(sqlite3_file*, int, void*) { return SQLITE_NOTFOUND; }
int SectorSize(sqlite3_file*) { return 512; }
// Tells SQLite that the content can't change, so it needs no locks or checks for changes.
int Traits(sqlite3_file*) { return SQLITE_IOCAP_IMMUTABLE; }

const sqlite3_io_methods methods = {1,    Close, ReadBytes,  Write,   Truncate,   Sync,  Size,
                                    Lock, Lock,  IsReserved, Control, SectorSize, Traits};

sqlite3_vfs* Files() { return sqlite3_vfs_find("unix"); }
constexpr std::string_view prefix = "bytes at ";
// SQLite passes a null name for temporary files; those go to the system's layer.
bool IsOurs(const char* name) { return name && std::string_view(name).starts_with(prefix); }

int Open(sqlite3_vfs*, const char* name, sqlite3_file* file, int flags, int* outFlags) {
    if (!IsOurs(name)) return Files()->xOpen(Files(), name, file, flags, outFlags);
    if (!(flags & SQLITE_OPEN_MAIN_DB)) return SQLITE_CANTOPEN; // no journal: nothing is ever written
    uintptr_t address = 0;
    std::from_chars(name + prefix.size(), name + std::strlen(name), address);
    static_cast<File*>(file)->pMethods = &methods;
    static_cast<File*>(file)->bytes = reinterpret_cast<const Bytes*>(address);
    if (outFlags) *outFlags = flags;
    return SQLITE_OK;
}
int Delete(sqlite3_vfs*, const char* name, int sync) {
    return IsOurs(name) ? SQLITE_OK : Files()->xDelete(Files(), name, sync);
}
int Exists(sqlite3_vfs*, const char* name, int flags, int* result) {
    if (!IsOurs(name)) return Files()->xAccess(Files(), name, flags, result);
    *result = 0;
    return SQLITE_OK;
}
int FullName(sqlite3_vfs*, const char* name, int size, char* full) {
    if (!IsOurs(name)) return Files()->xFullPathname(Files(), name, size, full);
    // The name stays as it is: with a folder put before it, IsOurs would no longer know it.
    sqlite3_snprintf(size, full, "%s", name);
    return SQLITE_OK;
}

} // namespace

const char* StreamFile::Layer() {
    static sqlite3_vfs layer = [] {
        sqlite3_vfs made = *Files(); // clock, random numbers and sleep come from the system
        made.pNext = nullptr;
        made.zName = "stream";
        // SQLite allocates this many bytes for a file object, which may be either a File or the
        // system's own kind.
        made.szOsFile = std::max(made.szOsFile, static_cast<int>(sizeof(File)));
        made.xOpen = Open;
        made.xDelete = Delete;
        made.xAccess = Exists;
        made.xFullPathname = FullName;
        return made;
    }();
    // False keeps the system's layer the default. The layer is static because SQLite keeps the
    // pointer.
    static const bool registered = sqlite3_vfs_register(&layer, false) == SQLITE_OK;
    return registered ? layer.zName : nullptr;
}

std::string StreamFile::Name(const Bytes& bytes) {
    return std::string(prefix) + std::to_string(reinterpret_cast<uintptr_t>(&bytes));
}
