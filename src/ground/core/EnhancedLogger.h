#pragma once
#include "engine/DateTime.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "ground/core/Singleton.h"

#include <concepts>
#include <deque>
#include <functional>
#include <initializer_list>

class IntervalTask;

/// A log for many lines in a short time. The lines are queued; once a second, up to 30 ms are spent on writing them.
/// Outside a development build nothing is queued.
///     EnhancedLogger::Instance().Log("drop ", item, " at ", place);
class EnhancedLogger : public Singleton<EnhancedLogger> {
public:
    EnhancedLogger();
    ~EnhancedLogger() { Dispose(); }

    // These take a function, which builds the text when the line is written.
    template <std::invocable Text>
    void Log(Text text, bool useStackTrace = true) {
        Add(LogKind::Information, std::move(text), useStackTrace);
    }
    template <std::invocable Text>
    void LogWarning(Text text) {
        Add(LogKind::Warning, std::move(text));
    }
    template <std::invocable Text>
    void LogError(Text text) {
        Add(LogKind::Error, std::move(text));
    }

    // These join their arguments into one text.
    template <class... Parts>
    void Log(const Parts&... parts) {
        Queue(LogKind::Information, {parts...});
    }
    template <class... Parts>
    void LogWarning(const Parts&... parts) {
        Queue(LogKind::Warning, {parts...});
    }
    template <class... Parts>
    void LogError(const Parts&... parts) {
        Queue(LogKind::Error, {parts...});
    }

    template <class... Args>
    void LogFormat(std::string_view format, const Args&... args) {
        QueueFormat(LogKind::Information, format, {args...});
    }
    template <class... Args>
    void LogWarningFormat(std::string_view format, const Args&... args) {
        QueueFormat(LogKind::Warning, format, {args...});
    }
    template <class... Args>
    void LogErrorFormat(std::string_view format, const Args&... args) {
        QueueFormat(LogKind::Error, format, {args...});
    }

    void WakeUp();  // writes queued lines now, for up to 30 ms
    void Dispose(); // ends the automatic writing

private:
    struct Record {
        LogKind kind;
        std::function<std::string()> text;
        bool useStackTrace;
        DateTime time;
    };
    void Add(LogKind kind, std::function<std::string()> text, bool useStackTrace = true);
    void Queue(LogKind kind, std::initializer_list<FormatArgument> parts);
    void QueueFormat(LogKind kind, std::string_view format, std::initializer_list<FormatArgument> arguments);

    bool enableLogger;
    std::deque<Record> logCacheList;
    std::shared_ptr<IntervalTask> task;
};
