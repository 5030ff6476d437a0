#pragma once
#include "engine/DateTime.h"
#include "game/guild/GuildData.h"
#include "game/guild/GuildMember.h"
#include "game/guild/GuildPauses.h"
#include "game/guild/GuildRequests.h"
#include "ground/core/util/PagedList.h"

#include <optional>

/// The hero's data about their own guild and others. Part of the GuildManager.
struct KnownGuild : GuildPauses {
    PagedList<GuildMember, &GuildMember::cid> Members;
    std::vector<GuildMember> OnlineGuildMemberList; // the other members who are online
    PagedList<GuildBoardData, &GuildBoardData::seq> Board;
    bool IsForceBoardReload = false;      // if true, the first page is loaded again next time
    std::vector<ApproveData> ApproveList; // players who want to join
    bool showJointRequestPushBar = true;  // whether to show a notice for the next application

    DateTime remainRejoinTime; // UTC; before this, no guild can be joined or created
    std::vector<GuildData> RecommendList;
    std::vector<GuildRequestData> RequestList; // the hero's own applications

protected:
    std::optional<GuildData> myGuild;
    int totalMemberNumber = 0, activeMemberNumber = 0;
    bool isNewQuestReward = false;
};
