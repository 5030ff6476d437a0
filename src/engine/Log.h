#pragma once
#include <functional>
#include <string>
#include <string_view>

/// The platform's log: what every logger of the game writes to in the end.
enum class LogKind : int { Error = 0, Assertion = 1, Warning = 2, Information = 3, Exception = 4 };

namespace PlatformLog {

void Write(LogKind kind, std::string_view text);
inline void Error(std::string_view text) { Write(LogKind::Error, text); }
inline void Warning(std::string_view text) { Write(LogKind::Warning, text); }
inline void Info(std::string_view text) { Write(LogKind::Information, text); }

/// Writes the exception being handled; call it inside a catch block.
void CurrentException(std::string_view where);
std::string CurrentExceptionText(); // its type and message

/// The exception being handled is dropped by design and stays out of the log; only a test's output hears of it.
void DroppedException(std::string_view where);
/// For tests: what takes the place of the standard error stream.
void SetTestOutput(void (*output)(LogKind, std::string_view));

/// Receives every line until the process ends or another one is set; none writes to the standard error stream.
void SetReceiver(std::function<void(LogKind, std::string_view)> receiver);

/// Whether lines of a kind carry a stack trace of the game's code, until the run ends.
void SetStackTrace(LogKind kind, bool on);

} // namespace PlatformLog
