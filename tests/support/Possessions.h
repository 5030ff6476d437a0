#pragma once
#include <map>
#include <string>

class Server;

/// What the playing character and its account own, know and may still do today, each in words.
using Possessions = std::map<std::string, std::string>;

/// Has the client ask for what it hears of only when a window opens: guild, crop, storage, furniture, dungeon entries.
void AskForPossessions();
Possessions ShownPossessions();                                               // as the client counts them
Possessions KeptPossessions(Server& server, const std::string& sessionToken); // as the server does
/// A line for each that differs.
std::string Differences(const Possessions& shown, const Possessions& kept);
