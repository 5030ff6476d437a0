// The wedding hall: opening it, inviting guests, entering, leaving, and returning after a lost connection.
#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Numbers.h"
#include "engine/PerRun.h"
#include "engine/device/Preferences.h"
#include "features/marriage/ceremony/GameScene_Wedding.h"
#include "features/marriage/service/WeddingManager.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/hub/FieldPush.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/travel/CommonUtilScene.h"
#include "game/travel/WayOut.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/CatchAndLog.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/net/AuthServerList.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/PriorityQueueingType.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/character/OwnData.h"
#include "user/character/PlayerNames.h"
#include "user/records/DCharMultiInfo.h"

namespace {

/// The message for an error code. Other codes have no message.
struct Refusal {
    const ResultCode* code;
    int text;
};

constexpr int HallOpenText = 263862, InvitationSentText = 263859, CoupleInvitedText = 263860, BusyText = 263848,
              OtherServerText = 263849, NoServerText = 263770, WeddingOverText = 263852;

void TellRefusal(const ResultCode* code, std::initializer_list<Refusal> refusals) {
    for (const Refusal& each : refusals)
        if (each.code == code) return OrvaneUIManager::YesPopup(each.text);
}

} // namespace

WeddingInfo::WeddingInfo(const GSObject& wedding, ::WeddingStep step, std::shared_ptr<GSArray> activeMonsters,
                         std::shared_ptr<GSArray> dualPlayer, bool isGroomReady, bool isBrideReady)
    : WeddingStep(step), ActiveMonsters(std::move(activeMonsters)), DualPlayer(std::move(dualPlayer)),
      IsGoomReady(isGroomReady), IsBrideReady(isBrideReady) {
    const RecordReader read("wedding", wedding);
    read("1", MarryID)("2", FromUserID)("3", FromCharacterID)("4", ToUserID)("5", ToCharacterID);
    read("6", FromCharacterName)("7", ToCharacterName)("pci", FromUserClothID)("sci", ToUserClothID);
}

// Opening.

void WeddingManager::RequestOpenWeddinHall() {
    constexpr int onlyEngagedText = 263843;
    Protocol::MARRY_WEDDING_HALL_CREATE->Send([](bool isSuccess, const Record&, const ResultCode* code) {
        if (isSuccess) return CommonUtil::CloseUIByType(UIControlType::WINDOW_CHARACTER_INFO);
        if (code == ResultCode::NOT_IN_PROGRESS) return OrvaneUIManager::YesPopup(onlyEngagedText);
        Debugs::Log(Format("Unhandled Fail Case : {0}", code ? code->Key : -1));
    });
}

/// The couple enters in the same way as their guests, so this reply doesn't describe the room yet.
FIELD_RESULT(MARRY_WEDDING_HALL_CREATE, ResponseCreateWeddingHall) {
    NetworkManager::Instance()->StopWaitingPriorityQueueing(PriorityQueueingType::Open_WeddingHall, 1);
    if (!isSuccess || !push->ContainsKey("1") || !push->ContainsKey("2")) return;
    OrvaneUIManager::YesPopup(HallOpenText, [server = push->GetInt("1"), marriage = push->GetInt("2")] {
        WeddingManager::Instance()->RequestWeddingHallEnter(server, marriage);
    });
}

// The time of entering is stored separately, since the format of the saved invitation is fixed.

static constexpr const char* SinceSuffix = "_SINCE";

static int MinuteNow() { return static_cast<int>(Clock::UtcMilliseconds() / 60'000); }

// Entering. For a hall on another game server, the client first switches to that server. There the player confirms a
// message, and the request is sent again.

/// Waits until the map has loaded, since the player couldn't read or answer the popup during loading.
static Routine AskOnceThere(int cid, std::function<void()> enter) {
    while (IsOnTheWay()) co_yield nullptr;
    if (const auto own = FindOwnData(); own && own->CID == cid) OrvaneUIManager::YesPopup(OtherServerText, enter);
}

bool WeddingManager::RequestWeddingHallEnter(int serverKey, int marryID) {
    if (OwnChannel().IsMoving()) {
        OrvaneUIManager::YesPopup(BusyText);
        return false;
    }
    OwnChannel().OnRequest();
    Preferences::SetText(InvitationKey(), Format("{0},{1}", serverKey, marryID));
    Preferences::SetInt(InvitationKey() + SinceSuffix, MinuteNow());
    auto& onOtherServer = NetworkManager::Instance()->OnCompleteChangeServer;
    onOtherServer.RemoveOwner(this);
    onOtherServer.Add(this, [=, this] {
        const auto enter = [=, this] { RequestWeddingHallEnter(serverKey, marryID); };
        CoroutineManager::Instance()->AddCoroutine(this, AskOnceThere(OwnData().CID, enter));
    });
    const auto answered = [this](bool isSuccess, const Record&, const ResultCode* code) {
        NetworkManager::Instance()->OnCompleteChangeServer.RemoveOwner(this);
        if (isSuccess) return;
        TellRefusal(code, {{ResultCode::ALREADY_EXISTS, 263850},
                           {ResultCode::NOT_ENOUGHT_COUNT, 263851},
                           {ResultCode::NOT_EXISTS, WeddingOverText},
                           {ResultCode::IMPOSSIBLE, 263853},
                           {ResultCode::PLAYER_ALREADY_DIE, ResultCode::PLAYER_ALREADY_DIE->msgID()}});
        RemoveInvitationInfo();
        OwnChannel().OnRefused();
    };
    if (!Protocol::MARRY_WEDDING_HALL_ENTER->Send(Keys({{"1", serverKey}, {"2", marryID}}), answered))
        answered(false, nullptr, nullptr);
    return true;
}

FIELD_RESULT(RESULT_WEDDING_HALL_CHANGE_SERVER, ResponseChangeServer) {
    if (isSuccess) NetworkManager::Instance()->Execute_ChangeServer(push, false);
    else OrvaneUIManager::YesPopup(NoServerText);
}

/// Reads the data of the wedding, including whether the couple is ready.
static WeddingInfo ReadHall(const Record& push) {
    const GSObject& wedding = *push->GetGSObject("8");
    const RecordReader read("wedding hall", *push);
    const int groom = wedding.GetInt("3"), bride = wedding.GetInt("5");
    bool groomReady = false, brideReady = false;
    for (const Record& each : read.Objects("2")) {
        const RecordReader guest("guest", *each);
        const Record look = guest.Or<Record>("a", {});
        if (!look || !guest.Get<bool>("r")) continue;
        const int cid = MultiGameManager::CreateCharMultiInfo(*look).cid;
        if (cid == groom) groomReady = true;
        else if (cid == bride) brideReady = true;
    }
    return {wedding, WeddingStep{read.Get<uint8_t>("9")}, read.Or<std::shared_ptr<GSArray>>("10", {}),
            read.Or<std::shared_ptr<GSArray>>("11", {}), groomReady, brideReady};
}

/// Leaves the hall if the wedding can't be shown.
static void GiveUp(MultiGameManager& hub) {
    hub.channelInfo.isWaitingMapLoad = false; // or else the reply to the leave request would be delayed
    WayOut::NeedsNoConsent();
    WeddingManager::Instance()->RequestExitWeddingHall();
}

static void BeginWedding(MultiGameManager& hub, const Record& push) try {
    const int code = RecordReader("wedding hall", *push).Get<int>("7");
    const MAPDATA* map = MapDataManager::Instance()->GetMAPData(
        code / 100, code % 100, [code] { Debugs::LogError(Format("맵 정보를 찾을 수 없습니다. : {0}", code)); });
    if (!map) return GiveUp(hub);
    const WeddingInfo wedding = ReadHall(push);
    CatchAndLog("the wedding's guests", [&] { CommonUtil::ProcessAllCharacterInfo(push); });
    GameScene_Wedding::Current()->InitWeddingHall(wedding);
    hub.requestMapData = RequestMapData(*map);
    const auto present = RecordReader("wedding hall", *push).Objects("2"); // the player's own record is the last one
    if (!present.empty())
        hub.requestMapData.mapX = static_cast<int>(RecordReader("guest", *present.back()).Get<float>("x"));
    hub.ProcessStartGame();
} catch (...) {
    PlatformLog::CurrentException("a wedding hall");
    GiveUp(hub);
}

FIELD_PUSH(RESULT_WEDDING_HALL_ALL_CHARINFO, ResponseWeddingHallAllCharacterInfo) {
    CommonUtil::ProcessChannelInfo(push);
    hub.OnPlayerExit();
    CharacterManager::Instance()->RemoveAllCharGameObjects(false);
    MonsterSpawnManager::Instance()->ForgetMonsterSyncData();
    GameSceneManager::Instance()->LoadScene(GameScene::Wedding, [&hub, push] { BeginWedding(hub, push); });
}

// Other players enter and leave.

FIELD_PUSH(RESULT_ENTER_WEDDING_HALL, ResponseUserEnter) {
    const auto hall = GameScene_Wedding::Current(); // null if the player has left in the meantime
    if (!hall || !push->ContainsKey("1")) return;
    if (const auto entered = hub.ProcessCharInfoPacket(push->GetGSObject("1"), false, 0))
        hall->OnOtherCharacterEnter(entered);
}

FIELD_PUSH(RESULT_EXIT_WEDDING_HALL, ResponseUserExit) {
    const int cid = push->GetInt("1");
    if (const auto hall = GameScene_Wedding::Current(); hall && hall->OnOtherCharacterExit(cid))
        hub.RemoveExitUser(cid);
}

// Invitations.

/// The server only accepts one invitation at a time.
static Routine InviteInTurn(Record guest) {
    while (Protocol::MARRY_WEDDING_HALL_INVITE->IsRequesting()) co_yield nullptr;
    Protocol::MARRY_WEDDING_HALL_INVITE->Send(guest, [](bool, const Record&, const ResultCode* code) {
        TellRefusal(code, {{ResultCode::NOT_ENOUGHT_COUNT, 263855}, {ResultCode::INVITE_FAIL_NOT_FRIEND, 262402}});
    });
}

void WeddingManager::RequestInviteUser(int uid, int cid) {
    CoroutineManager::Instance()->AddCoroutine(this, InviteInTurn(Keys({{"1", uid}, {"2", cid}})));
}

FIELD_PUSH(MARRY_WEDDING_HALL_INVITE, ResponseWeddingHallInvite) { OrvaneUIManager::YesPopup(InvitationSentText); }

FIELD_PUSH(RESULT_WEDDING_HALL_INVITE, WeddingHallInvited) {
    if (GameSceneManager::Instance()->CurScene() != GameScene::Field ||
        GameSettingsManager::Instance()->IsTimeLimitField)
        return;
    const int server = push->GetInt("1"), marriage = push->GetInt("2");
    const int groom = push->GetInt("3c"), bride = push->GetInt("4c");
    const std::function<void()> enter = [=] { WeddingManager::Instance()->RequestWeddingHallEnter(server, marriage); };
    if (IsOwnCharacter(groom) || IsOwnCharacter(bride)) {
        OrvaneUIManager::YesNoPopup(cText::GetText(CoupleInvitedText), enter);
        return;
    }
    const auto card = std::make_shared<CreateData>(UIControlType::GAME_POPUP_WEDDING_INVITATION);
    card->Put("groomName", PlayerNames::Full(push->GetString("3"), groom));
    card->Put("brideName", PlayerNames::Full(push->GetString("4"), bride));
    card->Put("yesClick", enter);
    OrvaneUIManager::OpenUIControl(card);
}

// Leaving.

static void StayInside() {
    OwnChannel().OnRefused();
    if (GameScene_Wedding::Current()) WayOut::LeadsOnFromRefusal();
}

void WeddingManager::RequestExitWeddingHall() {
    if (GameSceneManager::Instance()->CurScene() != GameScene::Wedding ||
        Protocol::MARRY_WEDDING_HALL_EXIT->IsRequesting())
        return;
    RemoveInvitationInfo();
    OwnChannel().OnRequest(); // sent even while another request is pending, since the player must be able to leave
    const auto answered = [](bool, const Record&, const ResultCode* code) {
        TellRefusal(code, {{ResultCode::NOT_USED_COMMAND, 263854}});
    };
    if (!Protocol::MARRY_WEDDING_HALL_EXIT->Send(answered)) StayInside();
}

/// Even after a refusal, the player leaves if the reply contains a destination.
FIELD_RESULT(MARRY_WEDDING_HALL_EXIT, ResponseExitWeddingHall) {
    if (!push || !push->ContainsKey("1") || !push->ContainsKey("2") || !push->ContainsKey("3")) return StayInside();
    if (OwnChannel().OnRequest()) { // the player hasn't asked to leave: the couple has separated
        WeddingManager::Instance()->RemoveInvitationInfo();
        OrvaneUIManager::YesPopup(WeddingOverText);
    }
    CharacterManager::Instance()->RemoveAllCharGameObjects(false);
    CommonUtil::ProcessExitToField(push);
    CharacterManager::Instance()->SetCanControlAllCharacter(true);
    GameSceneManager::Instance()->LoadScene(GameScene::Field);
}

// Returning after a lost connection.

std::string WeddingManager::InvitationKey() const {
    return "INVITED_WEDDING_ROOM_KEY" + AuthServerList::defaultUserConfiguration() + std::to_string(OwnData().CID);
}

void WeddingManager::RemoveInvitationInfo() {
    Preferences::Remove(InvitationKey());
    Preferences::Remove(InvitationKey() + SinceSuffix);
}

/// Whether the hero entered the hall longer ago than any wedding lasts. If the time of entering wasn't saved, the time
/// of the first call counts instead.
static bool IsLongAgo(const std::string& sinceKey) {
    constexpr int longestWedding = 3 * 60;
    if (!Preferences::Has(sinceKey)) Preferences::SetInt(sinceKey, MinuteNow());
    return std::abs(MinuteNow() - Preferences::GetInt(sinceKey)) >= longestWedding;
}

bool WeddingManager::GetInvitationInfo(int& serverKey, int& marryID) {
    serverKey = marryID = 0;
    if (!Preferences::Has(InvitationKey())) return false;
    const std::string saved = Preferences::GetText(InvitationKey());
    const size_t comma = saved.find(',');
    int server, marriage;
    if (comma == saved.npos || !TryParse(saved.substr(0, comma), server) ||
        !TryParse(saved.substr(comma + 1, saved.find(',', comma + 1) - comma - 1), marriage) ||
        IsLongAgo(InvitationKey() + SinceSuffix)) {
        RemoveInvitationInfo();
        return false;
    }
    serverKey = server;
    marryID = marriage;
    return true;
}
