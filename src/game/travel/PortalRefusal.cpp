// What the player is told in front of a closed portal.
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/party/PartyManager.h"
#include "game/quest/QuestCommands.h"
#include "game/travel/PortalManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/MapNames.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/MessagePopups.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

static constexpr int HuntText = 262654, QuestText = 262655;
static constexpr int TakeHiddenText = 260425, SwapHiddenText = 260426;
static constexpr int FromLevelText = 918104;

static std::shared_ptr<DCharQuest> Held(eQuestPositionType place) {
    return FindOwnData()->CharQuestInfo.GetDCharQuest(place, true);
}

static void OfferWalk(const std::string& message, std::shared_ptr<MapNodeLeap> target) {
    const auto walk = [target] {
        const auto player = OwnCharacter();
        if (player && target) player->playerAI->StartAutoMove(target, AUTO_TYPE::QUEST);
    };
    OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_YESorNO_NORMAL,
                                   std::make_shared<CommonPopup_YesOrNo_Normal>(
                                       message, walk, PopupAction(), cText::GetText(ButtonTexts::Go),
                                       cText::GetText(ButtonTexts::Close), E_POPUP_TYPE::PORTAL_QUEST_NOTICE));
}

/// The portal quests belong to the account, so another hero may have advanced them. If this hero's level is too low,
/// says which level is needed and returns true.
static bool RefuseByLevel(const QuestData* quest) {
    if (!quest || OwnData().Level() >= quest->quest_limit_lv) return false;
    const std::string message = FilledText(FromLevelText, {{"{quest_name}", cText::GetText(quest->name_id)},
                                                           {"{level}", quest->quest_limit_lv}});
    OrvaneUIManager::YesPopup(
        std::make_shared<CommonPopup_Yes_Normal>(message, PopupAction(), E_POPUP_TYPE::PORTAL_QUEST_NOTICE));
    return true;
}

static void ExplainPortalQuest() {
    const auto account = AccountDataManager::Instance();
    const auto held = Held(eQuestPositionType::PORTAL_QUEST);
    const QuestData* next = QuestDataManager::Instance()->GetQuestData_FieldOpen_ByStep(eQuestType::FIELD_OPEN,
                                                                                        account->portalQuestStep + 1);
    const QuestData* quest = held ? held->Data : next;
    const bool hunting = held && quest && account->portalQuestState == 1;
    if (RefuseByLevel(quest)) return;

    auto text = TextLocalizerExtensions::GetReplacer(cText::GetText(hunting ? HuntText : QuestText));
    text.AddValue("{quest_name}", held ? held->QuestName : next ? cText::GetText(next->name_id, "TEXT_ERROR") : "");
    text.AddValue("{map_name}", quest ? CommonUtil::MapNameOf(quest->complete_map_index) : "");
    std::shared_ptr<MapNodeLeap> target;
    if (hunting) {
        text.AddValue("{monster_name}", cText::GetText(quest->quest_complete_desc_id_01, "TEXT_ERROR"));
        text.AddValue("{count}", held->CurQuestCount_01()).AddValue("{max_count}", quest->quest_complete_count_01);
        target = std::make_shared<MapNodeMobLeap>(quest->quest_progress_map_index, quest->quest_complete_type_id_01);
    } else if (next) {
        target =
            std::make_shared<MapNodeEventLeap>(next->complete_map_index, eMAPEVENTType::PORTAL, next->complete_npc_id);
    }
    OfferWalk(text.Replace(), target);
}

static void OfferHiddenQuest(int eventNo, int place) {
    const QuestData* quest =
        QuestDataManager::Instance()->GetQuestData_FieldOpen_ByStep(eQuestType::HIDDEN_FIELD_OPEN, place);
    if (RefuseByLevel(quest)) return;
    const auto held = Held(eQuestPositionType::HIDDEN_PORTAL_QUEST);
    if (held && held->Data && quest && held->Data->quest_id == quest->quest_id) return;
    OrvaneUIManager::YesNoPopup(cText::GetText(held ? SwapHiddenText : TakeHiddenText), [=] {
        if (held) QuestCommands::SendHiddenQuestAcceptAfterGiveUp(eventNo, place);
        else QuestCommands::SendHiddenQuestAccept(eventNo, place);
    });
}

static bool IsExplained() {
    return std::ranges::any_of(
        std::array{UIControlType::COMMON_POPUP_YESorNO_NORMAL, UIControlType::COMMON_POPUP_YES_NORMAL},
        [](const UIControlType* type) {
            const auto open = As<MessagePopup>(OrvaneUIManager::FindUIControlByUIView(type));
            return open && open->m_ePopupType == E_POPUP_TYPE::PORTAL_QUEST_NOTICE;
        });
}

void PortalManager::ShowIsPossibleToUse(const MAPEVENT& mapEvent, bool isPossibleToUse) {
    if (isPossibleToUse || IsExplained()) return;
    if (mapEvent.ObjectFlip < 1) ExplainPortalQuest();
    else OfferHiddenQuest(mapEvent.No, mapEvent.ObjectFlip);
    StopAutoMove();
}

void PortalManager::StopAutoMove() {
    const auto button = BattleFieldUI::Instance()->autoButtonUI;
    const auto player = OwnCharacter();
    if (!player || !button || !button->IsAutoMode()) return;
    PartyManager::Instance()->StopFollowing();
    player->playerAI->StopAuto();
}
