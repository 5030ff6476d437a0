#pragma once
#include "engine/Observable.h"
#include "engine/PerRun.h"
#include "ground/net/ServerStatusJson.h"

#include <optional>

/// A group of servers that the player can choose. Class-wide: the list of all groups, their status, and the choice.
class AuthServerList {
public:
    /// The places of an entry text's fields, which stand between colons; and the preferences that hold one.
    struct Keys {
        enum : size_t { SEQ_ID, SEQ_NAME, DISPLAY_TYPE, SORTING_PRIORITY, IP, PORT, RES_IP, RES_PORT, WEB_PORT, SIZE };
        static constexpr const char* GAME_DEFAULT_CFG_KEY = "KEY_DEFAULT_SERVER_CFG";
        static constexpr const char* USER_DEFAULT_CFG_KEY = "KEY_DEFAULT_USER_CFG";
    };

    /// Reads an entry text as far as it is sound. One without a web port gets that of the server settings.
    explicit AuthServerList(std::string originalData);

    std::string originalData;
    int seqID = 0;
    std::string seqName;
    int displayType = 0;     // the mark beside its name
    int sortingPriority = 0; // a new player gets one of the highest
    std::string ip;          // the authentication server
    int port = 0, webPort = 0;
    std::string resDownIP; // the resource server
    int resDownPort = 0;
    bool isError = false;

    /// The fields that aren't empty; the last one holds whatever is left.
    static std::vector<std::string> Decode(std::string_view data);
    /// From a line of the list, which holds the first four fields.
    static std::string Encode(const std::string& serverlistCfg, const std::string& ip, int port,
                              const std::string& resIP, int resPort, int webPort);
    static std::string Encode(int seqID, const std::string& seqName, int displayType, int sortingPriority,
                              const std::string& ip, int port, const std::string& resIP, int resPort, int webPort);

    // The list.

    /// Downloads it, for as long as the group lasts. A failure is told to the player and starts the app again.
    static void Init(Subscriptions& group, std::function<void()> onFailure = {});
    static PerRun<ReactiveProperty<bool>> isDone;
    static PerRun<std::vector<AuthServerList>> serverList; // in the order of SortServerList
    static PerRun<std::string> cfgList;                    // the text that it was read from

    /// Any one of the highest priority; the saved default where the list is empty.
    static AuthServerList GetDefaultServer();
    /// Below 0 if x comes first: by priority, then by id.
    static int SortServerList(const AuthServerList& x, const AuthServerList& y);

    // The status.

    /// Downloads it and hands it to the title. After a failure, of which the title hears nothing, it is an empty one.
    static void RequestServerStatus(std::function<void(const ServerStatusJson&)> onArrival);
    static PerRun<ReactiveProperty<bool>> isServerStateDownloadDone; // also after a failure
    static PerRun<ServerStatusJson> ServerStatus;

    // The choice.

    static PerRun<std::optional<AuthServerList>> CurrentServer; // the one that the title has applied

    // Saved entry texts: of the default that the client picked, and of the player's own server.
    static std::string defaultGameConfiguration();
    static void SetdefaultGameConfiguration(const std::string& entry);
    static std::string defaultUserConfiguration();
    static void SetdefaultUserConfiguration(const std::string& entry);
    static int defaultUserSeq(); // the id of the player's own; 0 if there is none

    /// Forgets saved entries that name another authentication server than the settings do.
    static void CheckSavedConfigure();

private:
    static void CreateServerList(const std::string& text);
};
