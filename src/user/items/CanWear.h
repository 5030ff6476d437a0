#pragma once
#include "ground/core/ValueSets.h"

struct ItemGameData;

/// What the hero can wear.
namespace CommonUtil {

/// True for items for everybody, for the hero's job and for the job it advanced from; false if nobody is playing.
bool CanWearItem(JobBaseType itemJob);
bool CanWearItem(JobBaseType itemJob, JobBaseType characterJob);
/// Like CanWearItem, but stricter: if the hero's job uses a new kind of weapon, items of the previous job aren't
/// allowed.
bool CanEquip_CheckJob(JobBaseType itemJob);

/// Whether the weapon also occupies the shield's slot.
bool CheckTwoHandedWeapon(const ItemGameData& data);

/// False for a costume weapon that doesn't fit the worn weapon. With `showNotice` the player is told so, either over
/// the field or in a popup. `needZFightingAgainstCD` puts the popup in front of the details panel.
bool CheckAndNotice_CostumeWeaponCondition(const ItemGameData& item, bool showNotice, bool needZFightingAgainstCD,
                                           bool showNoticeViaPopup);

} // namespace CommonUtil
