/*
 * Keeps bundles as files in one folder, under a digest of the name and the version's hash, and
 * turns an Order into a mounted AssetBundle. Fetch runs the coroutine Fetching, which picks a
 * local file, a cached entry or a download and leaves the disk work to a worker through Start. It
 * then polls the future and mounts the result itself. On each of these ways, size, name and
 * contents are checked before mounting. There is no index: a file's time of last write stands for
 * its last use.
 */
#include "engine/bundles/BundleCache.h"

#include "engine/Crypto.h"
#include "engine/PerRun.h"
#include "engine/Workers.h"
#include "engine/bundles/AssetBundle.h"
#include "engine/bundles/BundleFile.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "engine/net/WebRequest.h"

#include <filesystem>
#include <future>

namespace fs = std::filesystem;
using BundleCache::Order;

namespace {

using File = std::shared_ptr<const BundleFile>;

PerRun<int64_t> limit{INT64_MAX};
std::mutex folderLock; // workers save and delete files

fs::path Folder() { return AppFolders::TemporaryCache() + "/bundles"; }

/// Uses a digest of the name, as the name may come from a server and must not be part of a path.
fs::path EntryOf(const std::string& name, Hash128 hash) {
    // The stem is the name's digest and the extension is the version, which MakeRoom relies on to
    // find other versions of a bundle.
    return Folder() / (Crypto::ToHex(Crypto::Md5(BytesOf(FileSet::LowerCase(name)))) + "." + hash.ToString());
}

// On a worker thread.

void CheckSize(uintmax_t size, const Order& order) {
    if (size != static_cast<uintmax_t>(order.size))
        throw BundleError(Format("{0} has {1} bytes, not {2}", order.name, size, order.size));
}

File Checked(File file, const Order& order) {
    if (FileSet::LowerCase(file->Name()) != FileSet::LowerCase(order.name))
        throw BundleError("Not a good bundle: it isn't " + order.name);
    file->Verify();
    return file;
}

// The size is compared first because that doesn't read the file, while Checked unpacks its
// entries.
File Open(const fs::path& path, const Order& order) {
    CheckSize(fs::file_size(path), order);
    return Checked(BundleFile::Open(path), order);
}

File OpenEntry(const fs::path& entry, const Order& order) {
    std::error_code error;
    try {
        // Marks the entry as just used, for the order in MakeRoom. A failure here doesn't stop the
        // bundle from opening.
        fs::last_write_time(entry, fs::file_time_type::clock::now(), error);
        return Open(entry, order);
    } catch (const std::exception& damage) {
        // This also resets `error`, so the text below depends on the deletion alone.
        fs::remove(entry, error);
        // Callers retry if the text begins with "CRC Mismatch. ". That is useless if the damaged file couldn't be
        // deleted.
        throw BundleError((error ? "" : "CRC Mismatch. ") + std::string(damage.what()));
    }
}

// The caller must hold folderLock. `room` is what the limit leaves beside the newest entry, which
// itself is never deleted here. With a room of 100 and files of 60, 30 and 20 bytes, latest use
// first, the room falls to 40, 10 and -10, so the third file is deleted, and older ones after it.
void MakeRoom(const fs::path& newest, int64_t room) {
    std::vector<fs::directory_entry> others;
    // The entries are collected before any is deleted, as it is unspecified whether a directory
    // iterator notices changes during the walk.
    for (const fs::directory_entry& each : fs::directory_iterator(newest.parent_path()))
        if (each.path() != newest) others.push_back(each);
    std::error_code gone;
    std::vector<std::pair<fs::file_time_type, fs::path>> byUse;
    for (const fs::directory_entry& each : others) {
        const bool isOutdated = each.path().stem() == newest.stem() || each.path().extension() == ".new";
        if (isOutdated) fs::remove(each, gone);
        else byUse.emplace_back(each.last_write_time(gone), each);
    }
    std::ranges::sort(byUse, std::greater());
    for (const auto& [time, path] : byUse) {
        room -= static_cast<int64_t>(fs::file_size(path, gone));
        if (room < 0) fs::remove(path, gone);
    }
}

File Save(const std::string& bytes, const fs::path& entry, const Order& order, int64_t mostBytes) {
    CheckSize(bytes.size(), order);
    // Checks the bytes in memory, so a wrong download never gets into the folder.
    Checked(BundleFile::Over(bytes), order);
    std::lock_guard guard(folderLock);
    fs::create_directories(entry.parent_path());
    if (!WriteFile(entry, bytes)) throw BundleError("The cache can't take " + order.name);
    MakeRoom(entry, mostBytes - order.size);
    return BundleFile::Open(entry);
}

// On the main thread.

std::future<File> Start(std::function<File()> work) {
    // A packaged_task can't be copied but std::function needs a copyable callable, hence the
    // shared pointer. An exception in the work is kept for the future's get().
    const auto task = std::make_shared<std::packaged_task<File()>>(std::move(work));
    auto result = task->get_future();
    Workers::Run([task] { (*task)(); });
    return result;
}

Routine Fetching(Observer<std::shared_ptr<AssetBundle>> out, Order order, std::function<void(float)> progress) {
    if (static_cast<uint64_t>(order.size) > WebRequest::LargestFile) throw BundleError(order.name + " is too large");
    const fs::path entry = EntryOf(order.name, order.hash);
    std::future<File> file;
    if (constexpr std::string_view onDisk = "file:///"; order.address.starts_with(onDisk)) {
        // Uses Open, not OpenEntry, so a damaged file outside the cache isn't deleted.
        file = Start([order, path = order.address.substr(onDisk.size())] { return Open(path, order); });
    } else if (BundleCache::Holds(order.name, order.hash)) {
        file = Start([=] { return OpenEntry(entry, order); });
    } else {
        WebRequest request(order.address, static_cast<size_t>(order.size));
        for (request.Send(); !request.IsDone(); co_yield nullptr) progress(std::clamp(request.Progress(), 0.f, 1.f));
        if (!request.Error().empty()) {
            co_yield nullptr; // never throw during the call of Subscribe
            throw WebError(request);
        }
        // Everything is captured by value, so the worker needs neither this routine nor `limit`.
        file = Start([=, mostBytes = *limit] { return Save(request.Bytes(), entry, order, mostBytes); });
    }
    // Yields at least once even if the worker is already done, so get() can't throw in the
    // routine's first step.
    do co_yield nullptr;
    while (file.wait_for(std::chrono::seconds(0)) != std::future_status::ready);
    const File opened = file.get();
    progress(1);
    out.Next(AssetBundle::Mount(opened->Name(), opened));
}

} // namespace

void BundleCache::SetLimit(int64_t bytes) { *limit = bytes; }

bool BundleCache::IsReady() { return Engine::IsPlaying(); }

bool BundleCache::Holds(const std::string& bundleName, Hash128 hash) {
    std::error_code none;
    return fs::is_regular_file(EntryOf(bundleName, hash), none);
}

Observable<std::shared_ptr<AssetBundle>> BundleCache::Fetch(Order order, std::function<void(float)> progress) {
    return FromRoutine<std::shared_ptr<AssetBundle>>([=](const auto& out) { return Fetching(out, order, progress); });
}
