#pragma once
#include <map>
#include <string>

class User;

/// What the playing character and its account own, each thing and sum by its name. Both sides tell it alike.
using Possessions = std::map<std::string, std::string>;
Possessions KnownToClient();
Possessions KnownToServer(User& user);

/// A line for each that they don't agree about.
std::string Differences(const Possessions& client, const Possessions& server);
