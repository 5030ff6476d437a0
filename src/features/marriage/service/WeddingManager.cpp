#include "features/marriage/service/WeddingManager.h"

#include "engine/PerRun.h"
#include "features/marriage/MarriageTexts.h"
#include "features/marriage/service/MarryRingService.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/field/JoinReply.h"
#include "game/hub/FieldPush.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"

using MarryInfo = WeddingManager::MarryInfo;

static constexpr int EngagementOverText = 263858, RingGrownText = 263863;
static constexpr int EngagementCoolHours = 24;

static CurrentUserMarryInfo& OwnMarriage() { return OwnData().CurrentUserMarryInfo; }

static const bool asksAtJoins = OnJoin.Add([] {
    if (OwnMarriage().MarryID > 0) WeddingManager::Instance()->RequestMarryInfoForRefreash();
});

MarryInfo::MarryInfo(const GSObject& reply) {
    const RecordReader read("marriage", reply);
    read("1", MarryID);
    Step = MarryStep{read.Get<uint8_t>("2")};
    if (IsOver()) {
        read("dm", DivorceMessage);
        return;
    }
    read("3", FromUserID)("4", FromCharacterID)("5", FromUserName);
    read("6", ToUserID)("7", ToCharacterID)("8", ToUserName);
    read("10", RingID)("11", RingEXP)("12", RingMatCounts)("ms", IsAlreadyReady);
    (Step == MarryStep::Marry ? WeddingDate : RemainDate) = CommonUtil::LongToDateTime(read.Get<int64_t>("9"));
}

// Marriage data.

static const ItemGameData* RingOf(int id) { return ItemDataManager::Instance()->GetItemData(id); }

FIELD_PUSH(MARRY_INFO, ResponseMarryInfo) {
    const MarryInfo info(*push);
    OwnData().IsAlreadyMarry = info.IsAlreadyReady;
    CurrentUserMarryInfo& own = OwnMarriage();
    if (info.IsOver()) {
        // otherwise the server has sent the cooldown at the join
        const bool hasJustEnded = own.MarryRing.Item != nullptr;
        if (hasJustEnded) own.ProposeCoolTime = ServerTime().AddHours(EngagementCoolHours);
        WeddingManager::ForgetMarriage();
    } else {
        own.MarryID = info.MarryID;
        SetMarryRing(own.MarryRing, RingOf(info.RingID), info.RingEXP);
        own.MarryRing.MaterialCounts = info.RingMatCounts;
        own.IsMarried = info.Step == WeddingManager::MarryStep::Marry;
        own.WeddingDate = info.WeddingDate;
        own.FromUserName = info.FromUserName;
        own.ToUserName = info.ToUserName;
    }
    CharacterManager::Instance()->CalculateStat(); // also removes the stats of a lost ring
}

/// If several callers request the record at the same time, they share one request, since the server only accepts one at
/// a time.
static void AskForRecord(std::function<void(const RequestGuard::Answer&)> onAnswer) {
    static PerRun<RequestGuard> guard;
    static PerRun<std::vector<std::function<void(const RequestGuard::Answer&)>>> askers;
    askers->push_back(std::move(onAnswer));
    guard->Ask(Protocol::MARRY_INFO, Keys({}), {}, [](const RequestGuard::Answer& answer) {
        for (const auto& tell : std::exchange(*askers, {})) tell(answer);
    });
}

GSPromise<Record> WeddingManager::RequestMarryInfo() {
    const GSPromise<Record> promise;
    AskForRecord([promise](const RequestGuard::Answer& answer) {
        promise.Complete(bool(answer), answer.reply);
        if (answer.code == ResultCode::NOT_EXISTS) OrvaneUIManager::YesPopup(MarriageTexts::NoMarriage);
    });
    return promise;
}

void WeddingManager::CloseWindows() {
    CommonUtil::CloseUIByType({UIControlType::WINDOW_CHARACTER_INFO, UIControlType::GAME_POPUP_RING_LEVEL_UP,
                               UIControlType::GAME_POPUP_MARRY_DIVORCE, UIControlType::GAME_POPUP_RING_UPGRADE});
}

void WeddingManager::ForgetMarriage() {
    for (const auto& each : CharacterManager::Instance()->GetAllUserCharacterDatas())
        if (each->Name() == OwnMarriage().FromUserName || each->Name() == OwnMarriage().ToUserName)
            each->IsAlreadyMarry = false;
    OwnData().IsAlreadyMarry = false;
    OwnMarriage().Reset();
}

static void TellOfEnd(const MarryInfo& info) {
    if (!info.IsOver()) return;
    WeddingManager::CloseWindows();
    if (info.Step == WeddingManager::MarryStep::DivorceEngagement) return OrvaneUIManager::YesPopup(EngagementOverText);
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_MARRY_DIVORCE_RESULT);
    request->Put("IS_AGREED", false);
    request->Put("MESSAGE", CustomTextMesh::StripSymbols(info.DivorceMessage));
    OrvaneUIManager::OpenUIControl(request);
}

void WeddingManager::RequestMarryInfoForRefreash() {
    if (GameSceneManager::Instance()->CurScene() == GameScene::Lobby) return;
    AskForRecord([](const RequestGuard::Answer& answer) {
        if (answer) TellOfEnd(MarryInfo(*answer.reply));
    });
}

FIELD_PUSH(RESULT_MARRY_INFO_CHANGE, ResponseMarryInfoChange) {
    WeddingManager::Instance()->RequestMarryInfoForRefreash();
}

// Ending the engagement.

void WeddingManager::RequestDivorceEngagement() {
    Protocol::MARRY_ENGAGEMENT_CANCEL->Send([](bool isSuccess, const Record&, const ResultCode*) {
        if (!isSuccess) Debugs::Log("실패케이스, 아직 핸들링 된 것 없음");
    });
}

FIELD_PUSH(MARRY_ENGAGEMENT_CANCEL, ResponseDivorceEngagement) {
    WeddingManager::ForgetMarriage();
    OwnMarriage().ProposeCoolTime = ServerTime().AddHours(EngagementCoolHours);
    CharacterManager::Instance()->CalculateStat();
    CommonUtil::CloseUIByType(UIControlType::WINDOW_CHARACTER_INFO);
}

// Ring.

void WeddingManager::RequestRingLevelUp(int64_t itemNo, int useCount) {
    static PerRun<RequestGuard> guard; // so that a double tap only feeds the ring once
    guard->Ask(Protocol::MARRY_RING_ENCHANT, Keys({{"1", itemNo}, {"2", useCount}}), {},
               [](const RequestGuard::Answer& answer) {
                   if (answer.code == ResultCode::NOT_EXISTS) OrvaneUIManager::YesPopup(MarriageTexts::NoMarriage);
               });
}

FIELD_PUSH(MARRY_RING_ENCHANT, ResponseRingLevelUp) {
    const RecordReader read("ring", *push);
    MarryRing& ring = OwnMarriage().MarryRing;
    if (read.Has("1") && read.Has("2") && read.Has("3")) {
        const auto serial = read.Get<int64_t>("1");
        const int used = read.Get<int>("2");
        SetMarryRing(ring, ring.Item, read.Get<int>("3"));
        auto& bag = OwnData().CharItemInfo;
        bag.RemoveUserItemData(bag.GetUserItemByTempKey(serial), static_cast<int16_t>(used));
        OrvaneUIManager::YesPopup(RingGrownText);
    } else {
        SetMarryRing(ring, RingOf(read.Get<int>("4")), read.Get<int>("5"));
        OrvaneUIManager::YesPopup(MarriageTexts::NewRing);
    }
    CharacterManager::Instance()->CalculateStat();
}
