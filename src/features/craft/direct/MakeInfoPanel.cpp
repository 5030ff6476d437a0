/*
 * Fills the panel for one recipe and decides whether it can be crafted. SetData() stores the
 * recipe and the count, writes the texts, hands the materials to their list and finally calls
 * UpdateCraftButton(), which blocks the button unless CanCraft() returns Success. The same check
 * runs again when the player picks a material or when gold, level or mileage changes. A tap on the
 * button only fires OnCraft; its listeners do the crafting. CanCraft() reads the recipe through
 * curMakeInfo, so SetData() has to come first.
 */
#include "features/craft/direct/MakeInfoPanel.h"

#include "features/items/improve/materials/MaterialSlots.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_ItemBook_Detail.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/CommonUtilRewards.h"

COMPONENT(MakeInfoPanel);

namespace {

// Null for a product that is neither an item nor a costume; the callers then leave out the item
// texts and the item window.
const ItemGameData* ItemOf(const MakeData& recipe) {
    const E_GIFT_TYPE kind = MakeService::ProductOf(recipe).Kind();
    const bool isItem = kind == E_GIFT_TYPE::ITEM || kind == E_GIFT_TYPE::COSTUME;
    return isItem ? ItemDataManager::Instance()->GetItemData(recipe.object_id) : nullptr;
}

} // namespace

void MakeInfoPanel::NameFields(Fields& f) {
    f("slotRoot", slotRoot);
    f("questNoticeMark", questNoticeMark);
    f("needs", needs);
    f("nameText", nameText);
    f("typeText", typeText);
    f("equipLevelLimitText", equipLevelLimitText);
    f("abilityText", abilityText);
    f("craftLevelLimitText", craftLevelLimitText);
    f("craftPriceText", craftPriceText);
    f("materials", materials);
    f("craftButton", craftButton);
}

void MakeInfoPanel::OnWake() {
    slot = Instantiate(CommonSlotTemplate(), slotRoot);
    slot->Object().SetLocalPosition({});
    craftButton->Init(this, [this] { OnCraft(); });
    materials->OnPick.Add(this, [this] { UpdateCraftButton(); });
    Follow(
        this, [] { return std::tuple(OwnData().Gold(), OwnData().Level(), AccountDataManager::Instance()->Mileage()); },
        &MakeInfoPanel::UpdateCraftButton);
}

void MakeInfoPanel::SetData(const MakeInfo& info, int newCount) {
    curMakeInfo = info;
    count = newCount;
    const MakeData& recipe = *info.Data;
    const ItemGameData* item = ItemOf(recipe);
    // The callback keeps its own copy of the pointer; with a null item, a tap on the slot does
    // nothing.
    slot->Init(std::optional(MakeService::ProductOf(recipe)), [item](Ref<CommonSlot>) {
        if (item) OrvaneUIManager::OpenUIControl(std::make_shared<Window_ItemBook_Detail>(item, false));
    });
    nameText->SetText(CommonUtil::GetGiftDataToNameAndCount(MakeService::ProductOf(recipe)));
    // Widened before the multiplication: 50,000,000 gold for 100 pieces makes 5,000,000,000, which
    // doesn't fit in 32 bits.
    craftPriceText->SetText(FormatNumber(int64_t{recipe.consume_gold} * count, "n0"));
    craftLevelLimitText->SetText(
        recipe.level_limit ? FilledText(ValueTexts::FromLevel, {{ReplacingValueType::LEVEL, recipe.level_limit}}) : "");
    // DescribeItem() fills only the texts that suit the item, so those of the previous recipe must
    // be emptied first.
    for (const auto& text : {typeText, equipLevelLimitText, abilityText}) text->SetText("");
    if (item) DescribeItem(*item);
    needs->SetActive(recipe.level_limit || (item && (item->IsEquipment() || item->IsWeapon())));
    // Must come before UpdateCraftButton(): for recipes with material groups, CanCraft() asks this
    // list for its result.
    materials->Show(recipe.materialInfos, nullptr, count);
    UpdateCraftButton();
}

// Each step narrows the kind of item: all get a type name, costumes and gear a level ("-" for
// level 0), and only equipment and weapons an ability value.
void MakeInfoPanel::DescribeItem(const ItemGameData& item) {
    constexpr int wornFromLevelText = 936301;
    typeText->SetText(item.m_strTypeName);
    if (item.IsEquipment() || item.IsWeapon() || item.IsCostume())
        equipLevelLimitText->SetText(
            Format(cText::GetText(wornFromLevelText), item.m_nLevel ? std::to_string(item.m_nLevel) : "-"));
    if (!item.IsEquipment() && !item.IsWeapon()) return;
    const auto wornItem = OwnData().CharItemInfo.GetUserItem(item.m_eItemPos);
    const int value = static_cast<int>(UserItemData::GetAverValue(&item, 0, 0));
    const int worn = wornItem ? static_cast<int>(wornItem->m_nAverageDamageOrDefence()) : 0, change = value - worn;
    std::string text = Format("{0} {1:n0}", cText::GetText(item.IsWeapon() ? 260060 : 260061), value);
    // The change is added only when it compares with something: 120 against a worn 100 adds a
    // change of 20, while an empty position or an equal value adds nothing.
    if (worn != 0 && change != 0) text += " " + MakeService::ChangeText(change, " ");
    abilityText->SetText(text);
}

void MakeInfoPanel::UpdateCraftButton() { craftButton->SetBlockDisplay(CanCraft(count) != CanCraftResult::Success); }

CustomUtils::GatheredMats MakeInfoPanel::Materials() const { return materials->Gather(); }

// Returns the first reason that applies, so the order of the checks decides which one the caller
// gets when several do.
CanCraftResult MakeInfoPanel::CanCraft(int wanted) const {
    using enum CanCraftResult;
    const MakeData& recipe = *curMakeInfo.Data;
    if (OwnData().Level() < recipe.level_limit) return LevelLimit;
    if (recipe.eTimeType() == eMakeTimeType::EVT_DATE && !recipe.RemainPeriod()) return DateOver;
    // Counts only the pieces already made, not `wanted`: with a limit of 5, a hero who has made 4
    // passes and one who has made 5 doesn't. A limit of 0 means no limit.
    if (recipe.limit_count >= 1 && curMakeInfo.MakeCount >= recipe.limit_count) return CountLimit;
    // If any material is a group, the player's picks in the list decide; otherwise the recipe is
    // checked for `wanted` pieces.
    const bool hasMaterials = std::ranges::any_of(recipe.materialInfos, &MakeData::MaterialInfo::IsGroup)
                                  ? materials->Gather().result
                                  : CustomUtils::CheckCanCraftFinally(recipe, wanted);
    if (!hasMaterials) return NotEnoughMat;
    const bool canPay = OwnData().Gold() >= int64_t{recipe.consume_gold} * wanted &&
                        AccountDataManager::Instance()->Mileage() >= int64_t{recipe.consume_mileage} * wanted;
    // Also the answer when the gold suffices but the mileage doesn't.
    return canPay ? Success : NotEnoughElly;
}
