#include "ground/core/Debugs.h"

#include "engine/Errors.h"

namespace Debugs {

void Write(LogKind kind, std::initializer_list<FormatArgument> parts) {
    if (!Engine::IsDevelopment()) return;
    std::string text;
    for (const FormatArgument& part : parts) text += part.Text({});
    PlatformLog::Write(kind, text);
}

void WriteFormat(LogKind kind, std::string_view format, std::initializer_list<FormatArgument> arguments) {
    if (Engine::IsDevelopment()) PlatformLog::Write(kind, FormatText(format, arguments));
}

void LogException(const std::exception& exception) {
    if (Engine::IsDevelopment())
        PlatformLog::Write(LogKind::Exception, TypeName(typeid(exception)) + ": " + exception.what());
}

} // namespace Debugs
