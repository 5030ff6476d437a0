#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/sets/JobType.h"

#include <string>
#include <utility>
#include <vector>

/// A player who can be invited to a wedding.
struct UserInviteData {
    int UID = 0, CID = 0, Level = 0;
    std::string Name;
    JobBaseType JobType{};
    ::GenderType GenderType{};
    int BattlePower = 0;

    std::string InfoText() const; // level and name, with colours
};

/// Tabs in order, each with its title and players.
using UserInviteLists = std::vector<std::pair<std::string, std::vector<UserInviteData>>>;
