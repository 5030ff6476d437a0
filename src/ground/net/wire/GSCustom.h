#pragma once
#include "engine/net/ServerClient.h"
#include "ground/core/NamedEnum.h"
#include "ground/net/ResultCode.h"

#include <utility>

struct Protocol;

/// Reads the parameters of the server client's events. A missing one gives its type's default value; one of another
/// type throws.
namespace GSCustom {

namespace CONNECTION::Key {
inline constexpr std::string_view SUCCESS = "success", ERROR = "error", REASON = "reason";
}
namespace DISCONNECTION::Key { // the reasons why a connection ended
inline constexpr std::string_view UNKNOWN = "unknown", MANUAL = "manual", IDLE = "idle", KICK = "kick", BAN = "ban";
}
namespace LOGIN::Key {
inline constexpr std::string_view SUCCESS = "success", CODE = "errorCode", MESSAGE = "errorMessage", DATA = "data",
                                  USER = "user", ZONE = "zone";
}
namespace RESPONSE::Key {
inline constexpr std::string_view CMD = "cmd", DATA = "params", RESULT = "0";
}

template <class T>
T GetValue(const ServerEvent& evt, std::string_view key) {
    const GSDataWrapper* value = evt.Params.Find(key);
    return value ? value->Get<T>() : T{};
}
std::string GetString(const ServerEvent& evt, std::string_view key);

/// Why a login was refused: the code (FAIL if it is missing or unknown), and the texts that came with it.
std::pair<const ResultCode*, std::vector<std::string>> GetLoginResultCode(const ServerEvent& evt);
/// The code of a reply: SUCCESS if it has none, null if it is unknown.
const ResultCode* GetResultCode(const std::shared_ptr<GSObject>& obj);

std::shared_ptr<GSObject> GetLoginGsobj(const ServerEvent& evt);
std::shared_ptr<GSObject> GetLoginUser(const ServerEvent& evt);
std::string GetLoginZone(const ServerEvent& evt);

NAMED_ENUM(eClientDisconnectionReason, int, NONE = 0, BAN = 1, IDLE = 2, KICK = 3, MANUAL = 4, UNKNOWN = 5)
eClientDisconnectionReason GetDisconnectionReason(const ServerEvent& evt);

/// The body of a reply or push; never null.
std::shared_ptr<GSObject> GetReceiveData(const ServerEvent& evt);
/// The command of a reply or push; null for an unknown one, which is logged.
const Protocol* GetReceiveProtocol(const ServerEvent& evt);

} // namespace GSCustom
using GSCustom::eClientDisconnectionReason;
