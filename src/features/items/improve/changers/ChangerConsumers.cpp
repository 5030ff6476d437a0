/*
 * Sends the requests of items that change another item, and applies the server's answers locally.
 * SendRequest is shared and varies only by what Choice returns; after a success, each OnReceieve
 * updates the target and then the character's stats. OnComplete raises the event that
 * OptionChangerUI waits for to show the result.
 */
#include "features/items/improve/changers/ChangerConsumers.h"

#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/items/UserItemData.h"

ITEM_CONSUMER(RESET_GRIDING_ITEM, GrindingResetItemConsumer);
ITEM_CONSUMER(CHANGE_OPTION_ITEM, OptionChangerConsumer);
ITEM_CONSUMER(CHANGE_SPECIFIC_OPTION, SpecificOptionChangerConsumer);
ITEM_CONSUMER(PUZZLE_TOTAL_INIT, PuzzleTotalInitItemConsumer);
ITEM_CONSUMER(PUZZLE_OPTION_INIT, PuzzleOptionInitItemConsumer);

static constexpr int DoneText = 260469, AsNewText = 262810;

void ChangerConsumer::SendRequest() {
    if (!targetItem) return;
    const Record payload = Keys({{"1", baseItem->m_nNo}, {"2", targetItem->m_nNo}});
    // Key 4 is left out when there is no choice, so that this can't be confused with option 0,
    // which is a real choice.
    if (const auto choice = Choice()) payload->PutInt("4", *choice);
    Ask(payload);
}

void ChangerConsumer::OnComplete(bool isSuccess) {
    if (isSuccess && targetItem) targetItem->OnOptionChange();
}

void ChangerConsumer::Consume(int16_t count) { ItemConsumer::Consume(Owned(), count); }

void GrindingResetItemConsumer::OnReceieve(bool isSuccess, const Reply&, const ResultCode*) {
    const auto tell = [](const auto&... message) {
        OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INFOR_POPUP,
                                       std::make_shared<CommonPopup_Infor>(message..., 1.f));
    };
    if (!isSuccess) return tell(cText::GetText(RefusalTexts::NotUsed));
    tell(cText::GetText(DoneText), Color(0.9725f, 0.7568f, 0.1686f, 1),
         FilledText(AsNewText, {{ReplacingValueType::ITEM_NAME, targetItem->m_Data->m_strName}}));
    // The reply isn't read: success alone means that both counters are 0. They are cleared before
    // the equipment and stats are updated, so that those see the new values.
    targetItem->m_nGrindingCount = targetItem->m_nGrinding_Durability = 0;
    if (targetItem->IsEquipped()) OwnData().SetEquipment(targetItem);
    CharacterManager::Instance()->UpdateItemStat();
}

void OptionChangerConsumer::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) {
    if (!isSuccess) return;
    // Also serves SpecificOptionChangerConsumer. The changed item arrives as a record under key 2
    // and replaces the old one, so no options are merged here.
    const UserItemData changed(RecordReader("changed options", *reply).Get<Record>("2"));
    OwnData().CharItemInfo.SwapIdenticalItem(targetItem, changed);
    CharacterManager::Instance()->UpdateItemStat();
}

void PuzzleTotalInitItemConsumer::OnReceieve(bool isSuccess, const Reply&, const ResultCode*) {
    if (!isSuccess) return;
    targetItem->SetPuzzleGroupId(0);
    for (int i = 0; i < std::ssize(targetItem->PuzzleEnchantInfos); ++i) targetItem->UpdatePuzzleInfo(i, 0, 0);
    CharacterManager::Instance()->CalculateStat();
}

void PuzzleOptionInitItemConsumer::OnReceieve(bool isSuccess, const Reply&, const ResultCode*) {
    if (!isSuccess) return;
    // `option` counts from 0 here, although Choice sends it plus 1: for the third socket, the
    // server gets 3 and index 2 is emptied.
    targetItem->UpdatePuzzleInfo(option, 0, 0);
    // The group goes only with the last socket: levels 2, 0, 3 become 0, 0, 3 and keep it, and
    // emptying the third one as well clears it.
    if (std::ranges::all_of(targetItem->PuzzleEnchantInfos, [](const auto& socket) { return socket.Level == 0; }))
        targetItem->SetPuzzleGroupId(0);
    CharacterManager::Instance()->CalculateStat();
}
