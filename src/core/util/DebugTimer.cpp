/*
 * Remembers for each run whether Init was called, which CheckBalance reports.
 */
#include "core/util/DebugTimer.h"

#include "core/Debugs.h"
#include "engine/PerRun.h"

static PerRun<bool> begun;

void DebugTimer::Init() { *begun = true; }

bool DebugTimer::CheckBalance() {
    if (!*begun) Debugs::LogError("");
    return *begun;
}
