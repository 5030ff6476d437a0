#pragma once
#include <string>

class Files;
class Server;

/// Adds everything that `./play` offers and most tests don't need: banners, event pictures, sales, and goods on the
/// market. With `isLed`, new heroes get the tutorial. Tests of the whole game call this function too.
void OpenToPlayers(Server& server, Files& files, bool isLed);

/// Writes the file that a client reads with its option --server: the addresses of the game server and the file server.
void WriteAddresses(const std::string& path, const Server& server, const Files& files, const std::string& authority);
