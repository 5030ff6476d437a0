/*
 * Compares the weapon a pet wears with a candidate and passes on the player's answer. SetScreen
 * takes the items and callbacks out of the request and lets Show fill the old and the new side.
 * Only the new side has arrows, and only for values that can be compared with the old ones. Each
 * button handler closes the popup and then runs its own callback.
 */
#include "features/items/improve/OptionChangeShowingUI.h"

#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/items/OptionDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"

COMPONENT(OptionChangeShowingUI);

static constexpr int ChangedAttackText = 262923; // the next constant is space for an arrow in the text
static constexpr char RoomForArrow[] = " [t]\u3000[/t]";

static std::string AttackLine(int textId, int value) { return FilledText(textId, {{"{value}", value}}); }

static std::string OptionLine(int id, int roll) {
    return OptionDataManager::Instance()->GetOptionData(id)->GetOptionString(roll, false);
}

static void ShowArrow(const Ref<Kit2dSprite>& arrow, CustomTextMesh& text, bool up) {
    GameObjectUtils::SetArrowIcon(arrow, up);
    text.ForceRebuild(); // determines where the arrow goes
    text.SetSprite(0, arrow);
}

void OptionChangeShowingUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("before", before);
    f("attackText1", attackText1);
    f("optionText1", optionText1);
    f("attackText2", attackText2);
    f("optionText2", optionText2);
    f("attackTextIcon2", attackTextIcon2);
    f("optionTextIcon2", optionTextIcon2);
    f.Action("OK", &OptionChangeShowingUI::OkEventHandler);
    f.Action("Cancel", &OptionChangeShowingUI::CloseEventHandler);
}

void OptionChangeShowingUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<Game_Popup_ItemOptionChange>(data);
    closeEventHandler = request.onClose;
    okEventHandler = request.onOk;
    targetItem = request.itemData2;
    Show(*request.petData, *targetItem);
}

void OptionChangeShowingUI::Show(const UserPetData& pet, const UserItemData& after) {
    const bool armed = pet.m_nItemId != 0;
    before->SetActive(armed); // if the panel `before` is hidden, the other one is centred
    if (armed) attackText1->SetText(AttackLine(ValueTexts::Attack, pet.m_nItemAttackValue));
    // Without a weapon, the pet's option fields are ignored.
    const bool hadOption = armed && pet.m_nItemOptionIndex > 0;
    optionText1->Object().SetActive(hadOption);
    if (hadOption) optionText1->SetText(OptionLine(pet.m_nItemOptionIndex, pet.m_nItemOptionValue));

    const int attack = after.m_nAverageDamageOrDefence();
    // With an attack of 120 before and 150 now, ChangedAttackText is used and the arrow points up;
    // an equal attack gets the plain text. A pet without a weapon has nothing to compare, so no
    // arrow appears.
    const bool attackChanged = armed && attack != pet.m_nItemAttackValue;
    attackText2->SetText(AttackLine(attackChanged ? ChangedAttackText : ValueTexts::Attack, attack));
    attackTextIcon2->Object().SetActive(attackChanged);
    if (attackChanged) ShowArrow(attackTextIcon2, *attackText2, attack > pet.m_nItemAttackValue);

    const BasicOptionData& option = after.m_BasicOptionDataList[0];
    const bool hasOption = after.m_nValidOptionCount > 0;
    // Values are comparable only within the same option. Option 7 going from 3 to 5 gets an up
    // arrow, but option 7 replaced by option 8 gets none, whatever the values.
    const bool optionChanged = hasOption && hadOption && option.m_nOptionIndex == pet.m_nItemOptionIndex &&
                               option.m_nValue != pet.m_nItemOptionValue;
    optionText2->Object().SetActive(hasOption);
    optionTextIcon2->Object().SetActive(optionChanged);
    if (!hasOption) return;
    optionText2->SetText(OptionLine(option.m_nOptionIndex, option.m_nValue) + (optionChanged ? RoomForArrow : ""));
    if (optionChanged) ShowArrow(optionTextIcon2, *optionText2, option.m_nValue > pet.m_nItemOptionValue);
}

void OptionChangeShowingUI::OkEventHandler() {
    // The callback and the item are copied before Close, so that the call doesn't depend on
    // members that closing may clear or destroy.
    const auto ok = okEventHandler;
    const auto item = targetItem;
    Close();
    if (ok) ok(item);
}

void OptionChangeShowingUI::CloseEventHandler() {
    // Runs for Cancel only: OkEventHandler calls Close directly, so a confirmation doesn't trigger
    // this callback.
    const auto closed = closeEventHandler;
    Close();
    if (closed) closed();
}
