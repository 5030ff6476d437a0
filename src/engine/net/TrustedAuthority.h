#pragma once
#include <string>

/// The authority that must have signed the certificates of all servers, for any kind of connection: a PEM file, or
/// empty for the authorities that the system trusts. Set once at start-up, from the edition's settings.
namespace TrustedAuthority {

const std::string& File();
void SetFile(std::string path);

} // namespace TrustedAuthority
