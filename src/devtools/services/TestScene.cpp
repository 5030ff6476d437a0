/*
 * Drives the NearbyMsgManager by hand and shows what it reports. OnStart connects the manager's
 * events; InitApi then starts the service, and its success event leads to StartApi, which
 * subscribes and schedules the publishing of the own account. Users who come or go cause the list
 * to be printed again, both to the log and to its own text. Received invitations are answered by a
 * delayed routine. Delayed work runs through the CoroutineManager, with this object as its owner.
 */
#include "devtools/services/TestScene.h"

#include "engine/Errors.h"
#include "engine/Fields.h"
#include "engine/Json.h"
#include "engine/Numbers.h"
#include "engine/draw/Screen.h"
#include "game/friends/NearbyMsgManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(TestScene);

static constexpr int TextNearby = 263062;
// In seconds. The log message in OnRequestInviteFriend names the two seconds in its text, so
// change both together.
static constexpr float PublishDelay = 1, AnswerDelay = 2;

void TestScene::NameFields(Fields& f) {
    f("apiKey", apiKey);
    f("textMessageBar", textMessageBar);
    f("textUserInterface", textUserInterface);
    f("senderCid", senderCid);
    // Actions take no arguments, so this one calls InviteSender, which passes the senderCid field
    // to TestInvited.
    f.Action("TestInvited", &TestScene::InviteSender);
    f.Action("InitApi", &TestScene::InitApi);
    f.Action("ReStartAccount", &TestScene::ReStartAccount);
    f.Action("InviteAll", &TestScene::InviteAll);
    f.Action("PrintNearbyUserList", &TestScene::PrintNearbyUserList);
    f.Action("ClearLog", &TestScene::ClearLog);
    f.Action("NearbyApiClose", &TestScene::NearbyApiClose);
    f.Action("TestCase", &TestScene::TestCase);
}

void TestScene::OnStart() {
    Screen::Resize(1280, 720);
    SetupEvents();
}

void TestScene::OnDestroy() {
    // The manager may already be gone when the scene is torn down, hence the check that the other
    // methods do without.
    if (const auto manager = NearbyMsgManager::Instance()) manager->StopNearby();
}

void TestScene::SetupEvents() {
    Log("SetupEvents...");
    // The events must be connected before InitApi is called, or the first success or failure would
    // go unnoticed and StartApi would not run.
    NearbyMsgManager& manager = *NearbyMsgManager::Instance();
    manager.g_OnAddedUser.Add(this, &TestScene::OnAddedUser);
    manager.g_OnRemovedUser.Add(this, &TestScene::OnRemovedUser);
    manager.g_OnNearbySuccess.Add(this, &TestScene::OnNearbySuccess);
    manager.g_OnNearbyFail.Add(this, &TestScene::OnNearbyFail);
    manager.g_OnLog.Add(this, &TestScene::Log);
    manager.g_OnRequestInviteFriend.Add(this, &TestScene::OnRequestInviteFriend);
    manager.g_OnResultInviteFriend.Add(this, &TestScene::OnResultInviteFriend);
}

// What is shown. Names have already been escaped.

void TestScene::Log(const std::string& strMsg) { textMessageBar->SetText(textMessageBar->Text() + strMsg + "\n"); }
void TestScene::ClearLog() { textMessageBar->SetText(""); }

void TestScene::PrintNearbyUserList() {
    constexpr const char* end = "*** *** *** *** *** ***";
    // Collects the same lines as the log, but replaces the text at the end instead of adding to
    // it, so textUserInterface shows just the current users.
    std::string list = cText::GetText(TextNearby) + "\n";
    Log("*** 현재 유저 리스트 ***");
    for (const auto& each : NearbyMsgManager::Instance()->g_NearbyUserList) {
        Log(each->GetInfoString());
        list += each->GetInfoString() + "\n";
    }
    Log(end);
    textUserInterface->SetText(list + end + "\n");
}

// The service.

/// Logs an AbsentError instead of passing it on.
static void Logged(TestScene& scene, const std::function<void()>& work) try {
    // Only an AbsentError is caught; other exceptions still reach the caller.
    work();
} catch (const AbsentError& error) {
    scene.Log(error.what());
}

void TestScene::InitApi() {
    NearbyMsgManager::Instance()->Log("InitApi...");
    NearbyMsgManager::Instance()->Init(apiKey);
}

void TestScene::CloseApi() {
    Log("CloseApi...");
    Logged(*this, [] { NearbyMsgManager::Instance()->StopNearby(); });
}

void TestScene::StartApi() {
    Log("[Nearby-Api시작] Nearby Api를 시작합니다.");
    Logged(*this, [this] {
        // If this throws an AbsentError, ReStartAccount is skipped as well, so no account is
        // published without a subscription.
        NearbyMsgManager::Instance()->StartSubscription();
        ReStartAccount();
    });
}

void TestScene::ReStartAccount() {
    // Publishing waits for PublishDelay, so StartApi returns before StartRoutine has run.
    CoroutineManager::Instance()->AddCoroutine(this, StartRoutine(), PublishDelay, true);
}

Routine TestScene::StartRoutine() {
    Log("[Nearby-계정정보전송] 자신의 계정정보 Publish를 시작합니다.");
    // May be null while no account is loaded; the log line then ends after its label.
    const auto own = NearbyAccountData::Own();
    Log("[Nearby-데이터변환] " + (own ? own->GetInfoString() : ""));
    // Needs its own Logged: by the time this runs, the one in StartApi has long returned and can't
    // catch anything.
    Logged(*this, [] { NearbyMsgManager::Instance()->JoinUser(); });
    // The yield makes this function a coroutine, as its return type requires; there is no further
    // step after it. The same goes for the other routines here.
    co_yield nullptr;
}

Routine TestScene::iphoneStartApi() {
    // OnNearbyFail sets the flag, so after a reported failure this no longer starts the service.
    if (!iOSFailReceive) StartApi();
    co_yield nullptr;
}

void TestScene::OnNearbySuccess() {
    StartApi();
    PrintNearbyUserList();
}

void TestScene::OnNearbyFail() {
    iOSFailReceive = true;
    CloseApi();
    PrintNearbyUserList();
}

// Players.

void TestScene::OnAddedUser(const std::shared_ptr<NearbyAccountData>& data) {
    Log("[Nearby-Find] 새로운 유저 발견! " + data->GetInfoString());
    // A change of a user's friend state doesn't alter the list itself, so it needs a subscription
    // of its own to refresh what is shown.
    data->m_OnChangeFriendState.Add(this, &TestScene::PrintNearbyUserList);
    PrintNearbyUserList();
}

void TestScene::OnRemovedUser(const std::shared_ptr<NearbyAccountData>& data) {
    Log("[Nearby-Lost] 유저가 떠났습니다! " + data->GetInfoString());
    PrintNearbyUserList();
}

void TestScene::InviteAll() {
    Log("[Nearby-전부초대] 전부 초대메세지 보냄");
    if (!NearbyAccountData::Own()) return;
    // Loops over a copy, so that the loop stays valid even if an invitation changes the manager's
    // list.
    for (const auto& each : std::vector(NearbyMsgManager::Instance()->g_NearbyUserList))
        NearbyMsgManager::Instance()->InviteFriend(each->m_nCid);
}

void TestScene::TestInvited(int nSenderCid) {
    const auto own = NearbyAccountData::Own();
    if (!own) return;
    NearbyMsgManager& manager = *NearbyMsgManager::Instance();
    // The own account is the target and nSenderCid the sender, as in a message that another player
    // would have sent.
    const Json::Map invitation{{"m_nSenderCid", nSenderCid}, {"m_nTargetCid", own->m_nCid}};
    // Packs the invitation and hands it to the manager's receiving side, so the simulated one
    // takes the path of a received message instead of calling OnRequestInviteFriend directly.
    manager.ReceiveFindMessages(manager.DataToPacket(NearbyMsgManager::Packet::REQUSET_INVITE_FRIEND, invitation));
    manager.UpdatePassKey();
}

void TestScene::OnRequestInviteFriend(int nCid) {
    Log(Format("[Nearby-초대받음] 대상({0}) 으로부터 친구초대를 받았습니다.", nCid));
    Log("[Nearby-지연수락] 2초 대기 후 요청 수락 및 거절 여부를 통보합니다.");
    CoroutineManager::Instance()->AddCoroutine(this, DealyedAccept(nCid), AnswerDelay, true);
}

Routine TestScene::DealyedAccept(int nCid) {
    // The account is checked when the delay is over, not when the invitation arrives. Without an
    // account no answer is sent.
    if (NearbyAccountData::Own()) NearbyMsgManager::Instance()->AcceptFriend(nCid, Random::Range(0, 2) == 0);
    co_yield nullptr;
}

void TestScene::OnResultInviteFriend(int nCid, bool bAccept) {
    Log(Format("[Nearby-초대결과] 대상({0}) 이 초대를 {1}했습니다!", nCid, bAccept ? "수락" : "거절"));
}
