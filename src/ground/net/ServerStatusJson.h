#pragma once
#include "ground/net/IntroInfo.h"

#include <map>
#include <string>
#include <vector>

enum class eStoreType : int;

/// What the authentication server tells before anyone signs in. An empty one allows everything and offers nothing.
struct ServerStatusJson {
    /// Members that it doesn't know are passed over; a text that is no JSON throws a FormatError.
    static ServerStatusJson Parse(const std::string& text);

    struct Server {
        int group_id;
        int complex; // how busy it is
        int state;
        int create_flg; // 1: new characters may be made
    };
    /// A version of the app for which a store has a newer one; the first that isn't 0 counts.
    struct UpdateNotice {
        int as, gp, ts, gd;
    };
    int ret = 0;
    std::string msg;
    std::vector<Server> servers;
    std::vector<UpdateNotice> update_notice;
    std::vector<IntroInfo> intro;

    // Of a group of servers; without an id, of the current one.
    bool CanCreateCharacter() const;
    bool CanCreateCharacter(int seqID) const;
    int GetServerStatus() const;
    int GetServerStatus(int seqID) const; // 1 where nothing is known

    std::map<eStoreType, std::vector<int>> GetUpdateInfo() const; // every store's outdated versions
    bool CanUpdateApp(eStoreType storeType, int curVersion) const;
};
