#include "game/guild/GuildCommands.h"

#include "engine/PerRun.h"
#include "game/Window.h"
#include "game/guild/GuildManager.h"
#include "game/hub/FieldPush.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/ReadRows.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/badges/InducingObject.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/chat/ChatData.h"
#include "user/goods/IOrvaneGoods.h"
#include "user/goods/Letters.h"

namespace {

/// `always` is called even if there is no reply.
void Ask(const Protocol* command, const Record& payload, GuildCommands::OnReply onSuccess,
         std::function<void(const RequestGuard::Answer&)> always = {}) {
    static PerRun<std::map<const Protocol*, RequestGuard>> guards;
    (*guards)[command].Ask(command, payload, std::move(onSuccess), std::move(always));
}

void Run(const GuildCommands::Work& work) {
    if (work) work();
}
GuildCommands::OnReply Then(GuildCommands::Work work) {
    return [work = std::move(work)](const Record&) { Run(work); };
}

constexpr float ShowTime = 1; // seconds
constexpr int NoSuchGuildText = 260898, GuildIsFullText = 262264, FullText = 260869, AlreadyMemberText = 260870,
              JoinFailedText = 262409, AskedText = 260280, AdmittedText = 260291, RefusedText = 260292,
              NameTakenText = 262051, NoIntroductionText = 260278, GotAttendanceText = 261991;

} // namespace

// The player's guild.

void GuildCommands::Guild_RequestMyGuild(Work after) {
    if (Guilds()->m_requestMyGuildGuildTime.IsOn()) return Guilds()->OnRefreshGuild();
    Ask(Protocol::GUILD_MY, Keys({}), [after](const Record& reply) {
        Guilds()->m_requestMyGuildGuildTime.Start();
        Guilds()->UpdateMyGuild(*reply);
        Run(after);
        Guilds()->OnRefreshGuild();
    });
}

void GuildCommands::Guild_RequestCreateGuild(const std::string& name, const GuildEmblem& emblem,
                                             const std::string& introduction, OnReply callback) {
    const std::string text = introduction.empty() ? cText::GetText(NoIntroductionText) : introduction;
    Ask(Protocol::GUILD_CREATE,
        Keys({{"1", name}, {"2", emblem.iconColor}, {"3", emblem.icon}, {"4", emblem.bgColor}, {"5", emblem.bg},
              {"6", emblem.type}, {"7", text}}),
        callback, [](const RequestGuard::Answer& answer) {
            if (answer.code == ResultCode::ALREADY_EXISTS)
                OrvaneUIManager::YesPopup(cText::GetText(NameTakenText), {}, UIPriorType::system);
        });
}

void GuildCommands::Guild_RequestChangeEmblem(const GuildEmblem& emblem, Work callback) {
    Ask(Protocol::GUILD_CHANGE_EMBLEM,
        Keys({{"2", emblem.iconColor}, {"3", emblem.icon}, {"4", emblem.bgColor}, {"5", emblem.bg}}), Then(callback));
}

void GuildCommands::Guild_RequestChangeInfo(const std::string& introduction, Work callback) {
    Ask(Protocol::GUILD_CHANGE_INTO, Keys({{"1", introduction}}), [=](const Record&) {
        if (GuildData* own = Guilds()->MyGuild()) own->GuildInfo.introduction = introduction;
        Run(callback);
    });
}

void GuildCommands::Guild_RequestMasterGet(Work callback) {
    const GuildData* own = Guilds()->MyGuild();
    if (!own) return;
    Ask(Protocol::GUILD_MASTER_GET, Keys({{"1", own->GuildInfo.masterUid}, {"2", own->GuildInfo.masterCid}}),
        Then(callback));
}

static void ForgetGuildOfCharacter() {
    const auto character = FindOwnData();
    if (!character) return;
    character->GuildName.clear();
    character->Emblem = GuildEmblem();
    character->GuildRank = 0;
    character->OnGuildChanged();
}

/// Clears the guild and its badge, and starts the day that the player has to wait before joining another.
static void LeaveGuild() {
    Guilds()->ClearMyGuild();
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::GUILD);
    Guilds()->remainRejoinTime = DateTime::UtcNow().AddDays(1).AddSeconds(10);
}

void GuildCommands::Guild_RequestGuildOut(Work callback) {
    Ask(Protocol::GUILD_OUT, Keys({}), [callback](const Record&) {
        Guilds()->ResetJoinRequestGuildList();
        LeaveGuild();
        ForgetGuildOfCharacter();
        Run(callback);
    });
}

// Pushes about the player's own membership.

static void BeAdmitted() {
    Guilds()->m_requestMyGuildGuildTime.LetThrough();
    GuildCommands::Guild_RequestMyGuild([] {
        const auto character = FindOwnData();
        if (character) character->OnGuildChanged(); // also updates the guild's name and emblem
        Guilds()->ResetJoinRequestGuildList();
        GuildManager::ClearGuildUI();
        TellInField(AdmittedText);
        Guilds()->RequestGuildSkillList();
        Guilds()->GetMyGuildRank();
    });
}

static void BeRemoved() {
    static constexpr int removedText = 260293;
    OrvaneUIManager::YesPopup(removedText, [] { GuildManager::ClearGuildUI(); });
    LeaveGuild();
    ForgetGuildOfCharacter();
}

FIELD_PUSH(GUILD_MESSAGE, Guild_MyGuildUpdate) {
    enum Kind : uint8_t { Admitted = 0, Removed = 1, Changed = 2 };
    // these pushes arrive every few minutes, when members donate or buy something
    const NonBlockingRequests nonBlocking;
    switch (push->GetByte("1")) {
    case Admitted: return BeAdmitted();
    case Removed: return BeRemoved();
    case Changed:
        Guilds()->m_requestMyGuildGuildTime.LetThrough();
        Guilds()->m_requestSkillTime.LetThrough();
        Guilds()->m_requestAttendTime.LetThrough();
        Guilds()->m_requestMemberTime.LetThrough();
        Guilds()->m_requestBoardListTime.LetThrough();
        Guilds()->RequestGuildSkillList(); // a skill's new level immediately changes prices and strength
        Guilds()->GetGuildAttendInfo();
        return GuildCommands::Guild_RequestMyGuild();
    }
}

void GuildCommands::Guild_RequestBroadCasting(bool on) {
    Protocol::GUILD_JOIN_BROADCAST->Send(Keys({{"1", static_cast<int>(on)}}));
}

// Other guilds.

void GuildCommands::Guild_RecommendRandomGuildList(std::function<void(const std::vector<GuildData>&)> callback) {
    Ask(Protocol::GUILD_RANDOM, Keys({}), [callback](const Record& reply) {
        if (reply->ContainsKey("1")) Guilds()->RecommendList = ReadRows<GuildData>("recommended guild", *reply, "1");
        if (callback) callback(Guilds()->RecommendList);
    });
}

void GuildCommands::Guild_GuildSearch(const std::string& name, std::function<void(const GuildData&)> callback) {
    Ask(Protocol::GUILD_SEARCH, Keys({{"1", name}}), [callback](const Record& reply) {
        if (!reply->ContainsKey("1")) return OrvaneUIManager::YesPopup(NoSuchGuildText);
        if (callback) callback(GuildData::Read(*reply->GetGSObject("1")));
    });
}

void GuildCommands::Guild_RequestGuildInfo(int guildId, OnReply callback) {
    Ask(Protocol::GUILD_INFO, Keys({{"1", guildId}}), callback);
}

void GuildCommands::Guild_RequestJoinGuild(int guildId, Work failWork) {
    const auto refused = [failWork](const RequestGuard::Answer& answer) {
        if (answer.outcome != RequestGuard::Outcome::Refused) return;
        // The player chose a guild from a list that is out of date: load a new list.
        const Work anew = [failWork] { Guild_RecommendRandomGuildList([failWork](const auto&) { Run(failWork); }); };
        if (answer.code == ResultCode::CHAR_GUILD_NOT_FOUND) OrvaneUIManager::YesPopup(NoSuchGuildText, anew);
        else if (answer.code == ResultCode::GUILD_MEMBER_IS_FULL) OrvaneUIManager::YesPopup(GuildIsFullText, anew);
        else if (answer.code == ResultCode::ALREADY_GUILD_MEMBER)
            OrvaneUIManager::YesPopup(AlreadyMemberText, failWork);
        else OrvaneUIManager::YesPopup(JoinFailedText, failWork);
    };
    Ask(Protocol::GUILD_JOIN_REQUEST, Keys({{"1", guildId}}),
        [](const Record&) {
            Guild_RequestJoinRequestList(); // the list includes the new request
            static constexpr Color yellow{1, 1, 0, 1};
            const std::string text = cText::GetText(AskedText);
            OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INFOR_POPUP,
                                           std::make_shared<CommonPopup_Infor>(text, yellow, text, ShowTime));
        },
        refused);
}

void GuildCommands::Guild_RequestJoin(int guildId, Work failWork) {
    Guilds()->ApplyJoinRequest();
    Guild_RequestJoinGuild(guildId, failWork);
}

void GuildCommands::Guild_RequestJoinRequestList() {
    Ask(Protocol::GUILD_JOIN_REQUEST_LIST, Keys({}), [](const Record& reply) {
        Guilds()->m_requestJoinListTime.Start();
        Guilds()->RequestList = ReadRows<GuildRequestData>("request to join", *reply, "1");
        Guilds()->OnRefreshGuildRequest();
    });
}

void GuildCommands::Guild_RequestJoinCancel(int sequence, int guildId, Work callback) {
    static PerRun<std::map<int, RequestGuard>> guards; // one for each request that is being cancelled
    const auto withdrawn = [=](const Record&) {
        Guilds()->m_requestJoinListTime.LetThrough();
        std::erase_if(Guilds()->RequestList, [=](const GuildRequestData& each) { return each.seq == sequence; });
        Run(callback);
        Guilds()->OnRefreshGuildRequest();
    };
    (*guards)[sequence].Ask(Protocol::GUILD_JOIN_REQUEST_CANCEL, Keys({{"1", sequence}, {"2", guildId}}), withdrawn);
}

// Members.

void GuildCommands::Guild_GetApproveList() {
    if (Guilds()->m_requestApproveListTime.IsOn()) return;
    Guilds()->m_requestApproveListTime.Start();
    Ask(Protocol::GUILD_REQUEST_LIST, Keys({}),
        [](const Record& reply) { Guilds()->SetApproveList(ReadRows<ApproveData>("applicant", *reply, "1")); });
}

void GuildCommands::Guild_ProcJoinRequest(int sequence, bool approve) {
    Guild_RequestApproveNewMember(sequence, approve, [sequence, approve](const Record&) {
        Guilds()->DeleteApprovement(sequence);
        if (!approve) return TellBriefly(RefusedText, ShowTime);
        Guilds()->m_requestMemberTime.LetThrough();
        if (GuildData* own = Guilds()->MyGuild()) own->GuildInfo.member_count++;
        TellBriefly(AdmittedText, ShowTime, [] { Guilds()->OnRefreshUI(); });
        Guilds()->OnRefreshMember();
        Guilds()->OnRefreshInfo();
    });
}

void GuildCommands::Guild_RequestApproveNewMember(int sequence, bool approve, OnReply callback) {
    Ask(Protocol::GUILD_REQUEST_PROC, Keys({{"1", sequence}, {"2", static_cast<uint8_t>(approve)}}),
        std::move(callback), [sequence](const RequestGuard::Answer& answer) {
            if (answer.code == ResultCode::GUILD_MEMBER_IS_FULL) OrvaneUIManager::YesPopup(FullText);
            if (answer.code == ResultCode::ALREADY_GUILD_MEMBER) OrvaneUIManager::YesPopup(AlreadyMemberText);
            // This applicant can't be accepted any more.
            if (answer.code == ResultCode::ALREADY_GUILD_MEMBER || answer.code == ResultCode::NOT_EXISTS)
                Guilds()->DeleteApprovement(sequence);
        });
}

void GuildCommands::Guild_RequestGuildMemeber(Work callback, int page, bool withCounts, bool onlyOnline,
                                              bool withPower) {
    Ask(Protocol::GUILD_MY_MEMBER, Keys({{"1", page}, {"2", withCounts}, {"3", onlyOnline}, {"4", withPower}}),
        [callback](const Record& reply) {
            if (!reply->ContainsKey("1")) {
                Guilds()->OnRefreshMember();
                return Guilds()->OnRefreshInfo();
            }
            Guilds()->UpdateMyGuildMember(*reply);
            Run(callback);
        });
}

void GuildCommands::Guild_MemberKick(int uid, int cid, Work callback) {
    Ask(Protocol::GUILD_MEMBER_KICK, Keys({{"1", uid}, {"2", cid}}), Then(callback));
}

// The board.

void GuildCommands::Guild_RequestGetBoardList(int page, OnReply callback) {
    Ask(Protocol::GUILD_BOARD_LIST, Keys({{"1", page}}), [callback](const Record& reply) {
        if (!reply->ContainsKey("1")) return;
        Guilds()->UpdateMyGuildBoard(*reply);
        if (callback) callback(reply);
    });
}

void GuildCommands::Guild_BoardWriting(const std::string& text, Work callback) {
    Ask(Protocol::GUILD_BOARD_WRITE, Keys({{"1", text}}), [=](const Record& reply) {
        Run(callback);
        auto& posts = Guilds()->GuildBoardList();
        posts.insert(posts.begin(), {.name = OwnData().Name(),
                                     .msg = text,
                                     .time = (ServerTime() - TimeSpan(9, 0, 0)).ToUnixMilliseconds(),
                                     .seq = reply->GetInt("1"),
                                     .cid = OwnData().CID,
                                     .uid = AccountDataManager::Instance()->UserID});
        Guilds()->IsForceBoardReload = true;
        Guilds()->OnRefreshBoard();
    });
}

void GuildCommands::RequestGuildBoardDelete(int sequence) {
    Ask(Protocol::GUILD_BOARD_DELETE, Keys({{"1", sequence}}), [sequence](const Record&) {
        Guilds()->Board.Remove(sequence);
        Guilds()->IsForceBoardReload = true;
        Guilds()->m_requestBoardListTime.LetThrough();
        Guilds()->OnRefreshBoard();
    });
}

void GuildCommands::Guild_RequestChangeNotice(const std::string& notice, Work callback) {
    Ask(Protocol::GUILD_CHANGE_NOTICE, Keys({{"1", notice}}), [=](const Record&) {
        if (GuildData* own = Guilds()->MyGuild()) own->GuildInfo.notice = notice;
        Run(callback);
        Guilds()->OnRefreshNotice();
    });
}

// Activities.

static void RefreshMain(const RequestGuard::Answer&) { Guilds()->OnRefreshMain(); }

void GuildCommands::Guild_RequestGuildAttendInfo(Work callback) {
    Ask(Protocol::GUILD_ATTEND_INFO, Keys({}),
        [callback](const Record& reply) {
            Guilds()->UpdateGuildAttendInfo(*reply);
            Run(callback);
        },
        RefreshMain);
}

void GuildCommands::Guild_UserAttend(OnReply callback) {
    Ask(Protocol::GUILD_USER_ATTEND, Keys({}),
        [callback](const Record& reply) {
            Guilds()->AttendCurrentCharacter();
            if (callback) callback(reply);
        },
        RefreshMain);
}

void GuildCommands::Guild_UserAttendReward(OnReply callback) {
    Ask(Protocol::GUILD_USER_ATTEND_REWARD, Keys({}),
        [callback](const Record& reply) {
            Guilds()->ReceiveAttendReward();
            if (!reply->ContainsKey("1")) return TellOfMail(PurchaseTexts::RestMailed);
            AccountDataManager::GainGoods(reply->GetGSObject("1"))->ShowNotification(cText::GetText(GotAttendanceText));
            if (callback) callback(reply);
        },
        RefreshMain);
}

void GuildCommands::Guild_Daily_Donate_Reward(int donatePoint, Work callback) {
    Ask(Protocol::GUILD_DAILY_DONATE_REWARD, Keys({{"1", donatePoint}}),
        [callback](const Record& reply) {
            AccountDataManager::GainGoods(reply);
            Run(callback);
        },
        RefreshMain);
}

void GuildCommands::Guild_RequestDonateRanking(int page, OnReply callback) {
    Ask(Protocol::GUILD_REQUEST_MY_GUILD_DONATE_RANK, Keys({{"1", page}}), callback);
}

void GuildCommands::Guild_RequestSkillList(OnReply callback) { Ask(Protocol::GUILD_SKILL_LIST, Keys({}), callback); }

void GuildCommands::GetGuildSkillList(Work after) {
    if (Guilds()->g_ClientHasGuild()) Guilds()->RequestGuildSkillList(std::move(after));
}

void GuildCommands::Guild_RequestSkillUp(int skillId, OnReply callback) {
    Guild_RequestSkillLvUp(Keys({{"1", skillId}}), [callback](const Record& reply) {
        if (callback) callback(reply);
        Guilds()->OnRefreshSkill();
    });
}

void GuildCommands::Guild_RequestSkillLvUp(const Record& skill, OnReply callback) {
    Ask(Protocol::GUILD_SKILL_LEVELUP, skill, std::move(callback));
}

void GuildCommands::Guild_RequestQuestReward(OnReply callback) {
    Ask(Protocol::GUILD_QUEST_REWARD, Keys({}), callback);
}

void GuildCommands::Guild_ShopBuy(int shopId, OnReply callback) {
    Ask(Protocol::GUILD_SHOP_BUY, Keys({{"1", shopId}}), callback);
}
