#pragma once
#include <string>

class Files;
class Server;

/// What `./play` offers beside the commands: banners, pictures of events, sales, a market that has wares. New heroes
/// are led or not. Tests of the whole game ask for it too.
void OpenToPlayers(Server& server, Files& files, bool isLed);

/// Writes the settings with which a client finds both (its option --server).
void WriteAddresses(const std::string& path, const Server& server, const Files& files, const std::string& authority);
