#pragma once
#include "engine/PerRun.h"

#include <string>
#include <vector>

enum class E_NEARBY_STATE : int { NearbyPermissionDenied = 0, NearbySuccess = 1, NearbyFail = 2 };

/// The phone's service that carries short texts between devices that lie side by side. It reports to the entry points of
/// NearbyMsgManager. This build has no radio: it starts, and hears nobody unless somebody is put on the air:
///     NearbyMsgManager::Instance()->ReceiveFindMessages(text);
namespace NearbyRadio {

inline PerRun<E_NEARBY_STATE> outcome{E_NEARBY_STATE::NearbySuccess}; // of a start
inline PerRun<bool> isSilent;                                         // it never reports one
inline PerRun<std::vector<std::string>> published;

void Start();
void Publish(const std::string& text);
void Stop();

} // namespace NearbyRadio
