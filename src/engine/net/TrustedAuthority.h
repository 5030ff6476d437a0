#pragma once
#include <string>

/// The authority that must have signed the certificate of every server, whatever the connection: a PEM file, or nothing
/// for those that the system trusts. Set once at start, from the edition's settings.
namespace TrustedAuthority {

const std::string& File();
void SetFile(std::string path);

} // namespace TrustedAuthority
