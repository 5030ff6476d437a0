/*
 * Reads a bundle from a zip archive with libzip, either from disk or from bytes in memory. Open,
 * FromBytes and Over all end in ReadContents, which checks the entries' count, names and stated
 * sizes and reads the manifest. Contents are unpacked later, by Read for one file or by Verify for
 * all of them. `lock` guards the archive handle and `keptLock` the kept contents; where both are
 * needed, keptLock is taken first.
 */
#include "engine/bundles/BundleFile.h"

#include "engine/Errors.h"
#include "engine/Json.h"
#include "engine/ReadOnce.h"

#include <zip.h>

static void Require(bool holds, const char* otherwise) {
    if (!holds) throw BundleError(std::string("Not a good bundle: ") + otherwise);
}

std::shared_ptr<const BundleFile> BundleFile::Open(const std::string& file) {
    const std::shared_ptr<BundleFile> bundle(new BundleFile);
    // A failed open gives null, which ReadContents reports.
    bundle->archive = zip_open(file.c_str(), ZIP_RDONLY, nullptr);
    bundle->ReadContents();
    return bundle;
}

std::shared_ptr<const BundleFile> BundleFile::FromBytes(std::string bytes) {
    const std::shared_ptr<BundleFile> bundle(new BundleFile);
    bundle->bytes = std::move(bytes);
    // Opens the member, not the parameter, because libzip reads from these bytes without copying
    // them.
    bundle->OpenArchive(bundle->bytes);
    return bundle;
}

std::shared_ptr<const BundleFile> BundleFile::Over(std::string_view bytes) {
    const std::shared_ptr<BundleFile> bundle(new BundleFile);
    bundle->OpenArchive(bytes);
    return bundle;
}

void BundleFile::OpenArchive(std::string_view bytes) {
    zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr);
    archive = zip_open_from_source(source, ZIP_RDONLY, nullptr);
    // libzip takes over the source only if the open succeeds.
    if (!archive) zip_source_free(source);
    ReadContents();
}

// Closes without writing. Null is accepted, which matters when ReadContents throws after a failed
// open.
BundleFile::~BundleFile() { zip_discard(archive); }

void BundleFile::ReadContents() {
    Require(archive, "it is no zip file");
    const auto count = static_cast<size_t>(zip_get_num_entries(archive, 0));
    Require(count >= 1 && count <= MostEntries, "it has no entries, or too many");
    size_t total = 0;
    for (size_t entry = 0; entry < count; entry++) {
        zip_stat_t about;
        Require(zip_stat_index(archive, entry, 0, &about) == 0 && about.name, "an entry has no name");
        // `total` never exceeds LargestUnpacked, so the subtraction can't wrap, while a sum with a
        // huge stated size could. After 1000 MiB, an entry of 30 MiB is refused, as only 24 MiB
        // are left.
        Require(about.size <= LargestEntry && about.size <= LargestUnpacked - total, "it unpacks to too much");
        total += about.size;
        sizes.push_back(about.size);
        // The manifest isn't added, so place 0 of the FileSet is entry 1 of the archive. `sizes`
        // does include it and is indexed by entry.
        if (entry > 0) Add(about.name);
        else Require(about.name == std::string_view("manifest") && about.size <= 4096, "it has no manifest");
    }
    Json manifest;
    try {
        manifest = Json::Parse(Unpack(0));
    } catch (const FormatError&) {
    }
    name = manifest["name"].AsText();
    Require(!name.empty(), "its manifest has no name");
    if (manifest["format"].AsInt() != Format)
        throw BundleError("The bundle '" + name + "' could not be loaded because it references scripts that are not "
                          "compatible with the currently loaded ones.");
}

// The caller must hold `lock` until the returned file is closed.
std::unique_ptr<zip_file, int (*)(zip_file*)> BundleFile::OpenEntry(size_t entry) const {
    std::unique_ptr<zip_file, int (*)(zip_file*)> file(zip_fopen_index(archive, entry, 0), zip_fclose);
    Require(file != nullptr, "an entry can't be opened");
    return file;
}

std::string BundleFile::Unpack(size_t entry) const {
    std::lock_guard guard(lock);
    const auto file = OpenEntry(entry);
    std::string unpacked(sizes[entry], '\0');
    char beyond; // zip_fread checks the CRC when it reaches the end
    // The extra read must give 0: a byte would mean that the entry is longer than stated, and a
    // negative result that it is damaged.
    Require(zip_fread(file.get(), unpacked.data(), unpacked.size()) == std::ssize(unpacked) &&
                zip_fread(file.get(), &beyond, 1) == 0,
            "an entry is damaged");
    return unpacked;
}

std::shared_ptr<const std::string> BundleFile::Read(size_t place) const {
    const auto read = [&] { return std::make_shared<const std::string>(Unpack(place + 1)); };
    if (!ReadOnce::on) return read();
    // Held while unpacking, so two threads don't unpack the same file. If that throws, the place
    // stays null and the next call tries again.
    std::lock_guard guard(keptLock);
    auto& entry = kept[place];
    if (!entry) entry = read();
    return entry;
}

void BundleFile::Verify() const {
    std::lock_guard guard(lock);
    std::vector<char> part(64 << 10); // read in parts to save memory
    // Starts at 1, as ReadContents has already unpacked the manifest.
    for (size_t entry = 1; entry < sizes.size(); entry++) {
        const auto file = OpenEntry(entry);
        size_t unpacked = 0;
        // An error gives a negative count, which enters the loop and is refused there.
        while (const zip_int64_t count = zip_fread(file.get(), part.data(), part.size())) {
            Require(count > 0 && (unpacked += static_cast<size_t>(count)) <= sizes[entry], "an entry is damaged");
        }
        Require(unpacked == sizes[entry], "an entry is damaged");
    }
}
