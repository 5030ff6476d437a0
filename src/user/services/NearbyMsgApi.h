#pragma once
#include <string>

// The phone's APIs for exchanging messages with nearby phones. This build supports neither.

namespace iOSNearbyMsgApi {
inline void ApiInit(const std::string& /*api_key*/) {}
inline void StartSubscription() {}
inline void StopSubscription() {}
inline void PubMessage(const std::string&) {}
inline void ApiEnable() {}
inline void ApiDisable() {}
} // namespace iOSNearbyMsgApi

namespace AOSNearbyMsgApi {
inline void ApiInit() {}
inline void StartSubscription() {}
inline void PubMessage(const std::string&) {}
inline void ApiEnable() {}
inline void ApiDisable() {}
} // namespace AOSNearbyMsgApi
