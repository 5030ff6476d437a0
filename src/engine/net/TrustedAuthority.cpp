#include "engine/net/TrustedAuthority.h"

#include "engine/PerRun.h"

static PerRun<std::string> file;

const std::string& TrustedAuthority::File() { return *file; }
void TrustedAuthority::SetFile(std::string path) { *file = std::move(path); }
