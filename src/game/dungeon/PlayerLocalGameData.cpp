#include "game/dungeon/PlayerLocalGameData.h"

#include "game/dungeon/DungeonEntries.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/EventManager.h"
#include "game/hub/MultiGameManager.h"
#include "game/party/PartyManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

static constexpr int CannotEnterText = 261835;

static DateTime TimeAt(int64_t milliseconds) { return CommonUtil::LongToDateTime(milliseconds); }

bool PlayerLocalGameData::needUpdate() const { return updatedTime.Date() != ServerTime().Date(); }

void PlayerLocalGameData::Update(const Record& reply) {
    Read({"a solo dungeon's state", *reply}); // read the reply first, so that a malformed one changes nothing
    gsObj = reply;
    updatedTime = ServerTime();
}

void PlayerLocalGameData::SetPoint(int value) { curPoint = std::clamp(value, 0, std::max(maxPoint, 0)); }

bool PlayerLocalGameData::Refuse(int textId, bool createPopUp) {
    if (createPopUp) OrvaneUIManager::YesPopup(cText::GetText(textId), {}, UIPriorType::system);
    return false;
}

static void CountClear(const AchieveContentType* goal) {
    EventManager::Instance()->CheckGoalEventCount(goal, 1);
    DungeonEntries::UpdateDungeonInducing();
}

// The tower.

void PlayerLocalGameData_InfiniteTower::Read(const RecordReader& reply) {
    const bool inSeason = !reply.Has("3");
    maxPoint = BasisType::MAX_MONSTER_TOWER_POINT->GetInt();
    TicketReloadTime = BasisType::MAX_MONSTER_TOWER_POINT_GAP_SEC->GetInt();
    if (!inSeason) {
        const int wait = reply.Get<int>("3");
        InSeason = false;
        nextSeasonDate = wait < 0 ? DateTime() : ServerTime().AddMilliseconds(wait);
        return;
    }
    const RecordReader season("the tower's season", *reply.Get<Record>("1"));
    EndSeasonTime = TimeAt(season.Get<int64_t>("5"));
    Resource_id = season.Get<int>("3");
    InfiniteTowerDataManager::Instance()->SetMonsterTowerList(Resource_id);
    floor = static_cast<int>(reply.Objects("2").size());
    SetPoint(reply.Get<int>("5"));
    if (curPoint < maxPoint) nextTicketGettableTime = ServerTime().AddSeconds(reply.Get<int>("6"));
    InSeason = true;
    if (curPoint == 0) StartUpdateDungeonInducing();
}

int PlayerLocalGameData_InfiniteTower::BestTime(int towerFloor) const {
    if (gsObj)
        for (const Record& clear : RecordReader("the tower's clears", *gsObj).Objects("2"))
            if (clear->GetShort("3") == towerFloor) return clear->GetInt("4");
    return -1;
}

bool PlayerLocalGameData_InfiniteTower::CheckSeasonTime() const { return ServerTime() < EndSeasonTime; }

bool PlayerLocalGameData_InfiniteTower::CheckPoint(int comp, bool createPopUp) const {
    PartyManager::Instance()->g_OnPartyInviteRequestCancel();
    if (comp == floor || (comp < floor && curPoint > 0)) return true;
    return Refuse(comp < floor ? RefusalTexts::NoEntryLeft : CannotEnterText, createPopUp);
}

void PlayerLocalGameData_InfiniteTower::OnStageEnd(const InfiniteTowerData& stage, bool isSuccess) {
    if (!isSuccess) return;
    if (stage.GetMonsterTowerFloor() > floor) // the floor was cleared for the first time
        AchieveDataManager::Instance()->EnterEventCheck(AchieveDataManager::ENTER::TOWER, ++floor);
    if (curPoint == maxPoint) nextTicketGettableTime = ServerTime().AddSeconds(TicketReloadTime);
    SetPoint(curPoint - 1);
    if (curPoint == 0) StartUpdateDungeonInducing();
    DungeonEntries::UpdateDungeonInducing();
}

int PlayerLocalGameData_InfiniteTower::Reloaded() const {
    const DateTime now = ServerTime();
    const bool waits = InSeason && nextTicketGettableTime > DateTime() && TicketReloadTime > 0;
    if (!waits || now < nextTicketGettableTime) return 0;
    return ToInt((now - nextTicketGettableTime).TotalSeconds() / TicketReloadTime) + 1;
}

bool PlayerLocalGameData_InfiniteTower::GetTicketIfReloaded() {
    const int periods = Reloaded();
    if (periods == 0) return false;
    SetPoint(curPoint + periods);
    if (curPoint < maxPoint)
        nextTicketGettableTime = nextTicketGettableTime.AddSeconds(static_cast<double>(periods) * TicketReloadTime);
    return true;
}

static Routine RefreshBadge(int cid, float seconds) {
    co_yield CoroutineManager::Wait(seconds);
    if (IsOwnCharacter(cid)) DungeonEntries::UpdateDungeonInducing();
}

void PlayerLocalGameData_InfiniteTower::StartUpdateDungeonInducing() {
    const double seconds = (nextTicketGettableTime - ServerTime()).TotalSeconds();
    if (seconds <= 0) return;
    const auto runner = CoroutineManager::Instance();
    const auto hub = MultiGameManager::Instance();
    if (requestRoutine) runner->RemoveCoroutine(hub, requestRoutine);
    requestRoutine = runner->AddCoroutine(hub, RefreshBadge(OwnData().CID, static_cast<float>(seconds)));
}

// The day dungeon.

void PlayerLocalGameData_DayDungeon::Read(const RecordReader& reply) {
    const int left = reply.Get<int>("1");
    const uint8_t today = reply.Get<uint8_t>("2");
    diff = reply.Get<int>("4");
    dayType = today;
    maxPoint = BasisType::DAY_DUNGEON_MAX_TICKET->GetInt();
    SetPoint(left);
}

bool PlayerLocalGameData_DayDungeon::CheckPoint(int comp, bool createPopUp) const {
    if (Unlocked(dayType) < comp) return Refuse(CannotEnterText, createPopUp);
    return curPoint > 0 || Refuse(RefusalTexts::NoEntryLeft, createPopUp);
}

void PlayerLocalGameData_DayDungeon::OnStageEnd(const InfiniteTowerData& stage, bool isSuccess) {
    if (!isSuccess) return;
    const int unlocked = Unlocked(dayType), shift = 3 * (dayType - 1);
    constexpr int hardest = 7; // the largest number in three bits
    if (stage.day_dungeon_diff == unlocked && unlocked < hardest)
        diff = (diff & ~(7 << shift)) | (unlocked + 1) << shift;
    SetPoint(curPoint - 1);
    CountClear(AchieveContentType::EVENT_DAY_LOCAL_DUNGEON);
}

// The experience and gold dungeons.

/// The differences between the experience dungeon and the gold dungeon. Their counts are the decimal digits of one
/// number.
struct PlayerLocalGameData_Resource::Row {
    uint8_t key;
    int leftDigit, boughtDigit;
    const BasisType* buyLimit;
    const AchieveContentType* goal;
};

const PlayerLocalGameData_Resource::Row& PlayerLocalGameData_Resource::OfType() const {
    static const Row exp{1, 1, 100, BasisType::E_DUNGEON_BUY_TICKET, AchieveContentType::EVENT_EXP_LOCAL_DUNGEON};
    static const Row elly{2, 10, 1000, BasisType::G_DUNGEON_BUY_TICKET, AchieveContentType::EVENT_ELLY_LOCAL_DUNGEON};
    return type == eLocalGameType::EXP_DUNGEON ? exp : elly;
}

void PlayerLocalGameData_Resource::Read(const RecordReader& reply) {
    const int digits = reply.Get<int16_t>("1");
    maxPoint = BasisType::EG_DUNGEON_TICKET_COUNT->GetInt();
    curPoint = digits / OfType().leftDigit % 10;
    buyCnt = digits / OfType().boughtDigit % 10;
    lastEnterDungeon = -1;
}

int PlayerLocalGameData_Resource::buyPrice() const { return BasisType::EG_DUNGEON_PAY->GetInt() * (buyCnt + 1); }
bool PlayerLocalGameData_Resource::canBuyCnt() const { return curPoint == 0 && buyCnt < OfType().buyLimit->GetInt(); }

bool PlayerLocalGameData_Resource::CheckPoint(int comp, bool createPopUp) const {
    if (OwnData().Level() < comp) return Refuse(CannotEnterText, createPopUp);
    return curPoint > 0 || Refuse(RefusalTexts::NoEntryLeft, createPopUp);
}

void PlayerLocalGameData_Resource::OnStageEnd(const InfiniteTowerData&, bool isSuccess) {
    if (!isSuccess) return;
    SetPoint(curPoint - 1);
    CountClear(OfType().goal);
}

Record PlayerLocalGameData_Resource::GetCntBuySendObj() const {
    return canBuyCnt() ? Keys({{"1", OfType().key}, {"2", buyPrice()}}) : nullptr;
}
