#pragma once
#include <string>

class Files;
class Server;

/// Turns the sample world's tables into download files under the world's key: the file server offers them, zipped and
/// not, and the game server tells of them. A mistake in a table throws an error that names it and the line.
void OfferDownloads(Files& files, Server& server);

/// Kept in the world: what the data bases are enciphered with, and the secrets that a client sends. In hex.
struct DataKeys {
    std::string key, iv;
    int port = 0; // where the data bases were offered last: a client loads all anew from elsewhere
};
