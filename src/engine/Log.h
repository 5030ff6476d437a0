#pragma once
#include <functional>
#include <string>
#include <string_view>

/// The platform's log. All loggers of the game write to it.
enum class LogKind : int { Error = 0, Assertion = 1, Warning = 2, Information = 3, Exception = 4 };

namespace PlatformLog {

void Write(LogKind kind, std::string_view text);
inline void Error(std::string_view text) { Write(LogKind::Error, text); }
inline void Warning(std::string_view text) { Write(LogKind::Warning, text); }
inline void Info(std::string_view text) { Write(LogKind::Information, text); }

/// Logs the exception being handled; call it inside a catch block.
void CurrentException(std::string_view where);
std::string CurrentExceptionText(); // the type and message of the exception being handled

/// Call this for an exception that is ignored on purpose: it isn't logged, but tests see it in their output.
void DroppedException(std::string_view where);
/// For tests: replaces the standard error stream.
void SetTestOutput(void (*output)(LogKind, std::string_view));

/// Passes every line to `receiver` instead of the standard error stream, until the process ends or another receiver is
/// set. An empty one restores the stream.
void SetReceiver(std::function<void(LogKind, std::string_view)> receiver);

/// Adds a stack trace to each line of this kind in the standard error stream, until the run ends.
void SetStackTrace(LogKind kind, bool on);

} // namespace PlatformLog
