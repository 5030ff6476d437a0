#pragma once
#include <string>

class Server;

/// Where a world is saved between runs: the server's data, and the files of the players' phones and their app store.
/// Each edition has its own world below the folder that the player chose. A world without a name isn't saved.
class WorldFolder {
public:
    /// Throws an error with a message for the player, also if the world is already being played.
    WorldFolder(const std::string& name, int edition);
    ~WorldFolder();
    WorldFolder(const WorldFolder&) = delete;
    /// The absolute path of a file or folder in this world's folder.
    std::string Path(const std::string& name) const { return path + "/" + name; }

    /// Moves the old world to another folder, so that a new one can start. Prints the path of that folder, and whether
    /// the old world can still be played.
    void PutAside(bool canBeRead = true);
    /// Loads the saved world. Returns false if it can't be read. The server may then have loaded half of it: call again
    /// with a new server, which gets the backup from the start of the last run, or a new world.
    bool Wake(Server& server);
    /// Saves the server's world, replacing the last state completely or not at all. Failures are reported, not fatal.
    void Keep(Server& server);

private:
    void Make() const;
    std::string root, path; // root: empty if the world isn't saved
    int lock = -1;
    bool wasKept = true; // whether the last save worked
};
