/*
 * Logs a warning with the name of what isn't built yet.
 */
#include "engine/Pending.h"

#include "engine/Log.h"

void LogPending(const char* what) { PlatformLog::Warning(std::string("not built yet: ") + what); }
