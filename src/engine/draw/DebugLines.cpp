#include "engine/draw/DebugLines.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"

static PerRun<std::vector<DebugLines::Line>> lines;

static void ForgetOld() {
    std::erase_if(*lines, [](const DebugLines::Line& line) { return Clock::UnscaledTime() > line.until; });
}

void DebugLines::Draw(Vector3 from, Vector3 to, Color color, float seconds) {
    ForgetOld(); // also here, as Shown() may never be called
    lines->push_back({from, to, color, Clock::UnscaledTime() + seconds});
}

const std::vector<DebugLines::Line>& DebugLines::Shown() {
    ForgetOld();
    return *lines;
}
