#include "features/marriage/ceremony/CoupleTasks.h"

#include "features/marriage/ceremony/WeddingProcedureContext.h"
#include "features/marriage/ceremony/WeddingSceneUI.h"
#include "features/marriage/service/WeddingManager.h"
#include "features/marriage/ui/CustomUtilsInvites.h"
#include "features/marriage/ui/UserInvitePopupUI.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/friends/FriendManager.h"
#include "game/guild/GuildManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/requests/Game_Popup_FriendDetail.h"

using Context = WeddingProcedureContext;
using enum WeddingStep;

namespace {

constexpr int MostInHall = 20;

void ShowDetail(const UserInviteData& player) { Game_Popup_FriendDetail::Open(player.UID, player.CID, player.Name); }

/// Invites players, each of them at most once every 30 seconds.
class Inviter : public Mortal {
public:
    void Invite(const UserInviteData& player) {
        constexpr int fullText = 263866, tooSoonText = 263869, pause = 30;
        if (CharacterManager::Instance()->CurUserCount() >= MostInHall) {
            OrvaneUIManager::YesPopup(fullText);
            return;
        }
        const DateTime now = DateTime::UtcNow();
        if (const auto last = inviteSchedule.find(player.CID); last != inviteSchedule.end())
            if (const double passed = (now - last->second).TotalSeconds(); passed < pause) {
                OrvaneUIManager::YesPopup(
                    FilledText(tooSoonText, {{ReplacingValueType::SECOND, pause - static_cast<int>(passed)}}));
                return;
            }
        inviteSchedule[player.CID] = now;
        WeddingManager::Instance()->RequestInviteUser(player.UID, player.CID);
    }
    Ref<UserInvitePopupUI> OpenPicker(UserInviteLists lists) {
        const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_INVITE);
        request->Put(UserInvitePopupUI::Lists, std::move(lists));
        request->Put(UserInvitePopupUI::OnDetail, OnInvite(ShowDetail));
        request->Put(UserInvitePopupUI::OnInviteClick,
                     OnInvite(Bound(this, [this](const UserInviteData& player) { Invite(player); })));
        request->Put(UserInvitePopupUI::MaxCount, MostInHall);
        const auto picker = As<UserInvitePopupUI>(OrvaneUIManager::OpenUIControl(request));
        ShowCount(0);
        return picker;
    }
    static Ref<UserInvitePopupUI> OpenOne() {
        return As<UserInvitePopupUI>(OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_INVITE));
    }
    /// A player who is leaving is still included in CurUserCount, so subtract `leaving`.
    static void ShowCount(int leaving) {
        if (const auto picker = OpenOne()) picker->SetUserCount(CharacterManager::Instance()->CurUserCount() - leaving);
    }
    static void Hear(const std::string& message) {
        if (message == "PEN") ShowCount(0);
        if (message == "PEX") ShowCount(1);
    }

private:
    std::map<int, DateTime> inviteSchedule; // by cid
};

/// Base class of the three tasks. It runs until its WeddingStep is over, and then removes its handlers from the
/// buttons.
class CoupleTask : public Process, public Mortal {
public:
    CoupleTask(Context& context, WeddingStep last) : context(context), last(last) {}
    void StartTask() override {
        if (context.CurWeddingStep > last) Finish();
        else Begin();
    }
    void Update(float) override {
        if (context.CurWeddingStep > last) Finish();
    }
    void StopTask() override { End(); }

protected:
    virtual void Begin() = 0;
    virtual void End() = 0;
    WeddingSceneUI& Screen() const { return *context.SceneUI; }
    Context& context;

private:
    void Finish() {
        SetState(ProcessState::Finish);
        End();
    }
    const WeddingStep last;
};

class InviteFriendsTask : public CoupleTask {
public:
    explicit InviteFriendsTask(Context& context) : CoupleTask(context, WaitWeddingStart) {}
    void OnMessageSent(const std::string& message, const std::any& payload) override {
        Inviter::Hear(message);
        if (message == "PEX") leaving = std::any_cast<int>(payload);
        if (message == "PEN" || message == "PEX") Refresh();
        leaving = 0;
    }

private:
    void Begin() override {
        Screen().onClickInviteButton = Bound(this, [this] { Open(); });
        FriendManager::Instance()->m_OnlineFriendList.OnUpdateList.Add(this, &InviteFriendsTask::Refresh);
        GuildManager::Instance()->OnUpdateOnlineGuildMemberList.Add(this, &InviteFriendsTask::Refresh);
    }
    void End() override {
        if (context.SceneUI) Screen().onClickInviteButton = nullptr;
        FriendManager::Instance()->m_OnlineFriendList.OnUpdateList.Remove(this, &InviteFriendsTask::Refresh);
        GuildManager::Instance()->OnUpdateOnlineGuildMemberList.Remove(this, &InviteFriendsTask::Refresh);
    }
    UserInviteLists WhoIsOnline() const {
        constexpr int guildText = 260273, friendsText = 260937;
        UserInviteLists lists;
        if (GuildManager::Instance()->g_ClientHasGuild()) {
            auto& members = lists.emplace_back(cText::GetText(guildText), std::vector<UserInviteData>()).second;
            for (const auto& each : GuildManager::Instance()->OnlineGuildMemberList)
                members.push_back(CustomUtils::ToUserInviteData(each));
        }
        auto& friends = lists.emplace_back(cText::GetText(friendsText), std::vector<UserInviteData>()).second;
        for (const auto& each : *FriendManager::Instance()->m_OnlineFriendList.MainList)
            friends.push_back(CustomUtils::ToUserInviteData(*each));
        const auto isHere = [this](const UserInviteData& each) {
            return each.CID != leaving && CharacterManager::Instance()->GetPlayerCharacterInit(each.CID);
        };
        for (auto& [title, players] : lists) std::erase_if(players, isHere);
        return lists;
    }
    void Open() {
        auto& friends = FriendManager::Instance()->m_OnlineFriendList;
        friends.RefreshUpdateKey();
        friends.SkipTimer();
        friends.TryUpdate();
        if (GuildManager::Instance()->g_ClientHasGuild()) GuildManager::Instance()->TryUpdateOnlineList();
        inviter.OpenPicker(WhoIsOnline());
    }
    void Refresh() {
        if (const auto picker = Inviter::OpenOne()) picker->SetUserInviteDictionary(WhoIsOnline());
    }
    Inviter inviter;
    int leaving = 0; // cid of a player who is leaving, but still in the scene
};

class GetReadyTask : public CoupleTask {
public:
    GetReadyTask(Context& context, bool groomReady, bool brideReady)
        : CoupleTask(context, WaitWeddingStart), groomReady(groomReady), brideReady(brideReady) {}
    void OnMessageSent(const std::string& message, const std::any&) override {
        if (message == "GGR" || message == "GCR") Set(groomReady, message == "GGR", context.IsPlayerGroom());
        if (message == "BGR" || message == "BCR") Set(brideReady, message == "BGR", context.IsPlayerBride());
        if (message == "WSF" || message == "RSF") protocolSent = false;
        if (message == "PCC") {
            groomReady = groomReady && context.IsGroomConnected();
            brideReady = brideReady && context.IsBrideConnected();
        }
        Show();
    }

private:
    void Begin() override {
        Show();
        Screen().onReadyButtonClicked = Bound(this, [this] {
            Send(Protocol::MARRY_WEDDING_HALL_READY, Keys({{"1", !IsReady()}}));
        });
        if (context.IsPlayerGroom())
            Screen().onClickStartWedding = Bound(this, [this] { Send(Protocol::RESULT_WEDDING_HALL_START, Keys({})); });
    }
    void End() override {
        if (context.SceneUI) Screen().onReadyButtonClicked = Screen().onClickStartWedding = nullptr;
    }
    bool IsReady() const { return context.IsPlayerGroom() ? groomReady : brideReady; }
    void Show() { Screen().SetStyleOfReadyBtn(IsReady(), groomReady && brideReady); }
    void Send(const Protocol* command, const Record& payload) {
        if (!protocolSent) protocolSent = command->Send(payload);
    }
    /// The groom and the bride can't move once they are ready.
    void Set(bool& flag, bool isReady, bool isOwn) {
        flag = isReady;
        if (!isOwn) return;
        protocolSent = false;
        WeddingUtils::SetActiveTouch(!isReady);
    }
    bool groomReady, brideReady, protocolSent = false;
};

class ReadyBouquetTask : public CoupleTask {
public:
    explicit ReadyBouquetTask(Context& context) : CoupleTask(context, WeddingStep::ReadyBouquet) {}
    void OnMessageSent(const std::string& message, const std::any& data) override {
        Inviter::Hear(message);
        if (message == "BTF") TossRefused(std::any_cast<const ResultCode*>(data));
        if (message == "PCC") Look();
    }

private:
    bool AreBothHere() const { return context.IsGroomConnected() && context.IsBrideConnected(); }
    void Begin() override {
        isReady = true;
        Look();
    }
    void End() override {
        if (uiControl) uiControl->CloseIfNotDestoried();
        if (!context.SceneUI) return;
        OfferToss(false);
        OfferInvitation(false);
    }
    void Look() {
        const bool both = AreBothHere();
        OfferToss(both && context.IsPlayerBride());
        OfferInvitation(!both);
        if (both && uiControl) uiControl->CloseIfNotDestoried();
        if (!both && isReady) Ask();
        isReady = both;
    }
    void OfferToss(bool on) {
        Screen().SetActiveTossBouquetButton(on);
        Screen().onClickTossBouquetButton = on ? Bound(this, [this] { Toss(); }) : std::function<void()>();
    }
    void OfferInvitation(bool on) {
        Screen().SetActiveInviteButton(on);
        Screen().onClickInviteButton = on ? Bound(this, [this] { InvitePartner(); }) : std::function<void()>();
    }
    void Toss() {
        if (protocolSent || !Protocol::RESULT_WEDDING_HALL_BOUQUET->Send()) return;
        protocolSent = true;
        Screen().SetActiveTossBouquetButton(false);
    }
    void TossRefused(const ResultCode* code) {
        protocolSent = false;
        OfferToss(code != ResultCode::NOT_USED_COMMAND && code != ResultCode::INVITE_FAIL_NOT_FRIEND);
        if (code != ResultCode::INVITE_FAIL_NOT_FRIEND) return;
        Ask();
        isReady = false;
    }
    /// If the groom or the bride has left, asks the partner whether to invite them back.
    void Ask() {
        constexpr int partnerGoneText = 263796;
        if (uiControl && !uiControl->isDestroyed()) return;
        uiControl =
            OrvaneUIManager::YesNoPopup(cText::GetText(partnerGoneText), Bound(this, [this] { InvitePartner(); }));
    }
    void InvitePartner() {
        constexpr int partnerText = 263795;
        if (!IsRunning()) return;
        const Partner& partner = context.IsPlayerBride() ? context.groom : context.bride;
        if (!partner.dummyData) return;
        uiControl =
            inviter.OpenPicker({{cText::GetText(partnerText), {CustomUtils::ToUserInviteData(*partner.dummyData)}}});
    }
    Inviter inviter;
    Ref<OrvaneUIControl> uiControl; // last popup opened
    bool protocolSent = false, isReady = false;
};

} // namespace

std::shared_ptr<Process> CoupleTasks::InviteFriends(Context& context) {
    return std::make_shared<InviteFriendsTask>(context);
}
std::shared_ptr<Process> CoupleTasks::GetReady(Context& context, bool groomReady, bool brideReady) {
    return std::make_shared<GetReadyTask>(context, groomReady, brideReady);
}
std::shared_ptr<Process> CoupleTasks::ReadyBouquet(Context& context) {
    return std::make_shared<ReadyBouquetTask>(context);
}
