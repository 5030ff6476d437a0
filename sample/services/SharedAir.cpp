/*
 * Passes messages between processes as files in a shared folder, one file per speaker. An
 * exclusive lock on the file means that its speaker is still there: Say holds it until the next
 * Say, and Heard tests it. Say prepares a message under a hidden name and then renames it, so
 * listeners find it complete and locked.
 */
#include "sample/services/SharedAir.h"

#include "engine/Format.h"
#include "engine/device/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

// The process id tells programs apart, and the object's address tells apart several phones within
// one.
SharedAir::SharedAir(std::filesystem::path folder)
    : folder(std::move(folder)), own(Format("{0}-{1}", getpid(), reinterpret_cast<uintptr_t>(this))) {}

void SharedAir::Say(const std::string& text) {
    // The old file stays locked until the new one has replaced it; otherwise listeners could miss
    // this phone in between.
    const int before = std::exchange(lock, -1);
    if (!text.empty()) { // the file is locked before other phones can find it
        std::filesystem::create_directories(folder);
        const std::string draft = folder / ("." + own.string());
        WriteFile(draft, text);
        lock = open(draft.c_str(), O_RDONLY | O_CLOEXEC);
        flock(lock, LOCK_EX | LOCK_NB);
        std::filesystem::rename(draft, folder / own);
    } else if (before >= 0) {
        std::error_code isGone;
        std::filesystem::remove(folder / own, isGone);
    }
    if (before >= 0) close(before);
}

std::vector<std::string> SharedAir::Heard() const {
    std::vector<std::string> heard;
    std::error_code isSilent;
    for (const auto& each : std::filesystem::directory_iterator(folder, isSilent)) {
        const std::filesystem::path name = each.path().filename();
        if (name == own || name.string().starts_with('.')) continue;
        const int file = open(each.path().c_str(), O_RDONLY | O_CLOEXEC);
        if (file < 0) continue;
        // A shared lock is granted just when no speaker holds the exclusive one. Listeners don't
        // block each other, and closing the file gives the lock back.
        const bool isAbandoned = flock(file, LOCK_SH | LOCK_NB) == 0;
        if (!isAbandoned) heard.push_back(ReadFile(each.path()));
        close(file);
    }
    return heard;
}
