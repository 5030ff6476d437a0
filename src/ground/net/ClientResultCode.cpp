#include "ground/net/ClientResultCode.h"

#include "ground/core/Debugs.h"

DEFINE_ENUM(ClientResultCode, CLIENT_RESULT_CODES)

void ClientResultCode::Show(std::string_view text, LogType type) {
    switch (type) {
    case LogType::NORMAL: return;
    case LogType::WARNING: return Debugs::LogWarning(text);
    case LogType::ERROR: return Debugs::LogError(text);
    }
    Debugs::LogErrorFormat("Unknown Type: {0}", type);
    Debugs::LogError(text);
}
