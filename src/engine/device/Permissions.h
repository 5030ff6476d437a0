#pragma once
#include "engine/PerRun.h"

#include <functional>
#include <string>

/// What the user allows the app to do. The platform code sets both functions; a desktop has none, so everything is
/// granted.
namespace Permissions {

enum class Answer : int { Denied = 0, Granted = 1, ShouldAsk = 2 }; // Denied: don't ask again
using Question = std::function<Answer(const std::string& permission)>;
inline PerRun<Question> checker, asker;

inline Answer Check(const std::string& permission) { return *checker ? (*checker)(permission) : Answer::Granted; }
/// Returns once the user has answered.
inline Answer Ask(const std::string& permission) { return *asker ? (*asker)(permission) : Answer::Granted; }

} // namespace Permissions
