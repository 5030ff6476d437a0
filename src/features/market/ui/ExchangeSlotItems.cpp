/*
 * Turns the market's groups and offers into rows that a list can draw. Describe copies name and
 * price limits from the game tables, and the two Make methods add a slot, coloured texts and, for
 * an offer, a function that opens its detail panel. Both give null if nothing in the tables fits,
 * so callers must expect that. Afterwards, SetBookMark changes a group's saved mark, and
 * ShowDetail opens an offer with a button to buy it.
 */
#include "features/market/ui/ExchangeSlotItems.h"

#include "features/detail/CommonDetail.h"
#include "features/market/ui/CategoryHandle.h"
#include "game/Window.h"
#include "ground/data/tables/CustomUtilsRules.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/texts/FilledText.h"
#include "user/house/FurnitureInvenData.h"
#include "user/house/HousingTexts.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"
#include "user/saved/BookMarkData.h"
#include "user/saved/PlayerPrefsManager.h"
#include "user/slots/BasicFurniture.h"
#include "user/slots/ItemSlotShowableData.h"
#include "user/slots/PetProfileSlot.h"
#include "user/slots/UserItemSlot.h"
#include "user/slots/UserPetSlot.h"

using Words = IExchageUISlotItem::Words;

static constexpr Color Green{0.4235f, 0.964f, 0, 1}, Orange{1, 0.4f, 0, 1}, Yellow{1, 0.92f, 0.016f, 1};

static std::string Value(int textId, const std::string& value) {
    return FilledText(textId, {{ReplacingValueType::VALUE, value}});
}
static std::string Graded(const Tier* tier, const std::string& name) {
    // Without a tier, or with NONE, the name stays plain.
    return tier && tier != Tier::NONE ? Format("{0}  {1}", tier->GetColoredGradeText(), name) : name;
}

// The appearance of goods, for groups and offers.

static void Describe(IExchageUISlotItem& row, const ItemGameData& item) {
    row.name = item.m_strName;
    // Only equipment and costumes show a grade; for other items the tier is left out even if there
    // is one.
    row.upperLeft = {item.IsEquipment() || item.IsCostume() ? Graded(item.Tier, row.name) : row.name};
    row.minPrice = item.m_min_pay;
    row.maxPrice = item.m_max_pay;
}
static void Describe(IExchageUISlotItem& row, const PetGameData& pet) {
    row.name = pet.m_strName;
    row.upperLeft = {Graded(pet.Tier, row.name)};
    row.minPrice = pet.m_nMinPay;
    row.maxPrice = pet.m_nMaxPay;
}
static void Describe(IExchageUISlotItem& row, const FurniData& furniture) {
    row.name = furniture.furni_name();
    row.upperLeft = {row.name};
    row.minPrice = furniture.m_min_pay;
    row.maxPrice = furniture.m_max_pay;
}

// Groups of offers.

/// The jobs that can use the item; empty for a weapon that was found by name only.
static std::string JobsOf(const ItemGameData& item, uint8_t subType) {
    // Comes first, so that a weapon with job type 0 gets this text too, whatever the subtype.
    if (static_cast<int>(item.m_eJobBaseType) == 0) return Constants::GetItemJobText(0);
    std::vector<JobBaseType> jobs;
    if (!item.IsWeapon()) {
        jobs = CustomUtils::GetJobAdvanceList(item.m_eJobBaseType);
        jobs.insert(jobs.begin(), CommonUtil::GetJobBaseType(item.m_eJobBaseType));
    } else if (subType != CategoryHandle::EverySubType) {
        // A weapon's jobs follow from the weapon type searched for, not from the item's own job
        // type.
        jobs = JobType::GetJobTypesFromWeapon(WeaponType{subType});
    }
    std::string all;
    for (const JobBaseType job : jobs)
        all += (all.empty() ? "" : ", ") + Constants::GetItemJobText(static_cast<int>(job));
    return all;
}

static bool IsAmong(const ItemGameData& item, E_ITEM_DETAIL_TYPE category, uint8_t subType) {
    using Kinds = ItemDataManager;
    const ItemBaseType type = item.m_eItemBaseType;
    // A specific subtype decides alone, and the category is ignored. EverySubType and 29 aren't
    // compared with the base type, so they go by category.
    if (subType != CategoryHandle::EverySubType && subType != CategoryHandle::OtherItems)
        return static_cast<uint8_t>(type) == subType;
    switch (category) {
    case E_ITEM_DETAIL_TYPE::WEAPON: return Kinds::IsWeapon(type);
    case E_ITEM_DETAIL_TYPE::ARMOR: return Kinds::IsArmor(type);
    case E_ITEM_DETAIL_TYPE::COSTUME: return Kinds::IsCostume(type);
    default: return !Kinds::IsWeapon(type) && !Kinds::IsArmor(type) && !Kinds::IsCostume(type);
    }
}

// Fills the row from the first item of the group that fits, which then stands for the whole group.
// False means that none fits; the row has no slot then, and Make drops it.
static bool FillItem(IGroupSlotItem& row, E_ITEM_DETAIL_TYPE category) {
    for (const ItemGameData* item : ItemDataManager::Instance()->GetItemListByGroupId(row.groupData.groupID)) {
        if (!IsAmong(*item, category, row.SubType)) continue;
        Describe(row, *item);
        // Costumes with a tier get a frame by the tier's key; everything else gets 0.
        const int frame = item->IsCostume() && item->Tier ? item->Tier->Key : 0;
        row.slot = std::make_shared<ItemSlotShowableData>(
            *item, ItemSlotShowableData::ViewSetting{.showGrade = false, .backgroundGradeOverride = frame});
        row.middleLeft = {JobsOf(*item, row.SubType), Orange};
        row.RequireLevel = item->m_nLevel;
        return true;
    }
    return false;
}
static bool FillPet(IGroupSlotItem& row) {
    for (const PetGameData& pet : PetDataManager::Instance()->GetPetDataByGroupId(row.groupData.groupID)) {
        // A pet's subtype is its weapon type; EverySubType takes the first pet.
        if (row.SubType != CategoryHandle::EverySubType && pet.m_nWeaponType != row.SubType) continue;
        Describe(row, pet);
        row.slot = std::make_shared<PetProfileSlot>(pet, false);
        return true;
    }
    return false;
}
static bool FillFurniture(IGroupSlotItem& row) {
    for (const FurniData* furniture : HousingDataManager::Instance()->GetFurniListByGroupId(row.groupData.groupID)) {
        if (row.SubType != CategoryHandle::EverySubType && furniture->furni_layer != row.SubType) continue;
        Describe(row, *furniture);
        row.slot = std::make_shared<BasicFurniture>(*furniture, false, false);
        return true;
    }
    return false;
}

std::shared_ptr<IGroupSlotItem> IGroupSlotItem::Make(const CategoryHandle& category, const GroupData& group,
                                                     uint8_t subType) {
    constexpr int countText = 263412;
    const auto row = std::make_shared<IGroupSlotItem>();
    // Group and subtype must be in the row before the Fill functions run, since they search by
    // them.
    row->groupData = group;
    row->SubType = subType;
    row->lowerRight = {FilledText(countText, {{"{count}", group.productCount}})};
    switch (E_GIFT_TYPE{category.ItemType}) {
    case E_GIFT_TYPE::ITEM: return FillItem(*row, category.CategoryType) ? row : nullptr;
    case E_GIFT_TYPE::PET: return FillPet(*row) ? row : nullptr;
    // Types other than item and pet are looked up as furniture.
    default: return FillFurniture(*row) ? row : nullptr;
    }
}

// Changes the saved mark and tells the player. Returns false only if the list is full, and then
// neither the saved marks nor the row has changed.
bool IGroupSlotItem::SetBookMark(bool value) {
    constexpr int removedText = 263393, fullText = 263392, addedText = 263352;
    const BookMarkData mark{groupData.groupID, groupData.type};
    if (!value) {
        PlayerPrefsManager::RemoveMarketBookMark(mark);
        OrvaneUIManager::YesPopup(removedText);
    } else if (PlayerPrefsManager::GetMyMarketBookMark().size() >= MostBookMarks) {
        OrvaneUIManager::YesPopup(fullText);
        return false;
    } else {
        PlayerPrefsManager::AddMarketBookMark(mark);
        OrvaneUIManager::YesPopup(FilledText(addedText, {{"{item_name}", name}}));
    }
    // Set after saving, to keep the row and the saved marks alike.
    groupData.isBookMarked = value;
    return true;
}

// Offers.

/// Adds how far the item has been improved by enchanting and by grinding.
static void TellOfWork(IExchageUISlotItem& row, const ProductItemData& offer, const ItemGameData& kind) {
    constexpr int enchantText = 263093, grindingText = 263094;
    if (!kind.IsEquipment()) return;
    const bool isForPets = kind.m_eItemBaseType == ItemBaseType::PET_EQUIP_ITEM;
    // The enchant level is the points divided by those needed per level, rounded down: 250 points
    // at 100 each give 2. The test for more than 0 also prevents a division by zero.
    if (!isForPets && kind.m_nUpgradeDemandExp > 0)
        row.upperRight = {Value(enchantText, std::to_string(offer.expPoint / kind.m_nUpgradeDemandExp)), Green};
    // Equipment for pets shows grinding only from grade 3 up; other equipment shows it at each
    // grade, even when the count is 0.
    if (!isForPets || kind.m_nItemGrade > 2)
        row.middleRight = {Value(grindingText, std::to_string(offer.grindingCnt)), Yellow};
}

/// The pet as the buyer will get it.
static std::shared_ptr<UserPetData> PetOf(const ProductPetData& offer) {
    const auto pet = std::make_shared<UserPetData>();
    pet->m_nSeq = offer.seq;
    pet->m_nId = offer.petID;
    pet->m_nAttrStone = offer.attrStone;
    pet->tradeFlag = 1;
    pet->m_nLevelExp = offer.petExp;
    pet->m_nSkillId = offer.skillID;
    pet->m_nExp_Skill = offer.skillExp;
    // skillDmgVal is stored as the grade, which Make then uses for the icon.
    pet->m_nSkillGrade = offer.skillDmgVal;
    pet->m_nItemId = offer.attachedItemID;
    pet->m_nItemAttackValue = offer.attachedItemAttackVal;
    pet->m_nItemOptionIndex = offer.attachedItemOptionType;
    pet->m_nItemOptionValue = offer.attachedItemVal;
    return pet;
}

std::shared_ptr<IProductSlotItem> IProductSlotItem::Make(std::shared_ptr<IProductData> product) {
    const auto row = std::make_shared<IProductSlotItem>();
    row->product = product;
    // The detail panel shows the offered thing itself.
    const auto shows = [&row](auto thing) {
        // `thing` is captured by value, so the row keeps the thing alive for a later call. `shows`
        // itself refers to the local `row`, so it is usable only within Make.
        row->show = [thing](const CommonDetailViewSetting& setting, CommonDetailHandler handler) {
            CommonDetail::Instance()->Show(thing, setting, std::move(handler));
        };
    };
    if (const auto* offer = dynamic_cast<const ProductItemData*>(product.get())) {
        const ItemGameData* kind = offer->itemData();
        if (!kind) return nullptr;
        const auto item = std::make_shared<UserItemData>(offer->record);
        // From here on the item goes by the offer's number instead of itemNo.
        item->m_nNo = offer->seq;
        Describe(*row, *kind);
        TellOfWork(*row, *offer, *kind);
        row->slot = std::make_shared<UserItemSlot>(item);
        shows(item);
    } else if (const auto* offer = dynamic_cast<const ProductPetData*>(product.get())) {
        constexpr int skillLevelText = 263390, skillDamageText = 263402;
        if (!offer->petData()) return nullptr;
        // The pet must be filled first, because skill level and damage are asked of it, not of the
        // offer.
        const auto pet = PetOf(*offer);
        Describe(*row, *offer->petData());
        row->upperRight = {Value(skillLevelText, std::to_string(pet->m_nSkillLevel())), Green};
        row->middleRight = {Value(skillDamageText, Format("{0:n0}", pet->m_nFinalSkillDamage())), Yellow};
        // Grades count from 0 but icon names from 1: grade 2 gives c_grade_3.
        row->middleRightIcon = Format("c_grade_{0}", pet->m_nSkillGrade + 1);
        row->slot = std::make_shared<UserPetSlot>(pet);
        shows(pet);
    } else if (const auto* offer = dynamic_cast<const ProductFurniData*>(product.get())) {
        const FurniData* kind = HousingDataManager::Instance()->GetFurniDataByID(offer->furniID);
        if (!kind) return nullptr;
        const auto piece = std::make_shared<FurnitureInvenData>();
        piece->seq = offer->seq;
        piece->furniData = kind;
        piece->appearanceID = offer->furniAppearID;
        piece->trade = 1;
        Describe(*row, *kind);
        row->upperRight = {Format(cText::GetText(HousingTexts::DecoPoints), kind->furni_point), Green};
        row->slot = std::make_shared<BasicFurniture>(*kind, false, true);
        shows(piece);
    }
    // `show` is set in each branch that succeeds, so an empty one means a null product or an
    // unknown kind.
    return row->show ? row : nullptr;
}

// Needs a row from Make, which gives out only rows with `show` set.
void IProductSlotItem::ShowDetail(std::function<void(std::shared_ptr<IProductData>)> detailEvent) const {
    constexpr int buyText = 263109;
    static constexpr int buy = 1;
    CommonDetailViewSetting setting;
    setting.showUsage = true;
    setting.SetMask(true);
    setting.AddButton(false, setting.Text, true, cText::GetText(buyText), buy);
    // The callback holds the offer itself rather than this row, so it works after the row is gone.
    // Events other than the buy button are ignored.
    show(setting, [detailEvent, offer = product](const CommonDetailEvent& event) {
        if (event.IsButton(buy)) detailEvent(offer);
    });
}
