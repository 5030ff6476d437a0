#pragma once
#include "engine/Engine.h"
#include "engine/Format.h"
#include "engine/Log.h"

#include <concepts>
#include <initializer_list>

/// The game's log. Outside a development build nothing is written, and no text is built.
///     Debugs::Log("joined map ", mapId);
///     Debugs::LogErrorFormat("no item {0} in slot {1}", item, slot);
///     Debugs::Log([&] { return DumpOf(reply); }); // called only if the line is written
namespace Debugs {

void Write(LogKind kind, std::initializer_list<FormatArgument> parts);
void WriteFormat(LogKind kind, std::string_view format, std::initializer_list<FormatArgument> arguments);

template <std::invocable Text>
void Log(const Text& text) {
    if (Engine::IsDevelopment()) PlatformLog::Info(text());
}

// These join their arguments into one text.
template <class... Parts>
void Log(const Parts&... parts) {
    Write(LogKind::Information, {parts...});
}
template <class... Parts>
void LogWarning(const Parts&... parts) {
    Write(LogKind::Warning, {parts...});
}
template <class... Parts>
void LogError(const Parts&... parts) {
    Write(LogKind::Error, {parts...});
}

template <class... Args>
void LogFormat(std::string_view format, const Args&... args) {
    WriteFormat(LogKind::Information, format, {args...});
}
template <class... Args>
void LogWarningFormat(std::string_view format, const Args&... args) {
    WriteFormat(LogKind::Warning, format, {args...});
}
template <class... Args>
void LogErrorFormat(std::string_view format, const Args&... args) {
    WriteFormat(LogKind::Error, format, {args...});
}

void LogException(const std::exception& exception);

} // namespace Debugs
