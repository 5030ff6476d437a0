#include "features/pet/window/Pet_Inventory_InfoUI.h"

#include "engine/Fields.h"
#include "features/pet/window/PetInfoSlot.h"
#include "features/pet/window/Pet_InventoryUI.h"
#include "features/pet/window/Pet_Inventory_ListUI.h"
#include "game/Window.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/util/CommonUtilLayout.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/character/OwnData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/UserPetData.h"
#include "user/records/DCharSimpleInfo.h"

#include <ranges>

COMPONENT(Pet_Inventory_InfoUI);

static constexpr int SameKindText = 261536, SameSkillText = 263670;

static auto& Characters() { return AccountDataManager::Instance()->OwnCharterList(); }
static const AccountPetInfo::Pets& Worn(int cid) {
    return AccountDataManager::Instance()->AccountPet().GetEquipPetListByCID(cid);
}

void Pet_Inventory_InfoUI::NameFields(Fields& f) {
    f("petInfoSlot", petInfoSlot);
    f("jobMark", jobMark);
    f("level", level);
    f("characterName", characterName);
    f("numberSlotHolder", numberSlotHolder);
    f("numberTemplateGO", numberTemplateGO);
    f("placeHint", placeHint);
    f.Action("Previous", &Pet_Inventory_InfoUI::Previous);
    f.Action("Next", &Pet_Inventory_InfoUI::Next);
    f.Action("OnClickSettings", &Pet_Inventory_InfoUI::OnClickSettings);
}

void Pet_Inventory_InfoUI::OnWake() {
    for (int i = 0; i < std::ssize(petInfoSlot); i++)
        petInfoSlot[i]->OnTouchSlot = [this, i](const Pet& worn) { TouchPetInfoSlot(i, worn); };
    Follow(this, [] { return OwnData().Level(); }, &Pet_Inventory_InfoUI::SetCharacterInfo);
}

void Pet_Inventory_InfoUI::Show(const Pet& toPlace) {
    Object().SetActive(true);
    if (currCharIndex < 0) {
        const auto own = std::ranges::find(Characters(), OwnData().CID, [](const auto& each) { return each->cid; });
        currCharIndex = own == Characters().end() ? 0 : static_cast<int>(own - Characters().begin());
    }
    equipPositionSelectPet = toPlace;
    placeHint->SetActive(toPlace != nullptr);
    SetCharacterInfo();
    SetPetInfo();
}

// Hero.

const DCharSimpleInfo* Pet_Inventory_InfoUI::Character() const {
    const bool isListed = currCharIndex >= 0 && currCharIndex < std::ssize(Characters());
    const DCharSimpleInfo* shown = isListed ? Characters()[currCharIndex].get() : nullptr;
    return shown && !IsOwnCharacter(shown->cid) ? shown : nullptr;
}

int Pet_Inventory_InfoUI::Cid() const { return Character() ? Character()->cid : OwnData().CID; }
JobBaseType Pet_Inventory_InfoUI::Job() const { return Character() ? Character()->m_eJobBaseType() : OwnData().Job(); }
bool Pet_Inventory_InfoUI::IsBeingDeleted() const {
    return Character() && Character()->m_eWaitingState() != E_DELETE_WAITING_STATE::NONE;
}

void Pet_Inventory_InfoUI::Step(int by) {
    const int count = std::max(1, static_cast<int>(Characters().size()));
    currCharIndex = (currCharIndex + by + count) % count;
    Show(nullptr);
}

void Pet_Inventory_InfoUI::SetCharacterInfo() {
    GameObjectUtils::SetJobIcon(jobMark, Job());
    level->SetText("LV." + std::to_string(Character() ? Character()->level : OwnData().Level()));
    characterName->SetText(CustomTextMesh::StripSymbols(Character() ? Character()->name : OwnData().Name()));
    CommonUtil::SetAlignCenterFromJobLvName(jobMark, level, characterName, 1);
    SetCharNumber();
}

void Pet_Inventory_InfoUI::SetCharNumber() {
    const int count = static_cast<int>(Characters().size());
    if (std::ssize(numberSlotList) != count) {
        for (const auto& mark : std::exchange(numberSlotList, {})) DestroyNow(mark);
        for (int i = 0; i < count; i++) {
            const float x = 4 * static_cast<float>(i) - 2 * static_cast<float>(count - 1);
            numberSlotList.push_back(CustomUtils::CreateChildObject(numberTemplateGO, numberSlotHolder, {x, 0, -0.1f}));
            numberSlotList.back()->SetActive(true);
        }
    }
    for (int i = 0; i < count; i++)
        numberSlotList[i]->Get<Kit2dSprite>()->SetSprite(i == currCharIndex ? "c_window_67" : "c_window_66");
}

// The hero's pets.

/// The text that explains why the hero can't equip this pet together with the others, apart from `leaving`; 0 if
/// possible.
static int Objection(const UserPetData& pet, int cid, const Pet_Inventory_InfoUI::Pet& leaving) {
    for (const Pet_Inventory_InfoUI::Pet& other : Worn(cid))
        if (other != leaving && other->m_PetData() && pet.m_PetData() &&
            other->m_PetData()->m_nGroupId == pet.m_PetData()->m_nGroupId)
            return SameKindText;
    for (const Pet_Inventory_InfoUI::Pet& other : Worn(cid))
        if (other != leaving && other->m_SkillData() && pet.m_SkillData() &&
            other->m_SkillData()->skill_series == pet.m_SkillData()->skill_series)
            return SameSkillText;
    return 0;
}

void Pet_Inventory_InfoUI::SetPetInfo() {
    const auto at = [&](int i) {
        const auto found = std::ranges::find(Worn(Cid()), i + 1, &UserPetData::m_nEquipIndex);
        return found == Worn(Cid()).end() ? nullptr : *found;
    };
    const auto suits = [&](int i) {
        return equipPositionSelectPet && !Objection(*equipPositionSelectPet, Cid(), at(i));
    };
    const auto places = std::views::iota(0, static_cast<int>(petInfoSlot.size()));
    // if there is no free slot, the pet must replace another
    const bool hasRoom = std::ranges::any_of(places, [&](int i) { return !at(i) && suits(i); });
    for (const int i : places) {
        petInfoSlot[i]->Show(at(i), i);
        petInfoSlot[i]->PointAt(suits(i) && (!at(i) || !hasRoom));
    }
    SetMark();
}

void Pet_Inventory_InfoUI::SetMark() {
    struct Marks {
        bool isSet = false, isCombo = false;
    };
    std::vector<Marks> marks(petInfoSlot.size() + 1); // index 0 is for pets without a slot
    const auto of = [&](const Pet& pet) -> Marks& {
        return marks[pet->m_nEquipIndex < marks.size() ? pet->m_nEquipIndex : 0];
    };
    for (const Pet& a : Worn(Cid()))
        for (const Pet& b : Worn(Cid())) {
            const PetGameData *first = a->m_PetData(), *second = b->m_PetData();
            if (a == b || !first || !second) continue;
            if (first->m_nSetTableId > 0 && first->m_nSetTableId == second->m_nSetTableId)
                of(a).isSet = of(b).isSet = true;
            if (first->m_nNextComboPetId > 0 && first->m_nNextComboPetId == second->m_nGroupId)
                of(a).isCombo = of(b).isCombo = true;
        }
    for (size_t i = 0; i < petInfoSlot.size(); i++) petInfoSlot[i]->SetMark(marks[i + 1].isSet, marks[i + 1].isCombo);
}

void Pet_Inventory_InfoUI::TouchPetInfoSlot(int index, const Pet& worn) {
    // the first tap has just placed a pet here, so the second would open its details
    if (DoubleTap::IsSecondHalf()) return;
    if (equipPositionSelectPet) return Place(index, worn);
    if (!worn || !worn->m_PetData()) return;
    inventoryUI->listUI->GoToTab(worn->m_PetData()->m_eAttributeType(),
                                 [this, worn] { inventoryUI->SelectItem(worn); });
}

void Pet_Inventory_InfoUI::Place(int index, const Pet& worn) {
    const Pet pet = equipPositionSelectPet;
    if (const int objection = Objection(*pet, Cid(), worn)) {
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_FAIL);
        // back to the pet's details, as another slot may be possible
        return OrvaneUIManager::YesPopup(objection, Bound(this, [this] { PressCloseButton(); }));
    }
    if (worn && !CommonUtil::AvailablePetChange(*worn)) return;
    inventoryUI->SendEquipPetReq(index + 1, pet, Cid(), worn);
}

void Pet_Inventory_InfoUI::PressCloseButton() {
    if (const Pet pet = std::exchange(equipPositionSelectPet, nullptr)) inventoryUI->TurnOnDetailView(true, pet);
}

void Pet_Inventory_InfoUI::OnClickSettings() {
    const bool withPotion = BasisType::POTION_USE_TYPE->GetInt() != 0;
    OrvaneUIManager::OpenUIControl(withPotion ? UIControlType::GAME_POPUP_AUTOSETTING_WITH_POTION
                                              : UIControlType::GAME_POPUP_AUTOSETTING);
}
