#pragma once
#include "engine/net/GSObject.h"

#include <functional>

struct GuildData;
struct GuildEmblem;

/// What the player's client asks of guilds. Each changes the GuildManager, raises its events, and shows what becomes of
/// it. A callback runs on success only. Of one command there is one request at a time.
namespace GuildCommands {

using Work = std::function<void()>;
using OnReply = std::function<void(const Record& reply)>;

// The player's guild.

void Guild_RequestMyGuild(Work after = {}); // also held back for some seconds; then without `after`
void Guild_RequestCreateGuild(const std::string& name, const GuildEmblem& emblem, const std::string& introduction,
                              OnReply callback);
void Guild_RequestChangeEmblem(const GuildEmblem& emblem, Work callback);
void Guild_RequestChangeInfo(const std::string& introduction, Work callback = {});
void Guild_RequestMasterGet(Work callback); // the vice master takes over
void Guild_RequestGuildOut(Work callback);

// Others' guilds.

void Guild_RecommendRandomGuildList(std::function<void(const std::vector<GuildData>&)> callback);
void Guild_GuildSearch(const std::string& name, std::function<void(const GuildData&)> callback);
void Guild_RequestGuildInfo(int guildId, OnReply callback);
void Guild_RequestJoinGuild(int guildId, Work failWork = {}); // that runs when the player has read why
void Guild_RequestJoin(int guildId, Work failWork = {});      // the same; the sent requests are asked for anew
void Guild_RequestJoinRequestList();
void Guild_RequestJoinCancel(int sequence, int guildId, Work callback = {});
void Guild_RequestBroadCasting(bool on);

// Its people.

void Guild_GetApproveList();
void Guild_ProcJoinRequest(int sequence, bool approve);
void Guild_RequestApproveNewMember(int sequence, bool approve,
                                   OnReply callback); // the same, but tells only of a refusal
void Guild_RequestGuildMemeber(Work callback, int page, bool withCounts, bool onlyOnline = false,
                               bool withPower = false);
void Guild_MemberKick(int uid, int cid, Work callback);

// Its board.

void Guild_RequestGetBoardList(int page, OnReply callback = {});
void Guild_BoardWriting(const std::string& text, Work callback = {});
void RequestGuildBoardDelete(int sequence);
void Guild_RequestChangeNotice(const std::string& notice, Work callback = {});

// What members do. Refused or not, the first four end with OnRefreshMain.

void Guild_RequestGuildAttendInfo(Work callback = {});
void Guild_UserAttend(OnReply callback = {});
void Guild_UserAttendReward(OnReply callback = {});
void Guild_Daily_Donate_Reward(int donatePoint, Work callback);
void Guild_RequestDonateRanking(int page, OnReply callback);
void Guild_RequestSkillList(OnReply callback);
void GetGuildSkillList(Work after = {}); // nothing without a guild
void Guild_RequestSkillUp(int skillId, OnReply callback);
void Guild_RequestSkillLvUp(const Record& skill,
                            OnReply callback); // the same, without OnRefreshSkill; its id is under "1"
void Guild_RequestQuestReward(OnReply callback);
void Guild_ShopBuy(int shopId, OnReply callback);

} // namespace GuildCommands
