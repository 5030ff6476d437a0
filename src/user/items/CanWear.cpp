/*
 * Decides whether the hero may wear an item, from the hero's job and the weapon in the weapon
 * slot. The job checks only return an answer, while the check for costume weapons can also show
 * the player a message.
 */
#include "user/items/CanWear.h"

#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

bool CommonUtil::CanWearItem(JobBaseType itemJob) {
    return FindOwnData() && CanWearItem(itemJob, FindOwnData()->Job());
}

// Even with a job passed in, the answer is false while there is no hero.
bool CommonUtil::CanWearItem(JobBaseType itemJob, JobBaseType characterJob) {
    return FindOwnData() && (CompareToJob(characterJob, itemJob) || itemJob == GetJobBaseType(characterJob));
}

bool CommonUtil::CanEquip_CheckJob(JobBaseType itemJob) {
    // Without a hero the job counts as ALL, so items for everybody pass here, unlike in
    // CanWearItem.
    const JobBaseType job = FindOwnData() ? FindOwnData()->Job() : JobBaseType::ALL;
    if (itemJob == JobBaseType::ALL || itemJob == job) return true;
    const auto weapons = [](JobBaseType of) { return JobType::GetJobType(of)->primaryWeaponSet; };
    return CompareToJob(job, itemJob) && weapons(job) == weapons(itemJob);
}

bool CommonUtil::CheckTwoHandedWeapon(const ItemGameData& data) {
    using enum ItemBaseType;
    const ItemType* type = data.m_eItemType();
    // Depends on the order of ItemBaseType: types after GUN are never two-handed, and weapon types
    // up to GUN are, except for the four below.
    if (!type || !type->IsWeapon() || type->Key > GUN) return false;
    return type->Key != ONE_HAND_SWORD && type->Key != BLUNT_WEAPON && type->Key != WAND && type->Key != SHORT_SWORD;
}

bool CommonUtil::CheckAndNotice_CostumeWeaponCondition(const ItemGameData& item, bool showNotice,
                                                       bool needZFightingAgainstCD, bool showNoticeViaPopup) {
    constexpr int noWeaponText = 264200, otherWeaponText = 264201;
    // Other items have no such condition.
    if (item.m_eItemBaseType != ItemBaseType::COSTUME_WEAPON) return true;
    const auto weapon = FindOwnData() ? FindOwnData()->CharItemInfo.GetEquippedItem(ITEM_POS::WEAPON) : nullptr;
    if (weapon && weapon->m_Data && weapon->m_Data->m_nItemType == item.CostumeWeaponItemType) return true;
    if (!showNotice) return false;

    const std::string message =
        !weapon
            ? cText::GetText(noWeaponText)
            : FilledText(otherWeaponText, {{"{weapon_type}", weapon->GetName()}, {"{costume_name}", item.m_strName}});
    if (showNoticeViaPopup) {
        // The popup can be null, so it is checked before being moved along z.
        const auto popup = OrvaneUIManager::YesPopup(message, {});
        if (popup && needZFightingAgainstCD)
            popup->Object().SetPosition(popup->Object().Position() - Vector3{0, 0, 50});
    } else TellInField(message);
    return false;
}
