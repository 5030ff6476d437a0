#pragma once
#include "engine/Pending.h"

/// The publisher's own sign-in.
namespace PW {

inline void Logout() { PENDING("the publisher's sign-in"); }

} // namespace PW
