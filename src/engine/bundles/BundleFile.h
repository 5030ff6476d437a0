#pragma once
#include "engine/bundles/FileSet.h"

#include <map>
#include <mutex>
#include <stdexcept>

struct zip;
struct zip_file;

/// A bundle that can't be loaded or used.
struct BundleError : std::runtime_error { using runtime_error::runtime_error; };

/// A bundle's file: a zip archive of data. Its first entry, "manifest", contains {"name": "Public/ICON", "format": 1}.
/// The names of its entries are never used as paths on disk.
class BundleFile final : public FileSet {
public:
    static constexpr int Format = 1;
    static constexpr size_t MostEntries = 65535, LargestEntry = 96 << 20, LargestUnpacked = 1 << 30;

    /// These throw a BundleError if the data isn't a bundle, or would be too large when unpacked.
    static std::shared_ptr<const BundleFile> Open(const std::string& file);
    static std::shared_ptr<const BundleFile> FromBytes(std::string bytes);
    /// The bytes must exist as long as the bundle.
    static std::shared_ptr<const BundleFile> Over(std::string_view bytes);
    ~BundleFile() override;

    const std::string& Name() const { return name; }
    std::shared_ptr<const std::string> Read(size_t place) const override;
    /// Unpacks every entry, and throws if one is damaged.
    void Verify() const;

private:
    BundleFile() : FileSet(By::Name) {}
    void OpenArchive(std::string_view bytes);
    void ReadContents();
    std::unique_ptr<zip_file, int (*)(zip_file*)> OpenEntry(size_t entry) const;
    std::string Unpack(size_t entry) const;

    std::string name, bytes;
    zip* archive = nullptr;
    std::vector<size_t> sizes; // unpacked size of each entry
    mutable std::mutex lock, keptLock;
    mutable std::map<size_t, std::shared_ptr<const std::string>> kept; // only used with ReadOnce
};
