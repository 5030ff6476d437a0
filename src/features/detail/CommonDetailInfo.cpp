#include "engine/Format.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/detail/CommonDetail.h"
#include "features/detail/CommonDetail_InfoData.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/housing/FurniData.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "user/house/FurnitureInvenData.h"
#include "user/items/ItemSockets.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"

static constexpr int YesMarkText = 269764;
static constexpr int NoMarkText = 269765;
static constexpr int WeaponText = 260134;
static constexpr int AccessoryText = 261102;

using GameObjectUtils::ColorForm;

/// One of the small facts below the name.
struct CommonDetail::Fact {
    enum Place { Beside, NewLine, Below }; // Below: on a new line, aligned with the fact above it
    int key;
    std::string value;
    bool separated = true; // a thin line follows
    Place place = Beside;
};

static std::string YesNo(bool yes) {
    return yes ? ColorForm(cText::GetText(YesMarkText), HexColor::Green)
               : ColorForm(cText::GetText(NoMarkText), HexColor::Red);
}
static std::string Possible(bool yes) {
    return yes ? cText::GetText(ThingTexts::Yes) : ColorForm(cText::GetText(ThingTexts::No), HexColor::Red);
}

// What kind of item a socket stone fits; empty for a group without stones.
static std::string StoneKind(int puzzleGroup) {
    const auto* stone = ItemDataManager::Instance()->PuzzleData.Find(puzzleGroup);
    switch (stone ? stone->PuzzleType() : ePuzzleType::NONE) {
    case ePuzzleType::WEAPON: return cText::GetText(WeaponText);
    case ePuzzleType::EQUIP: return cText::GetText(ThingTexts::Armour);
    case ePuzzleType::ACCESSORY: return cText::GetText(AccessoryText);
    default: return "";
    }
}

static std::string FurnitureLayer(int layer) {
    static constexpr int names[] = {262185, 262186, 262183, 262184, 262182};
    return layer >= 1 && layer <= std::ssize(names) ? cText::GetText(names[layer - 1]) : "";
}

void CommonDetail::SetInfoData() {
    ShowPetInfo(detailState == DETAIL::PET);
    switch (detailState) {
    case DETAIL::EQUIP: return ShowFacts(EquipFacts());
    case DETAIL::ETC: return ShowFacts(EtcFacts());
    case DETAIL::COSTUME: return ShowFacts(CostumeFacts());
    case DETAIL::FURNITURE: return ShowFacts(FurnitureFacts());
    case DETAIL::PET: ShowFacts({}); return SetInfoDataPet();
    case DETAIL::SKIN: return ShowFacts({});
    }
}

void CommonDetail::ShowFacts(const std::vector<Fact>& facts) {
    Vector3 at;
    float before = 0;
    for (size_t i = 0; i < InfoDataArr.size(); i++) {
        CommonDetail_InfoData& row = *InfoDataArr[i];
        if (i >= facts.size()) {
            row.Hide();
            continue;
        }
        const Fact& fact = facts[i];
        if (fact.place != Fact::Beside) at = {fact.place == Fact::Below ? before : 0, at.y - lineHeight, 0};
        const bool endsLine = i + 1 == facts.size() || facts[i + 1].place != Fact::Beside;
        row.Show(cText::GetText(fact.key), fact.value, !fact.separated || endsLine);
        row.Object().SetLocalPosition(at);
        before = at.x;
        at.x += row.GetWidth() + lineWidth;
    }
}

std::vector<CommonDetail::Fact> CommonDetail::EquipFacts() const {
    const UserItemData& item = *shown.charItem;
    const ItemGameData& kind = *item.m_Data;
    return {
        {260123, Constants::GetItemJobText(kind.m_nJobBaseType)},
        {260124, kind.m_strTypeName},
        {260126, Constants::GetItemGenderText(kind.m_nItemGender), true, Fact::NewLine},
        {261054, std::to_string(kind.m_nItemGrade)},
        {260127, Format("{0}/{1}", item.m_nGrindingDurability_Cur(), item.m_nGrindingDurability_Max())},
        {260128, std::to_string(item.m_nGrindingCount) + cText::GetText(260006), true, Fact::NewLine},
        {269766, YesNo(item.canTrade())},
        {260356, YesNo(kind.EnableStorage), false},
    };
}

std::vector<CommonDetail::Fact> CommonDetail::EtcFacts() const {
    const UserItemData& item = *shown.charItem;
    const ItemGameData& kind = *item.m_Data;
    const bool isStone = UsesSocketEnchant() && kind.m_eItemBaseType == ItemBaseType::ITEM_PUZZLE;
    const bool isReduced = item.HasLevelRedection();
    const std::string level = std::to_string(item.m_nEquipableLevel());
    std::vector<Fact> facts{
        {260124, kind.m_strTypeName},
        {260125, isReduced ? ColorForm(level, HexColor::Detail_Green) : level, !isReduced},
        {269766, YesNo(item.canTrade())},
        {260356, YesNo(kind.EnableStorage), isStone, Fact::NewLine},
    };
    if (isStone) {
        facts.push_back({269649, StoneKind(kind.m_PuzzleGroupId)});
        facts.push_back({269648, std::to_string(kind.m_nMaxValue), false, Fact::Below});
    }
    return facts;
}

std::vector<CommonDetail::Fact> CommonDetail::CostumeFacts() const {
    const UserItemData& item = *shown.charItem;
    const ItemGameData& kind = *item.m_Data;
    std::vector<Fact> facts{
        {260091, kind.m_strTypeName},
        {260126, Constants::GetItemGenderText(kind.m_nItemGender), false},
        {262064, Possible(kind.m_bAvailableDyingCostume()), true, Fact::NewLine},
        {269766, YesNo(item.canTrade())},
        {260356, YesNo(kind.EnableStorage), false},
    };
    auto place = Fact::NewLine;
    if (kind.m_eItemBaseType == ItemBaseType::COSTUME_WEAPON) {
        facts.push_back({260134, Constants::GetItemTypeText(kind.CostumeWeaponItemType), true, place});
        place = Fact::Beside;
    }
    if (CustomConfig::ContentsActivationSetting()->OpenCostumeBook())
        facts.push_back({263954, Possible(kind.book_category > 0), false, place});
    return facts;
}

std::vector<CommonDetail::Fact> CommonDetail::FurnitureFacts() const {
    const FurniData& kind = *shown.furniture->furniData;
    return {
        {260124, cText::GetText(262187), false},
        {263346, FurnitureLayer(kind.furni_layer), false, Fact::NewLine},
        {260928, std::to_string(kind.furni_level), false, Fact::NewLine},
        {269766, YesNo(shown.furniture->IsTradable())},
    };
}

// Pets have lines of text with icons in them.

void CommonDetail::ShowPetInfo(bool on) {
    petInfoRoot->SetActive(on);
    m_spriteName_JobIcon->Object().SetActive(false);
}

void CommonDetail::SetInfoDataPet() {
    constexpr int elementText = 260132, raceText = 262551, gradeText = 261054, weaponText = 260134, tradeText = 269766;
    static constexpr const char* room = "[t]\u3000  \u3000[/t]"; // space for an icon
    const auto text = [](int id) { return cText::GetText(id); };
    const auto black = [](const std::string& name) { return ColorForm(name, HexColor::Black); };
    const PetGameData& pet = *shown.userPet->m_PetData();
    const std::string trade = YesNo(shown.userPet->canTrade());
    const std::string weapon = black(Constants::GetWeaponTypeName(pet.m_eWeaponType()));

    m_textPetInfoLine->SetText(Format("{0} {1} {2}\u3000 {3} {1} {4}", text(elementText), room,
                                      black(Constants::GetAttributeName(pet.m_eAttributeType())), text(raceText),
                                      black(Constants::GetMonsterTypeName(pet.m_eMonsterType()))),
                               true);
    m_textPetInfoAdditional->SetText(Format("{0}  {1}    {2}   {3}", text(gradeText),
                                            ColorForm(std::to_string(pet.m_nGrade), "E73FE73F"), text(tradeText),
                                            trade),
                                     true);
    GameObjectUtils::SetAttrubuteIcon(m_spriteInfo_Attribute, pet.m_eAttributeType(), 0);
    GameObjectUtils::SetMonsterTypeIcon(m_spriteInfo_Type, pet.m_eMonsterType());
    m_textPetInfoLine->SetSprite(0, m_spriteInfo_Attribute);
    m_textPetInfoLine->SetSprite(1, m_spriteInfo_Type);

    const bool hasTwo = pet.m_eWeaponType() != WeaponType::None && pet.m_eWeaponType_1() != WeaponType::None;
    m_spriteInfo_WeaponType_1->Object().SetActive(hasTwo);
    GameObjectUtils::SetPetWeaponTypeIcon(m_spriteInfo_WeaponType, pet.m_eWeaponType());
    if (hasTwo) {
        m_textPetInfoLineWeapon->SetText(Format("{0} {1} {2}\u3000 {1} {3}", text(weaponText), room, weapon,
                                                black(Constants::GetWeaponTypeName(pet.m_eWeaponType_1()))),
                                         true);
        GameObjectUtils::SetPetWeaponTypeIcon(m_spriteInfo_WeaponType_1, pet.m_eWeaponType_1());
        m_textPetInfoLineWeapon->SetSprite(1, m_spriteInfo_WeaponType_1);
    } else {
        m_textPetInfoLineWeapon->SetText(Format("{0} {1} {2}", text(weaponText), room, weapon), true);
    }
    m_textPetInfoLineWeapon->SetSprite(0, m_spriteInfo_WeaponType);
}
