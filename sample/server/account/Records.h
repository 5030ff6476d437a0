#pragma once
#include "ground/data/tables/sets/E_GIFT_TYPE.h"
#include "sample/server/account/Belongings.h"

/// Writes characters, items, pets and gains in the client's format, for the replies of all features.
namespace WireRecords {

Record Listed(const Belongings& own, const OwnedCharacter& character, long long now); // for the character list
Record Playing(const OwnedCharacter& character);                                      // for joining a map
/// What other players see of the character.
std::shared_ptr<ByteArray> Look(const Belongings& own, const OwnedCharacter& character, int maxHp, int maxMp);

Record PackedItem(const OwnedItem& item);
Record KeyedItem(const OwnedItem& item);

// contains `tradable` twice, because some readers in the client expect it in the bytes, others in "f"
Record PackedPet(const OwnedPet& pet);
Record EquippedPet(const OwnedPet& pet);
Record TradedPet(const OwnedPet& pet);

Record Gained(const OwnedItem& item);
Record Gained(const OwnedPet& pet);
Record GainedCurrency(E_GIFT_TYPE kind, int increase, int64_t balance);
Record GainedPotions(int increase, int count, int secondsToNext);
Record Mailed(E_GIFT_TYPE kind, int id);

} // namespace WireRecords
