#pragma once
#include "ground/core/EnumBaseType.h"

enum class LogType : int { NORMAL = 0, WARNING = 1, ERROR = 2 };

/// The kinds of lines that the connection writes to the log. A row: name, key, label, level.
#define CLIENT_RESULT_CODES(ROW)                                              \
    ROW(FAIL, 0, "<color=#A50000ff>실패</color>", LogType::ERROR)             \
    ROW(WARNING, 1, "<color=#DB3A00ff>경고</color>", LogType::WARNING)        \
    ROW(SUCCESS, 2, "<color=#22741Cff>성공</color>", LogType::NORMAL)         \
    ROW(REQUESTING, 3, "<color=#990085ff>요청 중</color>", LogType::NORMAL)

struct ClientResultCode : EnumBaseType<ClientResultCode> {
    LogType logType;
    ENUM_ROWS(ClientResultCode, CLIENT_RESULT_CODES)

    std::string msg() const { return "[" + std::string(Value) + "] "; }
    void Execute(std::string_view addMsg = {}) const { Execute(addMsg, logType); }
    void Execute(std::string_view addMsg, LogType type) const { Show(msg() + std::string(addMsg), type); }
    void Execute(LogType type) const { Execute({}, type); }

    /// NORMAL writes nothing.
    static void Show(std::string_view text, LogType type);
};
