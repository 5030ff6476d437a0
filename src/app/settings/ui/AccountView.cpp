#include "app/settings/ui/SettingControls.h"
#include "app/settings/ui/SettingPages.h"
#include "app/settings/ui/SettingPopup.h"
#include "game/Window.h"
#include "game/party/PartyManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/OrvaneUserSDKInfo.h"
#include "ground/net/Protocol.h"
#include "ground/net/ResultCode.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/scenes/MapLoadingScreen.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/requests/AccountInputRequests.h"
#include "user/services/EmailSN.h"
#include "user/services/SocialNetworkManager.h"

using Kind = ePlatformType;

static constexpr int GuestLogoutText = 262101, InPartyText = 269885, NotHereText = 269886, WaitText = 269869,
                     MoveText = 269868;

COMPONENT(AccountView);

void AccountView::NameFields(Fields& f) {
    f("m_googleBtn", m_googleBtn);
    f("FaceBookButton", FaceBookButton);
    f("LineButton", LineButton);
    f("TwitterButton", TwitterButton);
    f("m_emailBtn", m_emailBtn);
    f("m_changePWBtn", m_changePWBtn);
    f("m_channelChangeBtn", m_channelChangeBtn);
    f.Action("ChangePassword", &AccountView::ChangePassword);
    f.Action("ChangeChannel", &AccountView::ChangeChannel);
    f.Action("LogOut", &AccountView::AskToLogOut);
}

std::array<std::pair<Kind, Ref<SettingLink>>, 5> AccountView::Links() const {
    return {{{Kind::GOOGLE_PLAY, m_googleBtn},
             {Kind::FACE_BOOK, FaceBookButton},
             {Kind::LINE, LineButton},
             {Kind::TWITTER, TwitterButton},
             {Kind::EMAIL, m_emailBtn}}};
}

void AccountView::Init() {
    for (const auto& [kind, row] : Links()) {
        row->Object().SetActive(kind == Kind::GOOGLE_PLAY || Project::curProjectInfo()->ContainPlatform(kind));
        row->Link->Init(this, [this, kind] { Link(kind); });
    }
    ShowLinks();
    const auto contents = CustomConfig::ContentsActivationSetting();
    m_channelChangeBtn->SetActive(contents && contents->UseChannelChange());
}

static bool IsLinked(Kind kind) { return std::ranges::count(SocialNetworkManager::userSocialNetworks(), kind) > 0; }

void AccountView::ShowLinks() {
    for (const auto& [kind, row] : Links()) row->Show(IsLinked(kind));
    m_changePWBtn->SetActive(IsLinked(Kind::EMAIL));
}

void AccountView::Link(Kind kind) {
    const auto link = Bound(this, [this, kind](const std::string& id, const std::string& password) {
        SocialNetworkManager::LinkSocialNetwork(kind, id, password, Bound(this, [this](bool success, auto&&...) {
            if (success) ShowLinks();
        }));
    });
    if (kind != Kind::EMAIL) return link("", "");
    OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INPUT_CREATE_ACCOUNT,
                                   std::make_shared<CommonPopup_Input_CreateAccount>(link), UIPriorType::system);
}

void AccountView::ChangePassword() {
    const auto provider = std::dynamic_pointer_cast<EmailSN>(SocialNetworkManager::GetSocialNetwork(Kind::EMAIL));
    if (!provider) return;
    provider->RequestChangePassword([](bool isSuccess, const std::string& message) {
        Debugs::LogWarning(Format("RequestChangePassword : {0} : {1}", isSuccess, message));
        if (!message.empty()) NetworkManager::Instance()->Execute_ErrorPopup(message, {}, {});
    });
}

// Signing out.

void AccountView::AskToLogOut() {
    if (!SocialNetworkManager::userSocialNetworks().empty()) return LogoutProcess();
    OrvaneUIManager::YesNoPopup(cText::GetText(GuestLogoutText), LogoutProcess);
}

void AccountView::LogoutProcess() {
    OrvaneUserSDKInfo::ClearLoginInfo();
    NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT);
}

// Changing the channel.

static void TellWait() {
    const TimeSpan wait = AccountDataManager::Instance()->GetNextChangeChannelTime() - DateTime::UtcNow();
    OrvaneUIManager::YesPopup(
        Format(cText::GetText(WaitText), Format("{0:D2}", wait.Minutes()), Format("{0:D2}", wait.Seconds())));
}

static bool CanMoveFromHere() {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    for (const GameScene* closed :
         {GameScene::House, GameScene::LocalDungeon, GameScene::MultiDungeon, GameScene::Wedding})
        if (scene == closed) return false;
    return !GameSettingsManager::Instance()->IsTimeLimitField;
}

/// Used if there is no other channel: shows a loading screen, but stays on this channel.
static void PretendToMove() {
    const auto screen = [] { return GameSceneManager::Instance()->mapLoadingPageScreen; };
    const auto timer = GlobalDispatchTimer::Instance();
    timer->PushTimerJob([screen] {
        OrvaneUIManager::Instance()->CloseAllUI();
        screen()->Show(true);
    }, 0.35f);
    for (const auto& [delay, progress] : {std::pair(0.8f, 0.3f), {1.3f, 0.6f}, {2.f, 0.9f}, {3.f, 1.f}})
        timer->PushTimerJob([screen, progress] {
            screen()->SetProgress(progress);
            if (progress == 1) screen()->Show(false);
        }, delay);
}

void AccountView::ChangeChannel() {
    const auto account = AccountDataManager::Instance();
    if (PartyManager::Instance()->g_bClientIsOnParty()) return OrvaneUIManager::YesPopup(InPartyText);
    if (!CanMoveFromHere()) return OrvaneUIManager::YesPopup(NotHereText);
    if (account->GetNextChangeChannelTime() > DateTime::UtcNow()) return TellWait();

    const int coolTime = BasisType::RAND_MOVE_SERV_COOLTIME->GetInt() / 1000;
    const auto answered = [this, account, coolTime](const RequestGuard::Answer& answer) {
        if (answer) account->SetNextChangeChannelTime(coolTime * int64_t{1000});
        else if (answer.code == ResultCode::LEFT_COOL_TIME)
            account->SetNextChangeChannelTime(RecordReader("channel", *answer.reply).Get<int64_t>("1"));
        else if (answer.code == ResultCode::NOT_EXISTS) return PretendToMove();
        else return;
        Object().GetInParents<SettingPopup>()->Close();
        if (!answer) TellWait();
    };
    const auto move = [this, answered] { guard.Ask(Protocol::REQUEST_MOVE_SERVER, Keys({}), {}, answered); };
    const std::string question = TimeWords::Filled(MoveText, TimeSpan::FromSeconds(coolTime)),
                      minutes = Format("{0:D2}", coolTime / 60); // the text may contain the minutes as {0}
    OrvaneUIManager::YesNoPopup(Format(question, minutes), Bound(this, move));
}
