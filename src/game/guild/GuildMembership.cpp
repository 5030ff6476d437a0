#include "engine/PerRun.h"
#include "engine/Text.h"
#include "game/Window.h"
#include "game/guild/Game_Popup_GuildSearchResultUI.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildTexts.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/net/Protocol.h"
#include "ground/net/RequestGuard.h"
#include "ground/net/wire/ReadRows.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/popups/InputTextPopup.h"
#include "user/character/OwnData.h"

// Members.

void GuildManager::RequestGuildMemeber(Work after) {
    if (m_requestMemberTime.IsOn()) return OnRefreshMember();
    Members.Refresh();
    GuildCommands::Guild_RequestGuildMemeber(std::move(after), Members.currentPageNumber, true);
    m_requestMemberTime.Start();
}

void GuildManager::LoadGuildMember() {
    if (Members.nextPageExist) GuildCommands::Guild_RequestGuildMemeber({}, Members.currentPageNumber, true);
}

void GuildManager::UpdateMyGuildMember(const GSObject& reply) {
    const RecordReader read("page of members", reply);
    Members.AddPage(ReadRows<GuildMember>("guild member", reply, "1"), read.Get<uint8_t>("2") == 1);
    if (read.Has("3")) totalMemberNumber = read.Get<uint8_t>("3");
    if (read.Has("4")) activeMemberNumber = read.Get<uint8_t>("4");
    OnRefreshMember();
    OnRefreshInfo();
}

void GuildManager::DecreaseTotalNum() {
    totalMemberNumber = std::max(0, totalMemberNumber - 1);
    if (myGuild) myGuild->GuildInfo.member_count = static_cast<uint8_t>(totalMemberNumber);
    if (!Members.nextPageExist) // if there are more pages, the reply with the next page contains activeMemberNumber
        activeMemberNumber = static_cast<int>(std::ranges::count_if(Members.all, &GuildMember::m_bIsOn));
    OnRefreshInfo();
}

int GuildManager::GetViceMasterCount() const {
    return static_cast<int>(std::ranges::count(Members.all, eGuildPosition::ViceMaster, &GuildMember::position));
}

static PerRun<RequestGuard> changingPosition;

void GuildManager::RequestGuildGrantPartMaster(bool assign, int uid, int cid, Work after) {
    static constexpr int promotedText = 260289, demotedText = 260290;
    const auto changed = [=, this](const Record&) {
        OrvaneUIManager::YesPopup(assign ? promotedText : demotedText, after);
        if (GuildMember* member = Members.Find(cid))
            member->position = assign ? eGuildPosition::ViceMaster : eGuildPosition::Member;
        m_requestMemberTime.LetThrough();
        OnRefreshMember();
        Members.AskLastPageAgain(); // the list is sorted by the members' positions, so it may have changed
        LoadGuildMember();
    };
    changingPosition->Ask(Protocol::GUILD_GRANT_PART_MASTER,
                          Keys({{"1", static_cast<uint8_t>(assign)}, {"2", uid}, {"3", cid}}), changed);
}

void GuildManager::RequestGuildMasterChange(int uid, int cid, const std::string& name, Work after) {
    const auto changed = [=, this](const Record&) {
        static constexpr int title = 262266, newMasterText = 263010;
        static constexpr Color yellow{1, 1, 0, 1};
        if (!myGuild) return;
        const std::string text =
            FilledText(newMasterText, {{ReplacingValueType::USER_NAME, CustomTextMesh::StripSymbols(name)}});
        OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INFOR_POPUP,
                                       std::make_shared<CommonPopup_Infor>(cText::GetText(title), yellow, text, 1.f));
        if (GuildMember* own = Members.Find(OwnData().CID)) own->position = eGuildPosition::Member;
        if (GuildMember* member = Members.Find(cid)) member->position = eGuildPosition::Master;
        myGuild->GuildChar.Poisition = eGuildPosition::Member;
        myGuild->GuildInfo.master_name = name;
        myGuild->GuildInfo.masterUid = uid;
        myGuild->GuildInfo.masterCid = cid;
        if (after) after();
        m_requestMemberTime.LetThrough();
        OnRefreshMember();
        OnRefreshInfo();
        Members.AskLastPageAgain();
        LoadGuildMember();
    };
    changingPosition->Ask(Protocol::GUILD_MASTER_CHANGE, Keys({{"1", uid}, {"2", cid}}), changed);
}

bool GuildManager::TryUpdateOnlineList() {
    if (m_requestOnlineListTime.IsOn()) return false;
    m_requestOnlineListTime.Start();
    OnlineGuildMemberList.clear();
    const auto told = [this](bool isSuccess, const Record& reply, const ResultCode*) {
        if (!isSuccess || !reply->ContainsKey("1")) return;
        for (const GuildMember& each : ReadRows<GuildMember>("guild member", *reply, "1"))
            if (each.m_bIsOn() && !IsOwnCharacter(each.cid)) OnlineGuildMemberList.push_back(each);
        OnUpdateOnlineGuildMemberList();
    };
    Protocol::GUILD_MY_MEMBER->Send(Keys({{"1", 0}, {"2", false}, {"3", true}, {"4", true}}), Bound(this, told));
    return true;
}

// The board.

void GuildManager::Guild_RequestBoardList() {
    if (m_requestBoardListTime.IsOn()) return OnRefreshBoard();
    IsForceBoardReload = true;
    LoadMoreGuildBoard();
}

void GuildManager::LoadMoreGuildBoard() {
    if (std::exchange(IsForceBoardReload, false)) {
        Board.Refresh();
        m_requestBoardListTime.Start(RequestPause::REQUEST_PULLING_BOARD_DELAY);
    } else if (!Board.nextPageExist || IsLimitBoardCount()) return;
    GuildCommands::Guild_RequestGetBoardList(Board.currentPageNumber);
}

void GuildManager::UpdateMyGuildBoard(const GSObject& reply) {
    const bool hasNext = RecordReader("page of posts", reply).Get<uint8_t>("2") == 1;
    Board.AddPage(ReadRows<GuildBoardData>("post", reply, "1"), hasNext);
    OnRefreshBoard();
}

// Applications to the guild, and the player's own to others.

void GuildManager::SetApproveList(std::vector<ApproveData> applicants) {
    ApproveList = std::move(applicants);
    OnRefreshUI();
}

void GuildManager::DeleteApprovement(int sequence) {
    const auto found = std::ranges::find(ApproveList, sequence, &ApproveData::sequence);
    if (found == ApproveList.end()) return;
    ApproveList.erase(found);
    OnRefreshUI();
}

void GuildManager::GetJoinRequestList() {
    if (m_requestJoinListTime.IsOn()) OnRefreshGuildRequest();
    else GuildCommands::Guild_RequestJoinRequestList();
}

bool GuildManager::IsApplyingGuild(int guildId) const {
    return std::ranges::count(RequestList, guildId, &GuildRequestData::guildId) > 0;
}

void GuildManager::GetRecommendList(std::function<void(const std::vector<GuildData>&)> callback) {
    if (m_requestRecommendTime.IsOn()) return callback ? callback(RecommendList) : void();
    m_requestRecommendTime.Start();
    GuildCommands::Guild_RecommendRandomGuildList(std::move(callback));
}

// Searching.

void GuildManager::SearchGuild(const std::string& name) {
    if (Text::Length(name) < GUILD_NAME_LENGTH_MIN) return OrvaneUIManager::YesPopup(GuildTexts::NameTooShort);
    if (!CommonUtil::IsUsableName(name)) return OrvaneUIManager::YesPopup(RefusalTexts::BadWord);
    GuildCommands::Guild_GuildSearch(name, [](const GuildData& guild) {
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_GUILD_SEARCH_RESULT,
                                       std::make_shared<Game_Popup_GuildSearchResultUI>(guild));
    });
}

void GuildManager::CreateGuildSearchPopup() {
    static constexpr int askText = 262263;
    const auto popup = As<InputTextPopup>(OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_INPUT_TEXT,
        std::make_shared<CommonPopup_InputText>(
            cText::GetText(askText), [](const std::string& name) { Guilds()->SearchGuild(name); }, 0, 8, false)));
    if (!popup) return;
    popup->inputText->fieldLength = 200;
    popup->inputText->maxCharacterLength = GUILD_NAME_LENGTH_MAX;
    popup->inputText->isMaxCharacterLengthToByte = true;
}
