#pragma once
#include <map>
#include <string>

class Server;

/// What the playing character and its account own: money, potions, places, items and pets, each in words.
using Possessions = std::map<std::string, std::string>;

Possessions ShownPossessions();                                               // as the client counts them
Possessions KeptPossessions(Server& server, const std::string& sessionToken); // as the server does
/// A line for each that differs.
std::string Differences(const Possessions& shown, const Possessions& kept);
