/*
 * Keeps one flag that Init sets and CheckBalance reads, logging an error while it is unset.
 */
#include "ground/core/util/DebugTimer.h"

#include "engine/PerRun.h"
#include "ground/core/Debugs.h"

static PerRun<bool> begun;

void DebugTimer::Init() { *begun = true; }

bool DebugTimer::CheckBalance() {
    if (!*begun) Debugs::LogError("");
    return *begun;
}
