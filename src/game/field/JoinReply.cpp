#include "game/field/JoinReply.h"

#include "game/character/combat/buffs/BuffIconUIManager.h"
#include "game/character/combat/buffs/EventBuffManager.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/chat/ChattingUI.h"
#include "game/events/BingoDataManager.h"
#include "game/events/FreeDrawTimers.h"
#include "game/events/HotPackageManager.h"
#include "game/friends/FriendManager.h"
#include "game/friends/NearbyMsgManager.h"
#include "game/gathering/GatheringManager.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "game/hub/MultiGameManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/pets/PetCommands.h"
#include "game/quest/QuestCommands.h"
#include "game/quest/QuestKills.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/skills/SkillTreeManager.h"
#include "game/travel/MapEventManager.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/CatchAndLog.h"
#include "ground/core/Debugs.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/account/AccountDataManager.h"
#include "user/account/AdRewardService.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"
#include "user/character/quests/CommonUtilQuests.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/DCharPetEquip.h"
#include "user/pets/UserPetData.h"
#include "user/records/DCharInfo.h"
#include "user/saved/SaveDataManager.h"
#include "user/services/InAppTracker.h"
#include "user/services/PushNotificationManager.h"

namespace {

/// The data that each step below receives.
struct Join {
    MultiGameManager& hub;
    const Record &reply, &record; // the whole reply, and its part about the hero
    UserCharacterData& character;
    AccountDataManager& account = *AccountDataManager::Instance();
    const RecordReader top{"join", *reply}, own{"joined character", *record};
};

void Target(const Join& j) {
    const UserCharacterData& c = j.character;
    const RequestMapData target{c.MapIndex, c.CurMapID(), c.CurMapX(), c.CurMapY()};
    if (target.mapData) j.hub.requestMapData = target; // if the map is unknown, the hero stays on the old one
}

void Friends(const Join&) {
    FriendManager::Instance()->m_AllFriendList.SkipTimer();
    FriendManager::Instance()->m_OnlineFriendList.SkipTimer();
    NearbyMsgManager::Instance()->RefreshUpdateKeys();
}

void Banners(const Join& j) {
    j.hub.curEventClientVer = MultiGameManager::NoBanners;
    if (j.top.Has("v")) j.top("v", j.hub.curEventServerVer);
}

void BoughtBuffs(const Join& j) {
    const auto icons = BattleFieldUI::Instance()->BuffIconUI;
    if (!icons) return;
    icons->InitDiaBuffList();
    if (j.top.Has("b")) icons->AddBuffList(*j.reply->GetByteArray("b"));
}

void Guild(const Join& j) {
    const auto guild = GuildManager::Instance();
    guild->ClearMyGuild();
    if (j.own.Has("g")) guild->SetUserGuildData(*j.record->GetGSObject("g"));
    guild->remainRejoinTime = j.own.Has("gt") ? DateTime::UtcNow().AddMilliseconds(j.own.Get<int>("gt")) : DateTime();
}

void EquippedPets(const Join& j) {
    if (!j.own.Has("23")) return;
    AccountPetInfo::Pets pets;
    for (const Record& pet : j.own.Objects("23"))
        pets.push_back(std::make_shared<UserPetData>(j.character.CID, DCharPetEquip(*pet)));
    j.account.AccountPet().UserEquipPetList.erase(j.character.CID);
    for (const auto& pet : pets) j.account.AccountPet().AddUserEquipPetData(pet);
}

void Particulars(const Join& j) {
    UserCharacterData& c = j.character;
    if (j.own.Has("25")) c.SetRemainRecallableTime(j.own.Get<int64_t>("25"));
    if (j.own.Has("26")) j.own("26", c.monsterBookUpdateKey);
    if (j.own.Has("30")) c.SetCallNameID(j.own.Get<int16_t>("30"));
    if (j.own.Has("2c")) c.nameChangeCnt = j.own.Get<int16_t>("2c");
    c.SetLeftNameChangeTime(j.own.Get<int64_t>("2t"));
    j.top("c_r", c.CostumeRank);
}

void Gathering(const Join& j) {
    const auto gathering = GatheringManager::Instance();
    j.own("27", *gathering->nCollectPoint)("28", *gathering->leftTime)("29", *gathering->collect_add);
}

/// Takes all costumes off. The worn items are then read, and put their costumes on again.
void Equipment(const Join& j) {
    UserCharacterData& c = j.character;
#define TAKE_OFF(Costume, Color, ...) c.Set##Costume(0); c.Set##Color(0); c.SetA##Costume(0); c.SetA##Color(0);
    COSTUME_SLOTS(TAKE_OFF)
#undef TAKE_OFF
    if (!j.top.Has("2")) return;
    CharacterItemInfo::Items items;
    for (const Record& record : j.top.Objects("2")) items.push_back(std::make_shared<UserItemData>(record));
    c.CharItemInfo.Clear();
    for (const auto& item : items) {
        c.CharItemInfo.TakeItem(item);
        if (item->IsEquipped()) c.SetEquipment(item);
    }
}

void Bingo(const Join& j) {
    const auto bingo = BingoDataManager::Instance();
    Resubscribe(j.character.CharItemInfo.OnAddItem, bingo, &BingoDataManager::CheckBingoAdd);
    Resubscribe(j.character.CharItemInfo.OnRemoveItem, bingo, &BingoDataManager::CheckBingoRemove);
    bingo->SetCurrentBingoDBOnce();
    bingo->RequestBingoInfo(Bound(&j.character, [bingo, &items = j.character.CharItemInfo] {
        for (const auto& item : items.UserItemList()) bingo->CheckBingoAdd(item->m_nItemId(), item->m_nNo);
    }));
}

void EventBuffs(const Join& j) {
    if (j.top.Has("eb")) EventBuffManager::Instance()->Init(*j.reply->GetGSObject("eb"));
}

void Skills(const Join& j) {
    const auto tree = SkillTreeManager::Instance();
    j.hub.OnReceiveSkillCoolTimeData(*j.record);
    tree->ParseApplyedSkillPoint(*j.record);
    tree->InitEquipSkill();
    for (const int slot : {1, 2, 3})
        if (const std::string key = "h" + std::to_string(slot); j.own.Has(key))
            tree->EquipSkill(slot, j.own.Get<int16_t>(key));
}

void JobExperience(const Join& j) {
    j.character.SetJobExp(j.own.Get<int>("54"));
    Resubscribe(j.character.OnGainJobLevel, CharacterManager::Instance(), &CharacterManager::PlayerCharacterJobLevelUp);
}

/// Reads the quest whose id is in `key`. Its state and its two counts are in the following keys.
std::shared_ptr<DCharQuest> HeldQuest(const Join& j, eQuestPositionType place, int key, int secondsLeft = -1) {
    const auto at = [key](int offset) { return std::to_string(key + offset); };
    const int id = j.own.Get<int>(at(0));
    const QuestData* quest = id ? QuestDataManager::Instance()->GetQuestData_ByQuestID(id) : nullptr;
    if (!quest) return nullptr;
    return std::make_shared<DCharQuest>(place, quest, eQuestState{j.own.Get<uint8_t>(at(1))}, j.own.Get<int>(at(2)),
                                        j.own.Get<int>(at(3)), secondsLeft);
}

std::shared_ptr<DCharQuest> PortalQuest(eQuestPositionType place, eQuestType type, int step, uint8_t state) {
    const QuestData* quest = QuestDataManager::Instance()->GetQuestData_FieldOpen_ByStep(type, step);
    const eQuestState progress = CommonUtil::GetQuestState(ePortalQuestState{state});
    if (!quest || progress == eQuestState::NONE) return nullptr;
    return std::make_shared<DCharQuest>(place, quest, progress, 0, 0);
}

void Quests(const Join& j) {
    using enum eQuestPositionType;
    const AccountDataManager& a = j.account;
    j.character.CharQuestInfo.Init({
        HeldQuest(j, MAIN, 33),
        HeldQuest(j, SUB_1, 37, j.own.Or("s1", -1)),
        HeldQuest(j, SUB_2, 41, j.own.Or("s2", -1)),
        a.portalQuestStep ? PortalQuest(PORTAL_QUEST, eQuestType::FIELD_OPEN, a.portalQuestStep, a.portalQuestState)
                          : nullptr,
        PortalQuest(HIDDEN_PORTAL_QUEST, eQuestType::HIDDEN_FIELD_OPEN, a.hiddenPortalQuestPos,
                    a.hiddenPortalQuestState),
        HeldQuest(j, JOB, 50),
    });
    CountKills(j.character.CharQuestInfo);
    InAppTracker::SetCharacterQuestInfo(j.character.CharQuestInfo);
}

void Packages(const Join& j) {
    j.character.CharQuestInfo.rwdPackageRwdStep = j.own.Or<int16_t>("63", -1);
    j.character.levelRwdPackageRwdStep = j.own.Or<int16_t>("64", -1);
    j.own("65", j.character.packagePurchaseInfoVal);
    if (!j.top.Has("lp")) return;
    std::vector<DateTime> ends;
    for (const int64_t end : j.reply->GetLongArray("lp")) ends.push_back(CommonUtil::LongToDateTime(end));
    j.account.AddLimitPackageTimes(ends);
}

void Marriage(const Join& j) {
    CurrentUserMarryInfo& marriage = j.character.CurrentUserMarryInfo;
    j.own("66", marriage.MarryID)("69", marriage.MarryRing.Level);
    const int ring = j.own.Get<int>("68");
    marriage.MarryRing.Item = ring ? ItemDataManager::Instance()->GetItemData(ring) : nullptr;
    marriage.ProposeCoolTime = CommonUtil::LongToDateTime(j.own.Get<int64_t>("67"));
}

void Phone(const Join& j) {
    SaveDataManager::Instance()->LoadAllSaveData(j.character.CID);
    PushNotificationManager::EnlistPotion(j.character.hp_potion, j.character.hp_leftTime);
}

/// A random hair or face that the player hasn't accepted or refused yet.
void RandomLook(const Join& j) {
    if (!j.top.Has("rhf")) return;
    j.top("rhf", j.hub.rhf);
    Resubscribe(GameSettingsManager::Instance()->OnStartGame, Ref(&j.hub), &MultiGameManager::OpenRandomItemPopup);
}

void PetsAndGuildSkills(const Join& j) {
    PetCommands::GetUserPetInvenList(Bound(&j.hub, [] { GuildCommands::GetGuildSkillList(); }));
}

void FreeDraws(const Join& j) {
    const auto draws = FreeDrawTimers::Instance();
    draws->SetFreeItemTime(j.own.Get<int64_t>("57"));
    draws->SetFreeNormalItemLeft(j.own.Get<int64_t>("58"));
    j.own("59", *draws->FreeNormalItemCnt);
    draws->NoticeFreeGacha();
}

void HotTime(const Join& j) {
    j.own("60", j.account.hot_pay_cnt)("61", j.account.freeHotTime);
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::HOTTIME, j.account.IsFreeHotTime());
    Resubscribe(DayResetAction(), Ref(&j.hub), &MultiGameManager::HotTimeReset);
}

void Food(const Join& j) {
    if (!j.own.Has("h_1") && !j.own.Has("h_2")) return;
    j.own("h_1", j.character.HealthEXP);
    const int64_t seconds = std::max<int64_t>(j.own.Get<int64_t>("h_2") / 1000, 0);
    j.character.CanEatFoodTime = DateTime::UtcNow().AddSeconds(static_cast<double>(seconds));
}

void PackedValues(const Join& j) {
    uint8_t dungeonResets;
    int helmet, cape, upper, lower, weapon, beauty;
    int64_t freeDraw;
    j.own.Bytes("by")(dungeonResets)(helmet)(cape)(upper)(lower)(weapon)(beauty)(freeDraw);
    j.account.multiDungeonInitCount = dungeonResets;
    using enum AppearCostumeType;
    for (const auto& [place, look] :
         {std::pair{Helmet, helmet}, {Cape, cape}, {Upper_Armor, upper}, {Lower_Armor, lower}, {Weapon, weapon}})
        if (look > 0) j.character.SetAppearCostume(place, look);
    j.account.UpdateBeautyScore(beauty);
    if (j.own.Has("71")) FreeDrawTimers::Instance()->SetFreeBlueDiaItemTimeDate(freeDraw);
}

void DungeonTickets(const Join& j) {
    j.account.SetBonusCount(j.own.Get<int>("56"));
    j.account.useBonus = false;
    j.account.eventMultiDungeonInitCount = j.own.Get<uint8_t>("81");
    j.character.SetMultiDungeonTicket(j.own.Get<uint8_t>("62"));
    j.character.SetEventMultiDungeonTicket(j.own.Get<uint8_t>("80"));
}

void Aura(const Join& j) { j.hub.OnReceiveAuraPacketData(j.reply); }

void Tutorials(const Join&) {
    const auto tutorial = TutorialManager::Instance();
    tutorial->LoadGuideTutorial();
    if (tutorial->isPlayingMainTutorial())
        Resubscribe(MapEventManager::Instance()->OnMapEventInitialized, tutorial, &TutorialManager::InitInGameTutorial);
    Resubscribe(GameSettingsManager::Instance()->OnStartGame, tutorial, &TutorialManager::GuideTutorialInit);
}

void Chat(const Join& j) {
    const auto chat = BattleFieldUI::Instance()->m_ChattingUI;
    if (!chat) return;
    chat->SetFixedNotiData(*j.reply);
    chat->LoadBlackList();
}

void Nightmare(const Join& j) {
    if (j.top.Has("nqi")) j.account.NightmareInfo.ProcessNightmaerQuestInfoPacket(*j.reply->GetGSObject("nqi"));
}

void Features(const Join&) {
    for (const auto step : OnJoin.Steps()) CatchAndLog("joining", step);
}

void Announce(const Join& j) {
    j.hub.OnCurrCharDataLoaded();
    QuestCommands::RequestDailyQuestInfo();
    if (const auto quests = BattleFieldUI::Instance()->questUI) quests->SetScenarioGuide();
}

void Ads(const Join&) { AdRewardService::RequestAdvertiseInfo(); }

void TimedWork(const Join& j) {
    j.hub.doDataMonitoring = true;
    j.hub.AddUpdateStat_ByTimeLimitOption();
}

/// After a reconnect, the hero's character still exists. When joining from the lobby, it is created with the map.
void Figure(const Join& j) {
    const auto player = OwnCharacter();
    if (!player) return;
    CharacterManager::Instance()->CalculateStat(); // using the data from all previous steps
    const int hp = j.own.Get<int>("7");
    if (player->characterState->isDying) player->playerHealth->Rebirth(hp);
    else player->playerHealth->SetHP(hp);
    player->playerHealth->SetMP(j.own.Get<int>("8"));
}

/// The steps of every join, in this order: both the first join and those after a reconnect or on another server.
constexpr void (*Steps[])(const Join&) = {
    Target,
    Friends,
    Banners,
    BoughtBuffs,
    Guild,
    EquippedPets,
    Particulars,
    Gathering,
    Equipment,
    Bingo,
    EventBuffs,
    Skills,
    JobExperience,
    Quests,
    Packages,
    Marriage,
    Phone,
    RandomLook,
    PetsAndGuildSkills,
    FreeDraws,
    HotTime,
    Food,
    PackedValues,
    DungeonTickets,
    Aura,
    Nightmare,
    Tutorials,
    Chat,
    Features,
    Announce,
    Ads,
    TimedWork,
    Figure,
};

// Steps only for the first join.

/// The special offers. Only the reply to the first join contains them.
void HotPackages(const Join& j) {
    const auto packages = HotPackageManager::Instance();
    if (!j.top.Has("7")) return;
    for (const Record& record : j.top.Objects("7")) {
        const RecordReader read("hot package", *record);
        HotPackageItem item{.always = read.Get<uint8_t>("a") != 0};
        read("1", item.seq)("8", item.icon)("2", item.name)("3", item.imageUrl)("5", item.startTime);
        read("6", item.endTime)("7", item.shop_tab)("t", item.noticeType);
        packages->AddHotPackageList(std::move(item));
    }
    packages->Finish();
}

/// Prepares the windows that are shown when the player comes from the lobby.
void EntryWindows(const Join& j) {
    Resubscribe(GameSettingsManager::Instance()->OnStartGame, Ref(&j.hub), &MultiGameManager::OpenFirstEnterUI);
    j.hub.firstUI_flag = true;
}

void FeaturesFirst(const Join&) {
    for (const auto step : OnFirstJoin.Steps()) CatchAndLog("joining", step);
}

constexpr void (*FirstSteps[])(const Join&) = {HotPackages, EntryWindows, FeaturesFirst};

void Take(std::span<void (*const)(const Join&)> steps, const Join& join) {
    for (const auto step : steps) CatchAndLog("joining", [&] { step(join); });
}

std::optional<DCharInfo> ReadCharacter(const GSObject& reply) try {
    return DCharInfo::Playing(reply.GetGSObject("1"));
} catch (...) {
    PlatformLog::CurrentException("joining");
    return {};
}

} // namespace

bool JoinReply::Enter(MultiGameManager& hub, const Record& reply, const DCharSimpleInfo& chosen) {
    const auto info = ReadCharacter(*reply);
    if (!info) return false;
    GameSceneManager::Instance()->LoadScene(GameScene::Field);
    NetworkManager::Instance()->SetNetState(NetworkStateType::InGame);
    GameSettingsManager::Instance()->ClearMapData();
    hub.requestMapData = {};
    const auto characters = CharacterManager::Instance();
    characters->SelectCharacterData(chosen, *info);
    const Join join{hub, reply, reply->GetGSObject("1"), *characters->CurrentUserCharacterData()};
    Take(Steps, join);
    Take(FirstSteps, join);
    return true;
}

void JoinReply::Return(MultiGameManager& hub, const Record& reply, UserCharacterData& character) {
    GameSceneManager::Instance()->LoadScene(GameScene::Field);
    const auto info = ReadCharacter(*reply);
    if (!info) return; // the reply can't be read: keep the data that the client has
    character.SetPlayerData(*info);
    CharacterManager::Instance()->OnUpdateCurrUCD();
    Take(Steps, {hub, reply, reply->GetGSObject("1"), character});
}
