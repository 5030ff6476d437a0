#pragma once
#include <string>

class Wake;

/// Connects to the first address of a host that answers and gives the socket, which never blocks. Throws ConnectionLost
/// if none does; gives -1 as soon as `stop` is set.
int TcpConnect(const std::string& host, int port, const Wake& stop);
