#include "ground/net/wire/GSCustom.h"

#include "engine/Numbers.h"
#include "ground/core/Debugs.h"
#include "ground/net/Protocol.h"

#include <algorithm>

namespace GSCustom {

std::string GetString(const ServerEvent& evt, std::string_view key) {
    const GSDataWrapper* value = evt.Params.Find(key);
    return value && value->Type() != GSDataType::NONE ? value->GetString() : "";
}

std::pair<const ResultCode*, std::vector<std::string>> GetLoginResultCode(const ServerEvent& evt) {
    const std::string message = GetString(evt, LOGIN::Key::MESSAGE);
    std::vector<std::string> pieces;
    for (size_t from = 0, comma = 0; comma != std::string::npos; from = comma + 1) {
        comma = message.find(',', from);
        pieces.push_back(message.substr(from, comma - from));
    }
    const std::string number = pieces.front();
    pieces.erase(pieces.begin());

    const bool isCode = GetValue<int16_t>(evt, LOGIN::Key::CODE) == 2 && !number.empty() &&
                        std::all_of(number.begin(), number.end(), [](char c) { return c >= '0' && c <= '9'; });
    uint8_t key = 0; // 0 (FAIL) if the number can't be a code
    if (isCode) TryParse(number, key);
    const ResultCode* code = ResultCode::GetByKey(key);
    return {code ? code : ResultCode::FAIL, pieces};
}

const ResultCode* GetResultCode(const std::shared_ptr<GSObject>& obj) {
    if (!obj->ContainsKey(RESPONSE::Key::RESULT)) return ResultCode::SUCCESS;
    return ResultCode::GetByKey(obj->GetByte(RESPONSE::Key::RESULT));
}

static std::shared_ptr<GSObject> GetGSObject(const ServerEvent& evt, std::string_view key) {
    const GSDataWrapper* value = evt.Params.Find(key);
    return value && value->Type() != GSDataType::NONE ? value->GetGSObject() : nullptr;
}
std::shared_ptr<GSObject> GetLoginGsobj(const ServerEvent& evt) { return GetGSObject(evt, LOGIN::Key::DATA); }
std::shared_ptr<GSObject> GetLoginUser(const ServerEvent& evt) { return GetGSObject(evt, LOGIN::Key::USER); }
std::string GetLoginZone(const ServerEvent& evt) { return GetString(evt, LOGIN::Key::ZONE); }

eClientDisconnectionReason GetDisconnectionReason(const ServerEvent& evt) {
    using enum eClientDisconnectionReason;
    const std::string reason = GetString(evt, CONNECTION::Key::REASON);
    if (reason == DISCONNECTION::Key::UNKNOWN) return UNKNOWN;
    if (reason == DISCONNECTION::Key::MANUAL) return MANUAL;
    if (reason == DISCONNECTION::Key::IDLE) return IDLE;
    if (reason == DISCONNECTION::Key::KICK) return KICK;
    if (reason == DISCONNECTION::Key::BAN) return BAN;
    return NONE;
}

std::shared_ptr<GSObject> GetReceiveData(const ServerEvent& evt) {
    const auto data = GetGSObject(evt, RESPONSE::Key::DATA);
    return data ? data : std::make_shared<GSObject>();
}

const Protocol* GetReceiveProtocol(const ServerEvent& evt) {
    const std::string key = GetString(evt, RESPONSE::Key::CMD);
    const Protocol* protocol = Protocol::GetByKey(key);
    if (!protocol) Debugs::LogErrorFormat("Unknown Protocol. [{0}]", key);
    return protocol;
}

} // namespace GSCustom
