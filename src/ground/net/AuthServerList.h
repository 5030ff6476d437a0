#pragma once
#include "engine/Observable.h"
#include "engine/PerRun.h"
#include "ground/net/ServerStatusJson.h"

#include <optional>

/// A group of servers that the player can choose. The static members hold the list of all groups, their status, and the
/// choice.
class AuthServerList {
public:
    /// An entry is a text whose fields are separated by colons. These are the positions of the fields, and the
    /// preferences that store entries.
    struct Keys {
        enum : size_t { SEQ_ID, SEQ_NAME, DISPLAY_TYPE, SORTING_PRIORITY, IP, PORT, RES_IP, RES_PORT, WEB_PORT, SIZE };
        static constexpr const char* GAME_DEFAULT_CFG_KEY = "KEY_DEFAULT_SERVER_CFG";
        static constexpr const char* USER_DEFAULT_CFG_KEY = "KEY_DEFAULT_USER_CFG";
    };

    /// Reads the fields of an entry up to the first invalid one. Without a web port, that of the server settings is
    /// used.
    explicit AuthServerList(std::string originalData);

    std::string originalData;
    int seqID = 0;
    std::string seqName;
    int displayType = 0;     // which mark is shown next to the group's name
    int sortingPriority = 0; // new players get a group with the highest priority
    std::string ip;          // address of the authentication server
    int port = 0, webPort = 0;
    std::string resDownIP; // address of the resource server
    int resDownPort = 0;
    bool isError = false;

    /// Splits an entry into its fields, without empty ones. The last field contains the rest of the text.
    static std::vector<std::string> Decode(std::string_view data);
    /// Makes an entry from a line of the list, which has only the first four fields.
    static std::string Encode(const std::string& serverlistCfg, const std::string& ip, int port,
                              const std::string& resIP, int resPort, int webPort);
    static std::string Encode(int seqID, const std::string& seqName, int displayType, int sortingPriority,
                              const std::string& ip, int port, const std::string& resIP, int resPort, int webPort);

    // The list.

    /// Downloads the list, unless `group` ends first. After a failure the player sees a message and the app starts
    /// again.
    static void Init(Subscriptions& group, std::function<void()> onFailure = {});
    static PerRun<ReactiveProperty<bool>> isDone;
    static PerRun<std::vector<AuthServerList>> serverList; // in the order of SortServerList
    static PerRun<std::string> cfgList;                    // the text that the list was read from

    /// A random group among those of the highest priority; the saved default if the list is empty.
    static AuthServerList GetDefaultServer();
    /// Negative if x comes first: by priority, then by id.
    static int SortServerList(const AuthServerList& x, const AuthServerList& y);

    // The status.

    /// Downloads the status and passes it to onArrival. If that fails, the status is empty and onArrival isn't called.
    static void RequestServerStatus(std::function<void(const ServerStatusJson&)> onArrival);
    static PerRun<ReactiveProperty<bool>> isServerStateDownloadDone; // also after a failure
    static PerRun<ServerStatusJson> ServerStatus;

    // The choice.

    static PerRun<std::optional<AuthServerList>> CurrentServer; // the group that the title screen uses

    // Saved entries: the default chosen by the client, and the player's own server.
    static std::string defaultGameConfiguration();
    static void SetdefaultGameConfiguration(const std::string& entry);
    static std::string defaultUserConfiguration();
    static void SetdefaultUserConfiguration(const std::string& entry);
    static int defaultUserSeq(); // the id of the player's own server; 0 if none is saved

    /// Deletes saved entries that name a different authentication server than the settings do.
    static void CheckSavedConfigure();

private:
    static void CreateServerList(const std::string& text);
};
