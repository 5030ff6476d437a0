#include "features/dungeon/select/DungeonSelectUIView3.h"

#include "features/dungeon/DungeonTerms.h"
#include "features/dungeon/select/DungeonSuggestStats.h"
#include "game/Window.h"
#include "ground/core/ValueSets.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/dungeons/DungeonData.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/items/CharacterItemInfo.h"
#include "user/requests/Window_ItemBook_Detail.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(DungeonSelectUIView3);

static constexpr int TicketsText = 262895;
static constexpr int FirstGradeText = 269847; // the other grades have the next ids

void DungeonSelectUIView3::Show(const DungeonData& data, bool isBonus) {
    detail->SetActive(true);
    selectTitleName->SetText(data.GetDungeonName());
    selectLevelName->SetText(cText::GetText(FirstGradeText + std::min<int>(data.dungeon_grade, 3)));
    dungeonImage->SetSprite("Dungeon_" + std::to_string(data.desc_id));
    const AttributeType element{data.suggest_def};
    elementalSprite->Object().SetActive(element != AttributeType::NONE);
    GameObjectUtils::SetAttrubuteIcon(elementalSprite, element, 0);
    const bool hasDetails = CustomConfig::ContentsActivationSetting()->MultiDungeonDetailInfo();
    suggestAttack->SetText(hasDetails ? DungeonSuggestStats::AttackOf(data) : "");

    gifts->Show(DungeonTerms::Gifts(data, isBonus));
    ShowEventItem(data);

    bonus->SetActive(data.DungeonType() == DungeonData::Type::MultiDungeon);
    bonusNum->SetText(FilledText(ValueTexts::Times, {{ReplacingValueType::COUNT,
                                                      std::to_string(AccountDataManager::Instance()->BonusCount())}}));
    canntEndterButton->SetActive(OwnData().Level() < data.level_limit);
}

void DungeonSelectUIView3::ShowEventItem(const DungeonData& data) {
    eventItemPlace->SetActive(data.event_drop_item_id >= 1);
    if (data.event_drop_item_id < 1) return;
    if (eventItem.empty()) {
        eventItem.push_back(TakeCommonSlot());
        eventItem[0]->SetParent(eventItemPlace);
    }
    const int more = OwnData().CharItemInfo.GetEventItemAddCount();
    const ItemGameData* item = ItemDataManager::Instance()->GetItemData(data.event_drop_item_id);
    eventItem[0]->Init(item, more + data.event_drop_item_count, more > 0, CommonSlot::OnSlot([item](Ref<CommonSlot>) {
        if (!OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_ITEMBOOK_DETAIL))
            OrvaneUIManager::OpenUIControl(std::make_shared<Window_ItemBook_Detail>(item, false));
    }));
}

void DungeonSelectUIView3::Repaint(const DungeonData* data) {
    const int tickets = data ? OwnData().GetDungeonTicket(data->DungeonType()) : 0;
    const bool isForParties = data && data->max_user_count > 1;
    selectFastEndterButton->SetActive(isForParties);
    selectRoomCreateButton->SetActive(isForParties);
    longSelectRewardListBtn->SetActive(data && !isForParties);
    reset->SetActive(data && tickets == 0);
    if (!data) return leftTicketText->SetText("");

    const bool ofEvent = data->DungeonType() == DungeonData::Type::EventMultiDungeon;
    const auto full = ofEvent ? BasisType::EVENT_MULTI_DUNGEON_TICKET : BasisType::MULTI_DUNGEON_TICKET;
    leftTicketText->SetText(DungeonTerms::EntriesText(TicketsText, tickets, full->GetInt()));
    resetButton->SetPrice(PayType::DIA, DungeonTerms::ResetPrice(*data));
}

void DungeonSelectUIView3::OnDestroy() { ReleaseSlots(eventItem); }

void DungeonSelectUIView3::NameFields(Fields& f) {
    f("detail", detail);
    f("bonus", bonus);
    f("eventItemPlace", eventItemPlace);
    f("dungeonImage", dungeonImage);
    f("elementalSprite", elementalSprite);
    f("selectTitleName", selectTitleName);
    f("selectLevelName", selectLevelName);
    f("suggestAttack", suggestAttack);
    f("bonusNum", bonusNum);
    f("leftTicketText", leftTicketText);
    f("gifts", gifts);
    f("longSelectRewardListBtn", longSelectRewardListBtn);
    f("selectRoomCreateButton", selectRoomCreateButton);
    f("selectFastEndterButton", selectFastEndterButton);
    f("canntEndterButton", canntEndterButton);
    f("reset", reset);
    f("resetButton", resetButton);
}
