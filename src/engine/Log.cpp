/*
 * Sends each log entry to one place: the receiver if there is one, else the test output, else
 * stderr, with a stack trace for the kinds that have it switched on. The exception functions turn
 * the exception being handled into such an entry.
 */
#include "engine/Log.h"

#include "engine/Errors.h"
#include "engine/PerRun.h"

#include <array>
#include <cstdio>
#include <execinfo.h>
#include <mutex>

namespace PlatformLog {
namespace {

std::mutex receiverLock; // table loaders and connections log from their own threads
std::function<void(LogKind, std::string_view)> receiver;
PerRun<std::array<bool, 5>> traced;
std::atomic<void (*)(LogKind, std::string_view)> testOutput;

} // namespace

void Write(LogKind kind, std::string_view text) {
    std::function<void(LogKind, std::string_view)> current;
    {
        // Only the copy is made under the lock. The receiver runs without it, so it can log or
        // call SetReceiver itself without a deadlock, but a replaced receiver may still be
        // finishing a call.
        std::lock_guard guard(receiverLock);
        current = receiver;
    }
    if (current) return current(kind, text);
    if (testOutput) return testOutput.load()(kind, text);
    static constexpr const char* names[] = {"error", "assert", "warning", "info", "exception"};
    std::lock_guard guard(receiverLock);
    // The precision limits the output to the view, which needn't end with a null character.
    std::fprintf(stderr, "[%s] %.*s\n", names[static_cast<int>(kind)], static_cast<int>(text.size()), text.data());
    if ((*traced)[static_cast<int>(kind)]) {
        void* frames[32];
        backtrace_symbols_fd(frames, backtrace(frames, 32), 2);
    }
}

std::string CurrentExceptionText() {
    try {
        // Rethrows the exception being handled to learn its type, so call this only from a catch
        // block; without a current exception, the program terminates.
        throw;
    } catch (const std::exception& error) {
        return TypeName(typeid(error)) + ": " + error.what();
    } catch (...) {
        return "unknown exception";
    }
}

void CurrentException(std::string_view where) {
    Write(LogKind::Exception, std::string(where) + ": " + CurrentExceptionText());
}

void DroppedException(std::string_view where) {
    // Without a test output the exception leaves no trace, even if a receiver is set.
    if (testOutput) testOutput.load()(LogKind::Exception, std::string(where) + ": " + CurrentExceptionText());
}

void SetTestOutput(void (*output)(LogKind, std::string_view)) { testOutput = output; }

void SetReceiver(std::function<void(LogKind, std::string_view)> next) {
    std::lock_guard guard(receiverLock);
    receiver = std::move(next);
}

void SetStackTrace(LogKind kind, bool on) {
    std::lock_guard guard(receiverLock);
    (*traced)[static_cast<int>(kind)] = on;
}

} // namespace PlatformLog
