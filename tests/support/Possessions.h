#pragma once
#include <map>
#include <string>

class Server;

/// What the current character and account own, know and may still do today, as texts.
using Possessions = std::map<std::string, std::string>;

/// Makes the client request data that it normally gets only when a window opens: guild, crop, storage, furniture,
/// dungeon entries.
void AskForPossessions();
Possessions ShownPossessions();                                               // according to the client
Possessions KeptPossessions(Server& server, const std::string& sessionToken); // according to the server
/// One line for each difference.
std::string Differences(const Possessions& shown, const Possessions& kept);
