#include "net/OrvaneServerInfo.h"

#include <algorithm>

bool OrvaneServerInfo::IsServerHost(const std::string& host) const {
    return host == IP || std::ranges::any_of(serverHosts, [&](const std::string& allowed) {
               return allowed.starts_with('.') ? host.ends_with(allowed) : host == allowed;
           });
}
