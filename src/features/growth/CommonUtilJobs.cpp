/*
 * Answers what a job is based on, what its character may wear and which icons and strings stand
 * for it. The facts about jobs come from table rows that RowOf looks up. The checks for wearing
 * items build on CompareToJob and take the current character from CharacterManager; both forms of
 * CanWearItem refuse if there is none.
 */
#include "features/growth/CommonUtilJobs.h"

#include "engine/sprites/Kit2dSprite.h"
#include "features/items/use/panel/CommonDetail.h"
#include "game/character/player/CharacterManager.h"
#include "game/hud/NotificationUI.h"
#include "game/user/items/UserItemData.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

using enum JobBaseType;

// A job outside the range from WARRIOR to GUNSLINGER gets the warrior's row instead of a failed
// lookup.
static const JobType& RowOf(JobBaseType job) {
    return *JobType::GetJobType(job >= WARRIOR && job <= GUNSLINGER ? job : WARRIOR);
}
static auto Playing() { return CharacterManager::Instance()->CurrentUserCharacterData(); }

JobBaseType CommonUtil::GetJobBaseType(JobBaseType job) {
    const JobType& row = RowOf(job);
    // A job without predecessors is its own base.
    return row.previousJobSet.empty() ? row.Key : row.previousJobSet.front();
}

int CommonUtil::GetJobTier(JobBaseType job) { return RowOf(job).JobTier(); }
bool CommonUtil::UseManaType(JobBaseType job) { return RowOf(job).energyType == EnergyPoolType::Mana; }

// The order of the arguments matters: a job of tier 2 also accepts what is meant for its base job,
// but the base job doesn't accept what is meant for tier 2.
bool CommonUtil::CompareToJob(JobBaseType myJob, JobBaseType compareJob) {
    return compareJob == ALL || compareJob == myJob || (GetJobTier(myJob) == 2 && compareJob == GetJobBaseType(myJob));
}

bool CommonUtil::CanWearItem(JobBaseType itemJob) { return Playing() && CanWearItem(itemJob, Playing()->Job()); }

bool CommonUtil::CanWearItem(JobBaseType itemJob, JobBaseType characterJob) {
    // The last test accepts items of the base job whatever the character's tier is, which
    // CompareToJob does only for tier 2.
    return Playing() && (CompareToJob(characterJob, itemJob) || itemJob == GetJobBaseType(characterJob));
}

bool CommonUtil::CanEquip_CheckJob(JobBaseType itemJob) {
    const JobBaseType job = Playing() ? Playing()->Job() : ALL;
    if (itemJob == ALL || itemJob == job) return true;
    // An item of the base job fits only if both jobs also have the same primary weapon set.
    return CompareToJob(job, itemJob) && RowOf(job).primaryWeaponSet == RowOf(itemJob).primaryWeaponSet;
}

bool CommonUtil::CheckCostumeByItemType(int itemBaseType) {
    return ItemDataManager::IsCostume(ItemBaseType{itemBaseType});
}

bool CommonUtil::CheckAndNotice_CostumeWeaponCondition(const ItemGameData& item, bool showNotice,
                                                       bool needZFightingAgainstCD, bool showNoticeViaPopup) {
    constexpr int NoWeaponText = 264200, OtherWeaponText = 264201;
    if (item.m_eItemBaseType != ItemBaseType::COSTUME_WEAPON) return true;
    const auto weapon = Playing() ? Playing()->CharItemInfo.GetEquippedItem(ITEM_POS::WEAPON) : nullptr;
    // A costume weapon fits only over an equipped weapon of the type it was made for. Anything
    // that isn't a costume weapon has passed above.
    if (weapon && weapon->m_Data && weapon->m_Data->m_nItemType == item.CostumeWeaponItemType) return true;
    if (!showNotice) return false;

    const std::string message =
        !weapon
            ? cText::GetText(NoWeaponText)
            : FilledText(OtherWeaponText, {{"{weapon_type}", weapon->GetName()}, {"{costume_name}", item.m_strName}});
    if (showNoticeViaPopup) {
        const auto popup = OrvaneUIManager::YesPopup(message, {});
        // Moves the popup to another depth than the item details, which are only in the way while
        // they are showing.
        if (popup && needZFightingAgainstCD && OrvaneUIManager::Instance()->CommonDetail()->IsShowing())
            popup->Object().SetPosition(popup->Object().Position() - Vector3{0, 0, 50});
    } else if (const auto notifications = NotificationUI::OfField()) {
        notifications->ShowSmallNotification(message, {});
    }
    return false;
}

void CommonUtil::SetFaceIcon(Kit2dSprite& sprite, JobBaseType job, GenderType gender) {
    // Each job has two icons in a row, one per gender: gender 1 and job 3 give 1 + 6 - 2 = 5.
    sprite.SetSprite(Format("c_icon_char_{0}", static_cast<int>(gender) + 2 * static_cast<int>(job) - 2));
}

void CommonUtil::SetJobIcon(Kit2dSprite& sprite, JobBaseType job) {
    sprite.SetSprite(Format("c_icon_job_{0}", static_cast<int>(job)));
}

std::string CommonUtil::GetWeaponString(WeaponType weapon) {
    using enum WeaponType;
    switch (weapon) {
    case OHS: case Mace: case DualBlade: return "G1";
    case Knuckle: return "G2";
    case THS: case Spear: case Staff: case Guitar: return "G3";
    case Dagger: case Gun: return "G4";
    case Bow: case CrossBow: return "G5";
    default: return "G0";
    }
}
