#include "game/guild/GuildManager.h"

#include "engine/Clock.h"
#include "game/Window.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildTexts.h"
#include "game/hud/PushBarOrder.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "user/account/AccountLimitInfo.h"
#include "user/badges/ContentsAlarm.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"
#include "user/goods/Purse.h"

TABLE_MANAGER(GuildManager);
PURSE(GUILD_COIN, GuildManager::Instance, GuildCoin);

IMPLEMENT_HOOK(FindGuildProduct, [](int id) { return GuildManager::Instance()->GetGuildShopData(id); });

using enum E_SHORTCUT_ORDER_TYPE;

void GuildManager::OnStart() {
    CoroutineManager::Instance()->AddCoroutine(this, GuildPullingLoop());
    GuildCrop::Follow(this);
}

Routine GuildManager::GuildPullingLoop() {
    for (double counted = Clock::RealTime();;) {
        // the wait may take longer than a second, for example while the phone sleeps
        co_yield CoroutineManager::Wait(1);
        const double seconds = std::floor(Clock::RealTime() - counted);
        counted += seconds;
        CountCropDown(static_cast<int64_t>(seconds));
    }
}

// The guild.

void GuildManager::SetMyGuild(std::optional<GuildData> guild) {
    myGuild = std::move(guild);
    Members.Refresh();
    Resubscribe(DayResetAction(), Ref(this), &GuildManager::GuildDayReset);
}

void GuildManager::SetEmblem(const GuildEmblem& emblem) {
    if (myGuild) myGuild->SetGuildEmblem(emblem);
}

void GuildManager::SetGuildCoin(int coins) {
    if (!myGuild) return;
    myGuild->GuildChar.GuildCoin = coins;
    OnGuildCoinGain();
}

/// Returns -1 after a member's first day. Only one edition has a rule for that day.
int64_t GuildManager::JoinElapsedTime(int64_t sinceJoining) {
    static constexpr int64_t day = 86'400'000;
    return sinceJoining > (Project::currentType() == ProjectType::Halden_Japan ? day : 0) ? -1 : sinceJoining;
}

void GuildManager::SetUserGuildData(const GSObject& record) {
    const RecordReader read("guild of the joined character", record);
    GuildData guild;
    read("1", guild.GuildInfo.id)("2", guild.GuildInfo.name)("3", guild.GuildInfo.emblem);
    if (guild.GuildInfo.id == 0) return;
    guild.GuildInfo.attr = guild.GuildEmblem().type;
    GuildChar& own = guild.GuildChar;
    own.Poisition = eGuildPosition{read.Get<uint8_t>("4")};
    read("5", own.DonateRewardStep)("6", own.GuildCoin)("7", own.DonatePoint)("8", own.DonateDia)("9", own.AttendDate)(
        "a", own.AttendRewardDate);
    own.JoinElapsedTime = JoinElapsedTime(read.Get<int64_t>("t"));
    read("11", guildQuestID)("12", guildQuestCount);
    SetMyGuild(std::move(guild));
    SetNewQuestReward(IsAvailGetGuildQuestReward());
    GetGuildAttendInfo();
    GetMyGuildRank();
}

void GuildManager::UpdateMyGuild(const GSObject& reply) {
    const RecordReader read("own guild", reply);
    GuildData guild = myGuild.value_or(GuildData());
    guild.ReadOwn(*read.Get<Record>("1"));
    GuildChar& own = guild.GuildChar;
    own.Poisition = eGuildPosition{read.Get<uint8_t>("2")};
    read("3", own.GuildCoin)("4", own.DonatePoint)("5", own.DonateDia)("9", guild.nextDatRemainTime);
    own.IsNewbie = read.Has("11");
    if (read.Has("12")) read("12", own.canTakeGuildMaster);
    own.JoinElapsedTime = JoinElapsedTime(read.Get<int64_t>("gj"));
    if (read.Has("7")) {
        guildQuestID = static_cast<int16_t>(read.Get<int>("7"));
        read("8", guildQuestCount);
        if (isNewQuestReward && !IsAvailGetGuildQuestReward()) SetNewQuestReward(false);
    }
    if (myGuild) myGuild = std::move(guild);
    else SetMyGuild(std::move(guild));
    if (!read.Has("10")) return;
    SetNewJoinList(read.Get<int>("10") & 1 << 5);
    SetNewBoard(read.Get<int>("10") & 1 << 6);
}

void GuildManager::ReCalculateLevel() {
    if (myGuild) myGuild->GuildInfo.level = static_cast<uint8_t>(LevelOfExperience(myGuild->GuildInfo.exp_point));
}

void GuildManager::GetMyGuildRank() {
    if (!myGuild) return;
    Protocol::REQUEST_MY_GUILD_RANK->Send([](bool isSuccess, const Record& reply, const ResultCode*) {
        const auto character = FindOwnData();
        if (!isSuccess || !character) return;
        character->GuildRank = static_cast<int8_t>(RecordReader("guild rank", *reply).Get<uint8_t>("1"));
        character->OnGuildChanged();
    });
}

void GuildManager::GuildDayReset() { CoroutineManager::Instance()->AddCoroutine(this, StartDay()); }

/// Starts the guild's new day. Waits first: the client counts whole seconds, so its day can end up to one second before
/// the server's.
Routine GuildManager::StartDay() {
    co_yield CoroutineManager::Wait(2);
    if (!myGuild) co_return;
    const NonBlockingRequests nonBlocking; // the player didn't ask for these requests, and may be fighting
    myGuild->GuildChar.DonateRewardStep = 0;
    m_requestAttendTime.LetThrough();
    GuildCommands::Guild_RequestGuildAttendInfo();
    m_requestMyGuildGuildTime.LetThrough();
    GuildCommands::Guild_RequestMyGuild([] {
        Guilds()->OnRefreshMain();
        Guilds()->OnRefreshInfo();
    });
}

void GuildManager::WithdrawGuild(Work after) {
    static constexpr int notAloneText = 261913, disbandText = 262053;
    if (!myGuild) return;
    if (g_bIsClientMaster() && myGuild->GuildInfo.member_count > 1) return OrvaneUIManager::YesPopup(notAloneText);
    OrvaneUIManager::YesNoPopup(cText::GetText(g_bIsClientMaster() ? disbandText : GuildTexts::Leave),
                                [after] { GuildCommands::Guild_RequestGuildOut(after); });
}

// Leaving the guild.

void GuildManager::ClearMyGuild() {
    RemoveAllAlarm();
    InducingObject::StopInducing(GUILD); // the badge may be left over from another hero
    RemoveGuildData();
    ApproveList.clear();
    RequestList.clear();
    Board.Refresh();
    SetSkillList({});
    SetCropInfo({});
    OnlineGuildMemberList.clear();
    ResetAllEvent();
    DayResetAction().Remove(this, &GuildManager::GuildDayReset);
}

void GuildManager::RemoveGuildData() {
    myGuild.reset();
    Members.Refresh();
    guildQuestID = -1;
    guildQuestCount = -1;
    static_cast<GuildPauses&>(*this) = {};
}

void GuildManager::ResetAllEvent() {
    for (Signal<>* event : {&OnRefreshGuild, &OnRefreshUI, &OnRefreshMain, &OnRefreshMember, &OnRefreshQuest,
                            &OnRefreshSkill, &OnRefreshBoard, &OnRefreshNotice, &OnRefreshGuildRequest})
        event->Clear();
}

void GuildManager::ClearGuildUI() {
    CommonUtil::CloseUIByType({UIControlType::GAME_POPUP_GUILD_CONTROL, UIControlType::GAME_POPUP_GUILD_WRITING,
                               UIControlType::GAME_POPUP_GUILD_SEED_LIST, UIControlType::WINDOW_GUILDSHOP,
                               UIControlType::WINDOW_GUILD_SEARCH_RESULT, UIControlType::WINDOW_GUILD_NONE_PARTICIPANT,
                               UIControlType::WINDOW_GUILD_PARTICIPANT});
}

// Badges and notices.

void GuildManager::PushNotice(E_PUSHBAR_ORDER_TYPE kind) { AddPushBarOrder({kind}); }

bool GuildManager::IsNeedAlaram() const {
    return myGuild &&
           (myGuild->GuildChar.IsNewBoard || myGuild->GuildChar.IsNewJoinList || IsAvailGetGuildQuestReward());
}

static const bool hearsOfNews = OnContentsAlarm.Add([](const AlarmContentsType& type, bool on) {
    if (type.Key == ServerAlarmContentsType::GuildRequest) GuildManager::Instance()->SetNewJoinList(on);
    if (type.Key == ServerAlarmContentsType::GuildBoard) GuildManager::Instance()->SetNewBoard(on);
});

void GuildManager::SetNewJoinList(bool on) {
    if (!IsAdmin()) return;
    if (on) m_requestApproveListTime.LetThrough();
    if (on && OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_GUILD_CONTROL)) {
        GuildCommands::Guild_GetApproveList();
        on = false; // no badge: the player is already looking at the list
    }
    myGuild->GuildChar.IsNewJoinList = on;
    InducingObject::Inducing(GUILD, on || IsNeedAlaram());
    if (on && std::exchange(showJointRequestPushBar, false)) PushNotice(E_PUSHBAR_ORDER_TYPE::GUILD_JOIN_REQUEST);
}

void GuildManager::SetNewBoard(bool on) {
    if (!myGuild) return;
    myGuild->GuildChar.IsNewBoard = on;
    if (on) m_requestBoardListTime.LetThrough();
    InducingObject::Inducing(GUILD, on || IsNeedAlaram());
}

void GuildManager::SetNewQuestReward(bool on) {
    if (!myGuild || std::exchange(isNewQuestReward, on) == on) return;
    InducingObject::Inducing(GUILD, on || IsNeedAlaram());
    if (on) PushNotice(E_PUSHBAR_ORDER_TYPE::GUILD_QUEST_CLEAR);
}

void GuildManager::RemoveAllAlarm() {
    if (!myGuild) return;
    SetNewJoinList(false);
    SetNewBoard(false);
    SetNewQuestReward(false);
    InducingObject::StopInducing(GUILD);
}
