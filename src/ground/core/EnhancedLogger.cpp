#include "ground/core/EnhancedLogger.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "ground/core/time/GlobalDispatchTimer.h"

EnhancedLogger::EnhancedLogger() : enableLogger(Engine::IsDevelopment()) {
    if (!enableLogger) return;
    task = std::make_shared<IntervalTask>([this] { WakeUp(); }, nullptr, nullptr, 0, 1, true);
    if (auto dispatcher = GlobalDispatchTimer::Instance()) dispatcher->PushTimerJob(task);
}

void EnhancedLogger::Dispose() {
    if (task) task->Dispose();
}

void EnhancedLogger::Add(LogKind kind, std::function<std::string()> text, bool useStackTrace) {
    if (enableLogger) logCacheList.push_back({kind, std::move(text), useStackTrace, DateTime::Now()});
}
void EnhancedLogger::Queue(LogKind kind, std::initializer_list<FormatArgument> parts) {
    if (!enableLogger) return;
    std::string text;
    for (const FormatArgument& part : parts) text += part.Text({});
    Add(kind, [text = std::move(text)] { return text; });
}
void EnhancedLogger::QueueFormat(LogKind kind, std::string_view format,
                                 std::initializer_list<FormatArgument> arguments) {
    if (enableLogger) Add(kind, [text = FormatText(format, arguments)] { return text; });
}

void EnhancedLogger::WakeUp() {
    const double start = Clock::RealTime();
    while (!logCacheList.empty() && Clock::RealTime() - start < 0.03) {
        const Record record = std::move(logCacheList.front());
        logCacheList.pop_front();
        PlatformLog::SetStackTrace(record.kind, record.useStackTrace);
        PlatformLog::Write(record.kind, record.text() + "\n\n[" + record.time.ToString("yyyy-MM-ddTHH:mm:ss") + "]\n");
    }
}
