#include "game/hud/NotificationUI.h"

#include "game/hud/BattleFieldUI.h"
#include "game/hud/notices/Notification_Middle2.h"
#include "game/hud/notices/WindowAnswers.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/CustomUtilsRules.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/events/ETCDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/badges/Notices.h"
#include "user/character/Lessons.h"
#include "user/character/PlayerNames.h"
#include "user/goods/Letters.h"
#include "user/items/UserItemData.h"

COMPONENT(NotificationUI);

namespace {

using TextLocalizerExtensions::GetReplacer;
using Type = NotificationType;
using Box = Ref<NotificationBase>;

constexpr int FieldLevelText = 262834, SafetyZoneText = 260111, AttendanceText = 261013;
constexpr int DropText = 263182;
constexpr float MessageSeconds = 3, MapNameSeconds = 4;
constexpr float MapNameWorth = 10, QuestCountWorth = 3;

PerRun<bool> waitsForServer;

struct Drop {
    std::string name, color;
};

std::optional<Drop> DropOf(int kind, int id) {
    if (kind == 1 || kind == 2)
        if (const ItemGameData* item = ItemDataManager::Instance()->GetItemData(id))
            return Drop{item->m_strName, CustomUtils::GetNotiItemNameColor(*item)};
    if (kind == 3 || kind == 4)
        if (const PetGameData* pet = PetDataManager::Instance()->GetPetDataByID(id))
            return Drop{pet->m_strName, CustomUtils::GetNotiPetNameColor(*pet)};
    return {};
}

} // namespace

Ref<NotificationUI> NotificationUI::OfField() {
    const auto display = BattleFieldUI::Instance();
    return display ? display->notificationUI : nullptr;
}

IMPLEMENT_HOOK(ShowSmallNotice, [](const std::string& text) {
    if (const auto notices = NotificationUI::OfField()) notices->ShowSmallNotification(text);
});
IMPLEMENT_HOOK(AddNotice, [](NotificationInfo notice) {
    if (const auto notices = NotificationUI::OfField()) notices->AddNotification(std::move(notice));
});
IMPLEMENT_HOOK(PutGain, [](const std::shared_ptr<IOrvaneGoods>& owned) {
    if (const auto notices = NotificationUI::OfField()) notices->PutItem(owned);
});

void NotificationUI::Init() {
    for (const Box& box : {serverNotification, notification_Upper, notification_Middle, Box(notification_Middle2),
                           notification_Bottom, system_notification_Upper})
        box->Init();
    system_notification_Upper->QuitShowingCoroutine();
    TurnOff();
    OrvaneUIManager::Instance()->OnChangeTopPositionZ.Add(this, [this](auto&&...) { OnChangeTopPositionZ(); });
    GameSettingsManager::Instance()->OnCompletedMapChange.Add(this, &NotificationUI::ShowMapName);
    GameSettingsManager::Instance()->OnStartGame.Add(this, &NotificationUI::OnEndMapLoad);
}

void NotificationUI::BeforeDestroy() {
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    notification_Middle2->ReleaseSlots();
    OrvaneUIManager::Instance()->OnChangeTopPositionZ.RemoveOwner(this);
    GameSettingsManager::Instance()->OnCompletedMapChange.RemoveOwner(this);
    GameSettingsManager::Instance()->OnStartGame.RemoveOwner(this);
}

void NotificationUI::TurnOn() {
    HidableNotification->SetActive(true);
    for (NotificationInfo& each : std::exchange(receiveNotiQueue, {})) AddNotification(std::move(each));
}

void NotificationUI::TurnOff() {
    HidableNotification->SetActive(false); // hidden first, so that no notice's afterWork can start a box again
    for (const Box& box :
         {serverNotification, notification_Upper, notification_Middle, notification_Bottom, Box(notification_Middle2)})
        box->QuitShowingCoroutine();
    notification_Middle2->Forget(); // otherwise the next hero would see this one's rewards
}

// Choosing the box.

Box NotificationUI::BoxOf(const NotificationType* type) const {
    if (type == Type::IMPORTANT || type == Type::BASIC) return notification_Upper;
    if (type == Type::BASIC_FORCE) return system_notification_Upper;
    if (type == Type::ITEM || type == Type::ITEM_FORCE || type == Type::PET) return notification_Bottom;
    if (type == Type::ITEM_ACCEPT) return notification_Middle2;
    return notification_Middle;
}

void NotificationUI::AddNotification(NotificationInfo addNoti) {
    if (!Object().ActiveSelf()) return receiveNotiQueue.push_back(std::move(addNoti));
    const NotificationType* type = addNoti.type;
    const Box box = BoxOf(type);
    box->AddNotification(std::move(addNoti));
    if (box == notification_Bottom)
        InducingObject::StartInducing(type == Type::PET ? E_SHORTCUT_ORDER_TYPE::PET : E_SHORTCUT_ORDER_TYPE::ITEM);
}

bool& NotificationUI::waitServerNotification() { return *waitsForServer; }

Routine NotificationUI::CoWaitingForNotification(Action callback, NewsWorth worth) {
    const auto shows = [] {
        const auto container = BattleFieldUI::Instance()->containerInst;
        return container && container->ActiveSelf();
    };
    while (!shows() || *waitsForServer) {
        if (!worth.IsWorthTelling()) co_return;
        co_yield nullptr;
    }
    if (callback) callback();
}

void NotificationUI::OnChangeTopPositionZ() {
    for (const Box& box : {serverNotification, notification_Upper, system_notification_Upper, notification_Middle,
                           Box(notification_Middle2)}) {
        const Vector3 at = box->Object().LocalPosition();
        box->Object().SetLocalPosition({at.x, at.y, WindowAnswers::Depth});
    }
}

// One-line notices.

void NotificationUI::ShowSmallNotification(const std::string& text, Action afterHide) {
    notification_Upper->AddNotification({Type::BASIC, 0, 0, text, "", std::move(afterHide)});
}

void NotificationUI::ShowSmallNotification_Force(const std::string& text, Action afterHide) {
    system_notification_Upper->AddNotification({Type::BASIC_FORCE, 0, 0, text, "", std::move(afterHide)});
}

void NotificationUI::ShowQuestCounter(const std::string& title, int count, int maxCount,
                                      std::function<bool()> isStillSo) {
    // the quest tracker shows the count anyway
    if (count < 1 || count == maxCount || IsReading() || IsOnTheWay()) return;
    NotificationInfo info{Type::BASIC, 0, 0, Format("{0} ({1}/{2})", title, count, maxCount)};
    info.worth = {QuestCountWorth, std::move(isStillSo)};
    notification_Upper->AddNotification(std::move(info));
}

void NotificationUI::ShowSystemMessageNotify(const std::string& message, std::function<bool()> isStillNews) {
    NotificationInfo info{Type::IMPORTANT, 0, MessageSeconds, message};
    info.worth = {NewsWorth::Forever, std::move(isStillNews)};
    serverNotification->AddNotification(std::move(info));
}

void NotificationUI::ShowSystemMsg(const GSObject& message) {
    if (message.GetByte("1") == 0) ShowSystemMessageNotify(message.GetString("2"));
    else OrvaneUIManager::YesPopup(message.GetString("2"));
}

void NotificationUI::ShowDropMsg(const GSObject& message) {
    using namespace ReplacingValueType;
    const auto drop = DropOf(message.GetByte("3"), message.GetInt("4"));
    if (!drop) return;
    TextReplacer line = GetReplacer(cText::GetText(message.ContainsKey("6") ? ValueTexts::DungeonDrop : DropText));
    if (message.ContainsKey("6")) {
        const DungeonData* dungeon = DungeonDataManager::Instance()->GetDungeonInfoDataByID(message.GetInt("6"));
        if (!dungeon) return;
        line.AddValue(DUNGEON_NAME, Format("{0}({1})", dungeon->GetDungeonName(), dungeon->GetDungeonGradeText()));
    }
    line.AddValue(USER_NAME, PlayerNames::Shown(message.GetString("2"), message.GetInt("1")));
    ShowSystemMessageNotify(line.AddValue(COLOR, drop->color).AddValue(ITEM_NAME, drop->name).Replace());
}

// Rewards.

void NotificationUI::PutItem(const GiftData& gift) { notification_Middle2->PutItem(gift); }

void NotificationUI::PutItem(const std::shared_ptr<IOrvaneGoods>& owned) {
    auto gift = owned ? owned->ToGiftData() : std::nullopt;
    if (!gift) return;
    if (const auto* item = dynamic_cast<const UserItemData*>(owned.get())) gift->item_count = item->Pieces();
    PutItem(*gift);
}

void NotificationUI::PutItem(const ItemGameData* item) {
    if (item) PutItem(GiftData(E_GIFT_TYPE::ITEM, item->m_nId, 1));
}

void NotificationUI::ShowItemNotification(const std::string& title, Action afterWork, float showTime, NewsWorth worth) {
    NotificationInfo info{Type::ITEM_ACCEPT, 0, showTime, title, "", std::move(afterWork)};
    info.worth = std::move(worth);
    info.gains = notification_Middle2->TakePut();
    AddNotification(std::move(info));
}

void NotificationUI::ShowMailedGift(const GiftData& gift, const std::string& title, Action afterWork) {
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    const auto isUnread = [visits = *mailboxVisits] { return visits == *mailboxVisits; };
    PutItem(gift);
    ShowItemNotification(title, std::move(afterWork), MessageSeconds, {NewsWorth::Forever, isUnread});
}

void NotificationUI::AttendanceNotification() {
    const auto account = AccountDataManager::Instance();
    if (account->isCheckAttendanceReward) return;
    const LoginBonusData* day = ETCDataManager::Instance()->GetLoginBonusDataByID(account->AttendanceRewardID);
    if (!day) return;
    day = ETCDataManager::Instance()->GetLoginBonusData(day->day, day->group_id);
    ShowMailedGift(GiftData(static_cast<uint8_t>(day->gift_type), day->gift, day->item_count),
                   cText::GetText(AttendanceText));
    account->isCheckAttendanceReward = true;
}

// The map's name.

void NotificationUI::ShowMapName() {
    arrivals++;
    if (Lessons::isPlayingTutorial()) return;
    mapNotification.reset();
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    if (!map || (map->eMapInfoType != MapInfoType::FIELD && map->eMapInfoType != MapInfoType::SAFETY_ZONE)) return;
    std::string line;
    if (map->eMapInfoType == MapInfoType::SAFETY_ZONE) line = cText::GetText(SafetyZoneText);
    else if (!map->RecommendLevel.empty())
        line = FilledText(FieldLevelText, {{ReplacingValueType::LEVEL, map->RecommendLevel}});
    mapNotification = {Type::NONE, 0, MapNameSeconds, map->Name, line};
}

void NotificationUI::OnEndMapLoad() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    const bool isDungeon =
        map && (map->eMapInfoType == MapInfoType::DUNGEON || map->eMapInfoType == MapInfoType::LOCAL);
    if (isDungeon) notification_Middle->QuitShowingCoroutine(); // dungeons have their own banner
    if (!mapNotification) return;
    mapNotification->worth = {MapNameWorth, [this, arrival = arrivals] { return arrival == arrivals; }};
    mapNotification->goesFirst = true;
    AddNotification(*std::exchange(mapNotification, {}));
}

void NotificationUI::NameFields(Fields& f) {
    f("HidableNotification", HidableNotification);
    f("serverNotification", serverNotification);
    f("notification_Upper", notification_Upper);
    f("notification_Middle", notification_Middle);
    f("notification_Middle2", notification_Middle2);
    f("notification_Bottom", notification_Bottom);
    f("system_notification_Upper", system_notification_Upper);
    f("notificationMiddleAnimeCurve", notificationMiddleAnimeCurve);
}
