#pragma once
#include <string>

class Files;
class Server;

/// Turns the sample world's tables into download files, encrypted with the world's key. The file server offers them,
/// zipped and not, and the game server lists them. Throws an error that names the table and line of a mistake.
void OfferDownloads(Files& files, Server& server);

/// Kept in the world, in hex: the keys for encrypting the databases, and for the secrets that a client sends.
struct DataKeys {
    std::string key, iv;
    int port = 0; // where the databases were last offered; if it changes, clients download everything again
};
