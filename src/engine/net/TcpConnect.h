#pragma once
#include <string>

class Wake;

/// Connects to the first address of a host that answers, and returns a non-blocking socket. Throws ConnectionLost if no
/// address answers. Returns -1 as soon as `stop` is set.
int TcpConnect(const std::string& host, int port, const Wake& stop);
