#pragma once
#include "ground/core/ValueSets.h"

struct ItemGameData;

/// What the playing character may wear.
namespace CommonUtil {

/// Things for all, for his job and for the one that it came from; false while nobody plays.
bool CanWearItem(JobBaseType itemJob);
bool CanWearItem(JobBaseType itemJob, JobBaseType characterJob);
/// Stricter: a job that has taken up a new kind of weapon can't use the things of the one that it came from.
bool CanEquip_CheckJob(JobBaseType itemJob);

/// Whether a weapon takes the place of the shield, too.
bool CheckTwoHandedWeapon(const ItemGameData& data);

/// False for a costume weapon that doesn't fit the worn weapon; the player may be told, over the field or by a popup,
/// which comes before the panel of details if that shows (`needZFightingAgainstCD`).
bool CheckAndNotice_CostumeWeaponCondition(const ItemGameData& item, bool showNotice, bool needZFightingAgainstCD,
                                           bool showNoticeViaPopup);

} // namespace CommonUtil
