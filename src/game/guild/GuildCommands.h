#pragma once
#include "engine/net/GSObject.h"

#include <functional>

struct GuildData;
struct GuildEmblem;

/// The client's requests about guilds. Most update the GuildManager and raise its events, and some tell the player the
/// result. Callbacks are only called on success. Each command can only be sent again after its reply.
namespace GuildCommands {

using Work = std::function<void()>;
using OnReply = std::function<void(const Record& reply)>;

// The player's guild.

void Guild_RequestMyGuild(Work after = {}); // if the last request was recent, only raises OnRefreshGuild
void Guild_RequestCreateGuild(const std::string& name, const GuildEmblem& emblem, const std::string& introduction,
                              OnReply callback);
void Guild_RequestChangeEmblem(const GuildEmblem& emblem, Work callback);
void Guild_RequestChangeInfo(const std::string& introduction, Work callback = {});
void Guild_RequestMasterGet(Work callback); // the hero, the vice master, becomes the master
void Guild_RequestGuildOut(Work callback);

// Other guilds.

void Guild_RecommendRandomGuildList(std::function<void(const std::vector<GuildData>&)> callback);
void Guild_GuildSearch(const std::string& name, std::function<void(const GuildData&)> callback);
void Guild_RequestGuildInfo(int guildId, OnReply callback);
// failWork is called when the player has read why the guild refused
void Guild_RequestJoinGuild(int guildId, Work failWork = {});
// like Guild_RequestJoinGuild, but also lets the list of sent requests be loaded again
void Guild_RequestJoin(int guildId, Work failWork = {});
void Guild_RequestJoinRequestList();
void Guild_RequestJoinCancel(int sequence, int guildId, Work callback = {});
void Guild_RequestBroadCasting(bool on);

// Members.

void Guild_GetApproveList();
void Guild_ProcJoinRequest(int sequence, bool approve);
// like Guild_ProcJoinRequest, but tells the player only about refusals
void Guild_RequestApproveNewMember(int sequence, bool approve, OnReply callback);
void Guild_RequestGuildMemeber(Work callback, int page, bool withCounts, bool onlyOnline = false,
                               bool withPower = false);
void Guild_MemberKick(int uid, int cid, Work callback);

// The board.

void Guild_RequestGetBoardList(int page, OnReply callback = {});
void Guild_BoardWriting(const std::string& text, Work callback = {});
void RequestGuildBoardDelete(int sequence);
void Guild_RequestChangeNotice(const std::string& notice, Work callback = {});

// Activities. The first four always raise OnRefreshMain at the end, even if the server refuses.

void Guild_RequestGuildAttendInfo(Work callback = {});
void Guild_UserAttend(OnReply callback = {});
void Guild_UserAttendReward(OnReply callback = {});
void Guild_Daily_Donate_Reward(int donatePoint, Work callback);
void Guild_RequestDonateRanking(int page, OnReply callback);
void Guild_RequestSkillList(OnReply callback);
void GetGuildSkillList(Work after = {}); // does nothing without a guild
void Guild_RequestSkillUp(int skillId, OnReply callback);
// like Guild_RequestSkillUp, but doesn't raise OnRefreshSkill; the skill's id is under "1"
void Guild_RequestSkillLvUp(const Record& skill, OnReply callback);
void Guild_RequestQuestReward(OnReply callback);
void Guild_ShopBuy(int shopId, OnReply callback);

} // namespace GuildCommands
