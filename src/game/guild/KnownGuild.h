#pragma once
#include "engine/DateTime.h"
#include "game/guild/GuildData.h"
#include "game/guild/GuildMember.h"
#include "game/guild/GuildPauses.h"
#include "game/guild/GuildRequests.h"
#include "ground/core/util/PagedList.h"

#include <optional>

/// What the playing hero knows of his guild, and of others. One of the GuildManager's parts.
struct KnownGuild : GuildPauses {
    PagedList<GuildMember, &GuildMember::cid> Members;
    std::vector<GuildMember> OnlineGuildMemberList; // the others who are online
    PagedList<GuildBoardData, &GuildBoardData::seq> Board;
    bool IsForceBoardReload = false;      // its next page is the first again
    std::vector<ApproveData> ApproveList; // who wants in
    bool showJointRequestPushBar = true;  // for the next one who does

    DateTime remainRejoinTime; // UTC: no guild can be joined or founded before it
    std::vector<GuildData> RecommendList;
    std::vector<GuildRequestData> RequestList; // where the hero wants in

protected:
    std::optional<GuildData> myGuild;
    int totalMemberNumber = 0, activeMemberNumber = 0;
    bool isNewQuestReward = false;
};
