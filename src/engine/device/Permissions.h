#pragma once
#include "engine/PerRun.h"

#include <functional>
#include <string>

/// What the user lets the app do. The platform's layer sets both functions; a desktop has none, and grants all.
namespace Permissions {

enum class Answer : int { Denied = 0, Granted = 1, ShouldAsk = 2 }; // Denied: and not to be asked again
using Question = std::function<Answer(const std::string& permission)>;
inline PerRun<Question> checker, asker;

inline Answer Check(const std::string& permission) { return *checker ? (*checker)(permission) : Answer::Granted; }
/// Returns once the user has answered.
inline Answer Ask(const std::string& permission) { return *asker ? (*asker)(permission) : Answer::Granted; }

} // namespace Permissions
