/*
 * Asks for a piece to be used on an item, then writes the reply into the item's sockets and
 * reports through a callback. The pair of items and the callback travel in Context, so both must
 * be put there before the consumer is used.
 */
#include "features/items/improve/puzzle/PuzzleItemConsumer.h"

#include "ground/net/wire/RecordReader.h"
#include "user/items/UserItemData.h"

ITEM_CONSUMER(ITEM_PUZZLE, PuzzleItemConsumer);

using enum ContextType;
using enum CannotUsePuzzleException::Type;

void PuzzleItemConsumer::SendRequest() {
    Pair used;
    if (!Context.Get(PuzzleItemConsumerInfo, used)) return;
    Ask(Keys({{"1", used.first->m_nNo}, {"2", used.second->m_nNo}}));
}

void PuzzleItemConsumer::OnReceieve(bool isSuccess, const Reply& record, const ResultCode*) {
    Pair used;
    Callback tell;
    if (!Context.Get(PuzzleItemConsumerInfo, used) || !Context.Get(PuzzleItemConsumerCallback, tell)) return;
    if (!isSuccess) return tell(CannotUsePuzzleException(FailResultCode), {});

    const RecordReader reply("a socket's enchant", *record);
    const int socket = reply.Get<int>("1"); // starts at 1
    // -1 means that the piece broke: the callback gets neither a failure nor a result, and the
    // item stays unchanged.
    if (socket == -1) return tell({}, {});
    const PuzzleEnchantResult result{socket - 1, reply.Get<int>("2")};
    UserItemData& item = *used.second;
    // With three sockets, the reply's 1 to 3 become 0 to 2, while 0 or 4 ends here.
    if (result.PuzzleIndex < 0 || result.PuzzleIndex >= std::ssize(item.PuzzleEnchantInfos))
        return tell(CannotUsePuzzleException(WrongIndex), {});
    const PuzzleEnchantInfo before = item.PuzzleEnchantInfos[result.PuzzleIndex];
    item.SetPuzzleGroupId(static_cast<int16_t>(used.first->m_Data->m_PuzzleGroupId));
    // The reply's value is an increase, not a total: level 2 with 10 accumulated and a value of 4
    // becomes level 3 with 14.
    item.UpdatePuzzleInfo(result.PuzzleIndex, before.Level + 1, before.Accumulation + result.Value);
    tell({}, result);
}
