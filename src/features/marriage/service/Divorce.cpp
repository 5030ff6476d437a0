// Ending a marriage: either both agree within 30 seconds, or one of them forces it.
#include "engine/Format.h"
#include "engine/PerRun.h"
#include "features/marriage/MarriageTexts.h"
#include "features/marriage/service/WeddingManager.h"
#include "features/marriage/ui/PopupLimitTimer.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/hub/FieldPush.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/Protocol.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/popups/MessagePopups.h"
#include "ground/ui/widgets/popups/OneAnswer.h"
#include "user/items/UserItemData.h"

static constexpr int Seconds = 30, WaitingText = 950033, QuestionText = 950034, NoForceText = 950036,
                     PartnerGoneText = 263857;

static bool IsOver() { return !OwnData().IsAlreadyMarry; }
static bool InLobby() { return GameSceneManager::Instance()->CurScene() == GameScene::Lobby; }

static void EndMarriage(int64_t nextProposal) {
    if (!InLobby()) {
        const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_MARRY_DIVORCE_RESULT);
        request->Put("IS_AGREED", true);
        OrvaneUIManager::OpenUIControl(request);
    }
    WeddingManager::ForgetMarriage();
    OwnData().CurrentUserMarryInfo.ProposeCoolTime = CommonUtil::LongToDateTime(nextProposal);
    CharacterManager::Instance()->CalculateStat();
    WeddingManager::Instance()->RequestMarryInfoForRefreash();
    WeddingManager::CloseWindows();
}

// By agreement.

static PerRun<Ref<OrvaneUIControl>> waiting; // popup shown while waiting for the partner's answer
static PerRun<PopupLimitTimer> waitingTimer, questionTimer;

/// Shows the remaining seconds in the popup. Closes it at 0, or when the marriage has ended in another way.
static void CountDown(PopupLimitTimer& timer, Ref<MessagePopup> popup, int textId, const std::string& message = {}) {
    timer.Start(
        popup, Seconds,
        [=](int left) {
            if (IsOver()) return popup->Close();
            popup->SetMessage(FilledText(
                textId, {{ReplacingValueType::VALUE, message}, {ReplacingValueType::SECOND, Format("{0:00}", left)}}));
        },
        [popup] { popup->Close(); });
}

static void StopWaiting() {
    if (const auto popup = std::exchange(*waiting, nullptr)) popup->CloseIfNotDestoried();
}

void WeddingManager::RequestDivorce(const std::string& message) {
    if (message.empty()) return;
    StopWaiting();
    if (const auto popup = As<MessagePopup>(OrvaneUIManager::YesPopup(""))) {
        popup->imageTextYes->Object().Parent()->SetActive(false); // the player can only wait
        CountDown(*waitingTimer, popup, WaitingText);
        *waiting = popup;
    }
    const auto refused = [](const ResultCode* code) {
        StopWaiting();
        if (code == ResultCode::NOT_EXISTS) OrvaneUIManager::YesPopup(MarriageTexts::NoMarriage);
        if (code == ResultCode::INVITE_FAIL_NOT_FRIEND) OrvaneUIManager::YesPopup(PartnerGoneText);
    };
    const bool isSent = Protocol::MARRY_DIVORCE_REQUEST->Send(
        Keys({{"1", message}}), [refused](bool isSuccess, const Record&, const ResultCode* code) {
            if (!isSuccess) refused(code);
        });
    if (!isSent) refused(nullptr);
}

FIELD_PUSH(RESULT_DIVORCE_REQUEST, ResponseDivorceRequestResult) {
    if (InLobby()) return;
    const std::string message = CustomTextMesh::StripSymbols(push->GetString("1"));
    const OneAnswer answer([](bool isYes) {
        if (!IsOver()) WeddingManager::Instance()->RequestDivorceResponse(isYes);
    });
    const auto popup = As<MessagePopup>(OrvaneUIManager::YesNoPopup("", [answer] { answer(true); }));
    answer.EndsWith(popup);
    if (popup) CountDown(*questionTimer, popup, QuestionText, message);
}

void WeddingManager::RequestDivorceResponse(bool isAccepted) {
    Protocol::MARRY_DIVORCE_RESPONSE->Send(Keys({{"1", isAccepted}}), [](bool, const Record&, const ResultCode* code) {
        if (code == ResultCode::NOT_IN_PROGRESS) OrvaneUIManager::YesPopup(MarriageTexts::TooLate);
        if (code == ResultCode::NOT_EXISTS) OrvaneUIManager::YesPopup(MarriageTexts::NoMarriage);
    });
}

FIELD_PUSH(MARRY_DIVORCE_RESPONSE, ResponseDivorceResponse) {
    if (push->ContainsKey("1")) EndMarriage(push->GetLong("1"));
}

FIELD_PUSH(RESULT_DIVORCE_RESPONSE, ResponseDivorceResponseResult) {
    StopWaiting();
    if (push->GetBool("1")) EndMarriage(push->GetLong("2"));
}

// Forced.

void WeddingManager::RequestForcedDivorce(const std::string& message, std::shared_ptr<UserItemData> oblivionPotion) {
    if (message.empty()) return;
    const Record request = Keys({{"1", message}});
    if (oblivionPotion) request->PutLong("2", oblivionPotion->m_nNo);
    static PerRun<RequestGuard> guard;
    guard->Ask(Protocol::MARRY_DIVORCE_FORCE, request, {}, [](const RequestGuard::Answer& answer) {
        const ResultCode* code = answer.code;
        if (code == ResultCode::NOT_ENOUGHT_COUNT || code == ResultCode::LEFT_COOL_TIME)
            OrvaneUIManager::YesPopup(NoForceText);
        if (code == ResultCode::NOT_IN_PROGRESS) OrvaneUIManager::YesPopup(MarriageTexts::TooLate);
        if (code == ResultCode::NOT_EXISTS) OrvaneUIManager::YesPopup(MarriageTexts::NoMarriage);
    });
}

FIELD_PUSH(MARRY_DIVORCE_FORCE, ResponseForcedDivorce) {
    const RecordReader read("divorce", *push);
    const auto nextProposal = read.Get<int64_t>("1");
    if (read.Has("2")) {
        auto& bag = OwnData().CharItemInfo;
        bag.RemoveUserItemData(bag.GetUserItemByTempKey(read.Get<int64_t>("2")), 1);
    }
    EndMarriage(nextProposal);
}
