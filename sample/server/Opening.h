#pragma once
#include <string>

class Files;
class Server;

/// Adds what `./play` offers besides the commands: banners, event pictures, sales, and goods on the market. With
/// `isLed`, new heroes get the tutorial. Tests of the whole game use it too.
void OpenToPlayers(Server& server, Files& files, bool isLed);

/// Writes the settings file with which a client finds both servers (its option --server).
void WriteAddresses(const std::string& path, const Server& server, const Files& files, const std::string& authority);
