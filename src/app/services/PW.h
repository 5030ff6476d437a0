#pragma once
#include "engine/Pending.h"
#include "engine/PerRun.h"
#include "engine/Signal.h"

/// The publisher's own sign-in.
namespace PW {
inline PerRun<Signal<>> onInitSuccess, onInitFail; // one of them answers Init
inline void Init(bool isDebug) { PENDING("the publisher's kit", (*onInitSuccess)()); }
inline void Pay(int level) { PENDING("the publisher's payment page"); }
inline void Logout() { PENDING("the publisher's sign-in"); }
} // namespace PW
