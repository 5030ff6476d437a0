#include "game/npc/talk/NpcFunctions.h"

#include "game/quest/QuestCommands.h"
#include "user/account/Balance.h"
#include "user/character/OwnData.h"

#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/events/EventManager.h"
#include "game/hub/FieldPush.h"
#include "game/npc/NpcQuestData.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/data/tables/npcs/eNPCEventType.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/cText.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/character/UserCharacterData.h"

static constexpr int HouseRankingClosedText = 260427;
static constexpr int PerfectHealthText = 260370;
static constexpr int HealQuestionText = 260402;
static constexpr int JobAlreadyTakenText = 260473;
static constexpr int TooLowForJobText = 260474;

using enum eNPCEventType;

static constexpr int PaidHealLevel = 11, AdvanceLevel = 40, LastFirstJob = 4;

static const PlayerHealth& OwnHealth() { return *OwnCharacter()->playerHealth; }

bool NpcFunctions::IsCraft(eNPCEventType type) {
    return std::ranges::count(std::array{CRAFT_COSTUME, CRAFT_EQUIP, CRAFT_FURNI, CRAFT_EVENT, CRAFT_FOOD, CRAFT_GUILD},
                              type);
}

int NpcFunctions::CaptionOf(eNPCEventType type) {
    switch (type) {
    case ITEM_SHOP_BUY: case FURNI_SHOP_BUY: return 260135;
    case ITEM_SHOP_SELL: case FURNI_SHOP_SELL: return 260136;
    case STORAGE: return 262281;
    case RESTORE_HP: return 262150;
    case JOB_ADVANCE: return 262340;
    case HOUSING_RANKING: return 262152;
    case NIGHTMARE_QUEST_BLACK: case NIGHTMARE_QUEST_WHITE: return 269420;
    default: return IsCraft(type) ? 262279 : 0;
    }
}

// Windows.

bool NpcFunctions::OpenWindow(eNPCEventType type, int npcNo) {
    if (type == ITEM_SHOP_BUY) OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_BUY_SHOP, npcNo);
    else if (type == ITEM_SHOP_SELL) OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_SELL_SHOP, npcNo);
    else if (type == STORAGE) OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_STORAGE, npcNo);
    else if (IsCraft(type)) OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_ITEM_CRAFT_EQUIP, npcNo);
    else if (type == FURNI_SHOP_BUY || type == FURNI_SHOP_SELL)
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_HOUSING_SHOP, npcNo);
    else return false;
    return true;
}

void NpcFunctions::ShowHousingRanking() { OrvaneUIManager::YesPopup(HouseRankingClosedText); }

// Healing.

int NpcFunctions::HealPrice(int level, int hp, int maxHp) {
    if (level < PaidHealLevel || hp >= maxHp) return 0;
    // Calculated with floats: as a double, 0.1f is slightly more than 0.1, and healing 30 HP would cost 4 instead of 3.
    return static_cast<int>(std::ceil(static_cast<float>(maxHp - hp) * 0.1f));
}

int NpcFunctions::HealPrice() { return HealPrice(OwnData().Level(), OwnHealth().HP(), OwnHealth().MaxHP()); }

void NpcFunctions::OfferHeal(Action afterNoNeed) {
    const int hp = OwnHealth().HP(), maxHp = OwnHealth().MaxHP(), price = HealPrice();
    if (hp >= maxHp) TellBriefly(PerfectHealthText, 1, afterNoNeed);
    else if (HasEnough(PayType::ELLY, price))
        OrvaneUIManager::YesNoPopup(cText::GetText(HealQuestionText), [=] { RequestHealTown(price, hp, maxHp); });
}

void NpcFunctions::RequestHealTown(int price, int hp, int maxHp) {
    static PerRun<RequestGuard> guard; // pay only once at a time; the push below does the healing
    guard->Ask(Protocol::REQUEST_HEAL_TOWN, Keys({{"1", price}, {"2", hp}, {"3", maxHp}}), {});
}

FIELD_PUSH(REQUEST_HEAL_TOWN, OnRequest_Player_HealTown) {
    if (!push->ContainsKey("1")) return;
    const auto healed = CharacterManager::Instance()->GetPlayerCharacterInit(push->GetInt("1"));
    if (!healed || !healed->playerHealth) return;
    const int price = push->ContainsKey("4") ? push->GetInt("4") : 0;
    if (push->ContainsKey("2")) healed->playerHealth->SetHP(push->GetInt("2"));
    if (healed != OwnCharacter()) return;
    DeductPrice(PayType::ELLY, price);
    hub.OnTownHeal();
}

// Job advance.

static bool HasAdvanced() { return static_cast<int>(OwnData().Job()) > LastFirstJob; }

bool NpcFunctions::CanAdvanceJob() { return !HasAdvanced() && OwnData().Level() >= AdvanceLevel; }

void NpcFunctions::ExplainNoJobAdvance(Action onOk) {
    OrvaneUIManager::YesPopup(HasAdvanced() ? JobAlreadyTakenText : TooLowForJobText, std::move(onOk));
}

void NpcFunctions::OpenJobAdvance(int npcNo) {
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_JOB_ADVANCE, npcNo);
}

// Quests.

std::shared_ptr<CommonPopup_NpcTalk_Quest_List> NpcFunctions::QuestListOf(NpcQuestData& quests,
                                                                          TalkQuestEventHandler handler) {
    std::vector<Quest> held;
    for (auto* list : {&quests.curCompleteQuestList, &quests.curRequestQuestList}) {
        std::ranges::sort(*list, {}, [](const Quest& each) { return each->Data->quest_id; });
        held.insert(held.end(), list->begin(), list->end());
    }
    std::ranges::sort(quests.curAcceptableSubQuestList, {}, &QuestData::quest_id);
    return std::make_shared<CommonPopup_NpcTalk_Quest_List>(std::move(handler), held, quests.curAcceptableSubQuestList);
}

bool NpcFunctions::CanGiveUp(const DCharQuest& quest) {
    return quest.StateType != eQuestState::NONE && quest.Data->eQuestType() != eQuestType::MAIN &&
           !quest.Data->OpensField();
}

void NpcFunctions::HandIn(const Quest& quest, std::function<void(const Quest&)> onNext, Action onEnd, Action onFailed) {
    const eQuestType type = quest->Data->eQuestType();
    if (type == eQuestType::TUTORIAL) return QuestCommands::CompleteTutorialQuest(quest, onNext, onFailed);
    const auto count = [type] {
        if (type == eQuestType::DAILY)
            EventManager::Instance()->CheckGoalEventCount(AchieveContentType::EVENT_DAILY_QUEST_COMP, 1);
    };
    QuestCommands::SendQuestRewardReq(
        quest, static_cast<float>(quest->leftSec), quest->createTime,
        [=](const Quest& next) {
            count();
            onNext(next);
        },
        [=] {
            count();
            onEnd();
        },
        std::move(onFailed));
}
