/*
 * Carries out the use of socket pieces for both systems. EquipPuzzle and ExtractPuzzle send a
 * guarded request and change the player's data in the handler of its reply. PuzzleEnchant checks
 * the pair with WhyNot, hands it to the piece's consumer and turns the consumer's callback into a
 * promise. Character stats are recalculated after a change, and achievements are counted once an
 * enchant attempt is answered.
 */
#include "features/items/improve/puzzle/PuzzleService.h"

#include "features/items/improve/puzzle/Sockets.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "game/events/AchieveDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/pets/PetGradeData.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ImproveTexts.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/account/Balance.h"
#include "user/goods/Letters.h"
#include "user/items/UserItemData.h"

static constexpr int OutAgainText = 260383;

bool PuzzleService::EquipPuzzle(RequestGuard& guard, Item equipmentItem, Item puzzleItem, Answered answered) {
    // The items are captured by value, so they stay alive until the reply arrives. The bag is
    // updated before the stats, which depend on what is worn.
    const auto setIn = [=](const Record&) {
        const ItemGameData& piece = *puzzleItem->m_Data;
        OwnData().CharItemInfo.EuipPuzzle(equipmentItem, puzzleItem);
        CharacterManager::Instance()->UpdateItemStat();
        OrvaneUIManager::YesPopup(
            FilledText(ImproveTexts::CarriesNow, {{ReplacingValueType::ITEM_NAME, piece.m_strName}}) + "\n" +
            FilledText(ValueTexts::Option,
                       {{ReplacingValueType::OPTION_NAME, piece.m_ItemRandOption->GetOptionString(false)}}));
    };
    return guard.Ask(Protocol::REQUEST_EQUIP_PUZZLE, Keys({{"1", equipmentItem->m_nNo}, {"2", puzzleItem->m_nNo}}),
                     setIn, std::move(answered));
}

bool PuzzleService::ExtractPuzzle(RequestGuard& guard, Item equipmentItem, const PetGradeData* gradeData,
                                  Answered answered) {
    // The price is copied now, so the handler doesn't need gradeData to be still there when the
    // reply comes. The diamonds are deducted locally in that handler, not when the request is
    // sent.
    const auto takenOut = [=, price = gradeData->unequip_puzzle_cash](const Record& reply) {
        // Field "2" may be absent, which leaves an empty record. If it has the key "m", the piece
        // went to the mail, so the item just loses its group; otherwise UnEquipPuzzle gets the
        // record.
        const Record piece = RecordReader("taking a piece out", *reply).Or<Record>("2", {});
        const bool isMailed = piece && piece->ContainsKey("m");
        if (isMailed) equipmentItem->SetPuzzleGroupId(0);
        else OwnData().CharItemInfo.UnEquipPuzzle(equipmentItem, piece);
        DeductPrice(PayType::DIA, price);
        CharacterManager::Instance()->UpdateItemStat();
        // The notice about the mail is passed as a callback to the brief message, so the two texts
        // don't compete.
        TellBriefly(OutAgainText, 2, [isMailed] {
            if (isMailed) TellOfMail(PurchaseTexts::RestMailed);
        });
    };
    return guard.Ask(Protocol::REQUEST_UNEQUIP_PUZZLE, Keys({{"1", equipmentItem->m_nNo}}), takenOut,
                     std::move(answered));
}

// Returns the first reason that applies, or nothing if the piece can be used. The order of the
// checks decides which reason is reported when several apply.
static std::optional<CannotUsePuzzleException::Type> WhyNot(const UserItemData& piece, const UserItemData& target) {
    using enum CannotUsePuzzleException::Type;
    if (piece.isLocked() == true) return LockedPuzzle;
    // One socket below the piece's maximum is enough to go on: with a maximum of 5, levels 5, 5
    // and 4 pass, but 5, 5 and 5 don't.
    const bool isFull = std::ranges::all_of(
        target.PuzzleEnchantInfos, [&](const auto& socket) { return socket.Level >= piece.m_Data->m_nMaxValue; });
    if (isFull) return AlreadyEnchantedOtherPuzzle;
    const PuzzleData* group = ItemDataManager::Instance()->PuzzleData.Find(piece.m_Data->m_PuzzleGroupId);
    // A group without a table row counts as a mismatch, and testing for it first keeps the null
    // pointer from being dereferenced.
    if (!group || !IsPuzzleTypeMatched(target, *group)) return NotMatchedType;
    const int ofTarget = target.m_PuzzleGroupId();
    // An item in group 0 accepts a piece of any matching group. Once it is in group 7, it takes
    // only pieces of group 7.
    if (ofTarget != 0 && ofTarget != piece.m_Data->m_PuzzleGroupId) return AlreadyEnchantedOtherPuzzle;
    return {};
}

// Problems found before sending come back as a rejected promise: ArgumentError for unsuitable
// arguments, CannotUsePuzzleException for a piece that the rules refuse.
Promise<std::optional<PuzzleEnchantResult>> PuzzleService::PuzzleEnchant(Item puzzleItem, Item targetItem) {
    using Enchanted = Promise<std::optional<PuzzleEnchantResult>>;
    if (!puzzleItem || !targetItem)
        return Enchanted::Rejected(ArgumentError("Absent", puzzleItem ? "targetItem" : "puzzleItem"));
    if (!puzzleItem->m_Data || puzzleItem->m_Data->m_eItemType() != ItemType::ITEM_PUZZLE)
        return Enchanted::Rejected(ArgumentError(
            Format("puzzleItem인자에 잘못된 UserItem({0})이 전달되었습니다.", puzzleItem->ToString()), "puzzleItem"));
    if (const auto why = WhyNot(*puzzleItem, *targetItem)) return Enchanted::Rejected(CannotUsePuzzleException(*why));

    Enchanted promise;
    const PuzzleItemConsumer::Callback answered = [promise, targetItem](const auto& failure,
                                                                        const auto& result) mutable {
        if (failure) return promise.Reject(*failure);
        const auto achievements = AchieveDataManager::Instance();
        // Done before the promise resolves, so that its handlers find the new stats. An item that
        // isn't worn doesn't affect them.
        if (targetItem->IsEquipped()) CharacterManager::Instance()->CalculateStat();
        promise.Resolve(result);
        // An answered attempt counts as a try and then as a success or a failure, depending on
        // whether there is a result. A rejected one returns earlier and counts as nothing.
        achievements->PuzzleEnchantTryCheck();
        if (result) achievements->PuzzleEnchantSuccessCheck();
        else achievements->PuzzleEnchantFailCheck();
    };
    // Both entries must be in place before Use, because the consumer gives up silently without
    // them. The piece comes first in the pair and the target second, as the consumer expects.
    puzzleItem->ItemConsumer->Context.Put(ContextType::PuzzleItemConsumerInfo,
                                          PuzzleItemConsumer::Pair(puzzleItem, targetItem));
    puzzleItem->ItemConsumer->Context.Put(ContextType::PuzzleItemConsumerCallback, answered).Use();
    return promise;
}
