/*
 * Shows the weapon that a pet carries and leads the player through changing it. The path goes from
 * the weapon list to Compare, which checks the grade and opens a comparison, then to a question,
 * and after a yes to SendEquip. The server's answer updates the pet and the stats, and the page
 * redraws itself from the pet's data. The callbacks hold shared pointers to the weapon, so it
 * outlives the popups that passed it on.
 */
#include "engine/Fields.h"
#include "features/items/improve/OptionChangeShowingUI.h"
#include "features/pet/detail/PetDetailViews.h"
#include "features/pet/detail/PetItemListUI.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ImproveTexts.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(Pet_Detail_EquipWeapon);

static constexpr int GiveText = 262596, ChangeText = 262597, GradeTooLowText = 262598, ConfirmText = 262599,
                     StrongerText = 262671, WeakerText = 262672;

Pet_Detail_EquipWeapon::Pet_Detail_EquipWeapon() : guard(std::make_unique<RequestGuard>()) {}
Pet_Detail_EquipWeapon::~Pet_Detail_EquipWeapon() = default;

void Pet_Detail_EquipWeapon::NameFields(Fields& f) {
    f("itemSlot", itemSlot);
    f("changeButton", changeButton);
    f("labelText", labelText);
    f("itemDamageText", itemDamageText);
    f("itemOptionText", itemOptionText);
    f.Action("Change", &Pet_Detail_EquipWeapon::OpenItemListUI);
}

void Pet_Detail_EquipWeapon::Show(std::shared_ptr<UserPetData> pet, bool enableEquip) {
    userPetData = std::move(pet);
    Object().SetActive(true);
    changeButton->Object().SetActive(enableEquip);
    // Draws from userPetData, which therefore has to be set first. For a null pet it returns at
    // once and leaves the previous contents.
    InitEquipedWeapon();
}

void Pet_Detail_EquipWeapon::Release() {
    // The exchange empties the field before the slot is given back, so the page can't go on using
    // a slot that it no longer owns.
    std::vector<Ref<CommonSlot>> slots{std::exchange(charItemSlot, nullptr)};
    ReleaseSlots(slots);
}

void Pet_Detail_EquipWeapon::InitEquipedWeapon() {
    if (!userPetData) return;
    if (!charItemSlot) {
        charItemSlot = TakeCommonSlot();
        charItemSlot->SetParent(itemSlot);
        charItemSlot->Object().SetLocalPosition({0, 0, -1});
    }
    const ItemGameData* weapon = userPetData->m_EquipItem();
    const int optionId = userPetData->m_nItemOptionIndex;
    // An option id of 0 or less means that the weapon has no option, so the table isn't asked.
    const OptionGameData* option = optionId > 0 ? BuffDataManager::Instance()->GetOptionData(optionId) : nullptr;
    changeButton->SetText(weapon ? ChangeText : GiveText);
    labelText->Object().SetActive(weapon != nullptr);
    itemDamageText->Object().SetActive(weapon != nullptr);
    // Needs both a weapon and an option that the table knows.
    itemOptionText->Object().SetActive(weapon && option);
    // An empty slot takes the place of the weapon, and the texts hidden above need no values.
    if (!weapon) return charItemSlot->Init_TempSlot();
    charItemSlot->Init(weapon);
    itemDamageText->SetText(FilledText(ValueTexts::Attack, {{"{value}", userPetData->m_nItemAttackValue}}));
    if (option) itemOptionText->SetText(option->GetOptionString(userPetData->m_nItemOptionValue, false));
}

// Changing the weapon: the player chooses one from the list, sees a comparison, and confirms.

void Pet_Detail_EquipWeapon::OpenItemListUI() {
    petItemListUI = As<PetItemListUI>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_PETITEMLIST));
    // The result is empty if the list didn't open or is of another type; then there is nothing to
    // connect.
    if (petItemListUI) petItemListUI->onUserSelectItem = Bound(this, [this](const Weapon& weapon) { Compare(weapon); });
}

void Pet_Detail_EquipWeapon::Compare(const Weapon& weapon) {
    if (!userPetData) return;
    // A weapon may have at most the pet's grade: a pet of grade 3 can take grades 1 to 3, while
    // grade 4 ends with a message.
    if (userPetData->m_PetData()->m_nGrade < weapon->m_Data->m_nItemGrade)
        return OrvaneUIManager::YesPopup(GradeTooLowText);
    // Runs when the player accepts the comparison, and asks once more before anything is sent. The
    // weapon is captured by value, because the answer comes after this function has returned.
    const auto confirm = Bound(this, [this](Weapon chosen) {
        OrvaneUIManager::YesNoPopup(cText::GetText(ConfirmText), Bound(this, [this, chosen] { SendEquip(chosen); }));
    });
    OrvaneUIManager::OpenUIControl(
        UIControlType::GAME_POPUP_SHOWOPTIONCHANGE,
        std::make_shared<Game_Popup_ItemOptionChange>(userPetData, weapon, confirm, std::function<void()>()));
}

/// The differences between the pet's new weapon and its previous one.
static std::string Summary(const UserPetData& pet, const UserItemData& weapon, int chosenOption) {
    const ItemGameData* before = pet.m_EquipItem();
    // Compares the average values from the item table. A new weapon with 120 against 150 gives
    // -30, shown as weaker by 30. Without a previous weapon the whole value counts as gain, and
    // equal values add no line.
    const int gain = weapon.m_Data->m_nAverValue - (before ? before->m_nAverValue : 0);
    std::string text = FilledText(ImproveTexts::CarriesNow, {{"{item_name}", weapon.m_Data->m_strName}});
    const auto& options = weapon.m_BasicOptionDataList;
    // chosenOption counts from 1, so 2 reads options[1]. With 0, a number beyond the list or an
    // invalid option, the line is left out.
    if (chosenOption > 0 && chosenOption <= std::ssize(options) && options[chosenOption - 1].IsValidOption())
        text += "\n" + FilledText(ValueTexts::Option, {{"{option_name}", options[chosenOption - 1].m_strOption()}});
    if (gain != 0)
        text +=
            "\n" + FilledText(gain > 0 ? StrongerText : WeakerText, {{"{value}", Format("{0:n0}", std::abs(gain))}});
    return text;
}

void Pet_Detail_EquipWeapon::SendEquip(const Weapon& weapon) {
    if (!userPetData) return;
    if (petItemListUI) petItemListUI->Close();
    // Captures the pet and the weapon instead of the page, so the answer is applied to the pet it
    // was requested for, even if the page shows another one by then.
    const auto equipped = [pet = userPetData, weapon](const Record& record) {
        int16_t item = 0, option = 0, attack = 0;
        uint8_t roll = 0, chosenOption = 0;
        RecordReader("a pet's weapon", *record)("1", item)("2", option)("3", roll)("4", attack)("5", chosenOption);
        // The summary has to come before EquipPetWeapon, because it reads the pet's previous
        // weapon for the comparison.
        OrvaneUIManager::YesPopup(Summary(*pet, *weapon, chosenOption));
        AccountDataManager::Instance()->AccountPet().EquipPetWeapon(pet, weapon, item, option, roll, attack);
        // Follows the change of weapon, so that the stats are updated from the new one.
        CharacterManager::Instance()->UpdatePetStat();
    };
    guard->Ask(Protocol::REQUEST_PET_WEAPON_EQUIP, Keys({{"1", userPetData->m_nSeq}, {"2", weapon->m_nNo}}), equipped,
               [this](const RequestGuard::Answer& answer) {
                   // Redraws only after a successful answer and while the page is visible. A
                   // hidden page is drawn again by its next Show.
                   if (answer && Object().ActiveInScene()) InitEquipedWeapon();
               });
}
