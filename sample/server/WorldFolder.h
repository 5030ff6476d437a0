#pragma once
#include <string>

class Server;

/// Where a world lies from one run to the next: what its server knows, and what its players' phones and their store
/// save. Each edition has a world of its own below the folder that the player names. One without a name goes with the
/// run.
class WorldFolder {
public:
    /// Throws what to tell the player, also if somebody plays there already.
    WorldFolder(const std::string& name, int edition);
    ~WorldFolder();
    WorldFolder(const WorldFolder&) = delete;
    /// Absolute, of a file or folder in it.
    std::string Path(const std::string& name) const { return path + "/" + name; }

    /// The world begins anew. The player is told where the old one lies, and how to play it if that can be read.
    void PutAside(bool canBeRead = true);
    /// The server goes on where the last run ended. False if that can't be read, and the server may know half of it: a
    /// fresh one is to wake then, in the world as the last run found it, or in a new one.
    bool Wake(Server& server);
    /// What the server knows now replaces what was kept, at once or not at all. A failure is told, and isn't the end.
    void Keep(Server& server);

private:
    void Make() const;
    std::string root, path; // root: empty if it goes with the run
    int lock = -1;
    bool wasKept = true; // the last time
};
