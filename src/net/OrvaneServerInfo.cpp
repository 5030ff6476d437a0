#include "net/OrvaneServerInfo.h"

#include "net/AuthServerList.h"
#include "net/SocketInfo.h"

#include <algorithm>

bool OrvaneServerInfo::IsServerHost(const std::string& host) const {
    return host == IP || std::ranges::any_of(serverHosts, [&](const std::string& allowed) {
               return allowed.starts_with('.') ? host.ends_with(allowed) : host == allowed;
           });
}

void OrvaneServerInfo::SetBaseInfo(const AuthServerList&) { PENDING("choosing a server"); }
std::shared_ptr<SocketInfo> OrvaneServerInfo::GetSocketInfo() const {
    return std::make_shared<SocketInfo>(IP, PORT, eSocketType::AUTH);
}
