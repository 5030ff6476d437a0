/*
 * Shows the items that can be used on the guild's crop in a list, with a popup beside it that uses
 * the selected one. The list opens the popup and passes it each selected item; the popup reports
 * tab changes through OnChange, and the list then shows the other kind. Confirm asks the player,
 * and UseFruits or UseAccerants checks the crop again before handing over to CropCommands. After a
 * success ShowTab clears the selection and has the list rebuilt. Closing either window closes the
 * other.
 */
#include "features/guild/crop/GuildCropFeedUI.h"

#include "features/guild/crop/CropCommands.h"
#include "game/Window.h"
#include "game/guild/GuildManager.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/QuantityPickers.h"
#include "user/items/UserItemData.h"

COMPONENT(GuildCropInventoryListUI);
COMPONENT(GuildCropFeedUI);

/// Indexed by tab.
static const struct {
    // SetItem and Confirm recognise fruit by comparing this pointer, so it must be the ItemType
    // entry itself.
    const ItemType* type;
    int name;
    const char* effectIcon;
} Kinds[] = {{ItemType::FRUIT_ITEM, 263534, "c_icon_72"}, {ItemType::ACCELERANT_ITEM, 263535, "c_icon_36"}};

// List.

void GuildCropInventoryListUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    BaseInventoryListUI::Init(data, bInitLocalPos); // first, so that the popup opens in front of this list
    feedUI = As<GuildCropFeedUI>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_GUILD_CROP_FEED));
    feedUI->OnChange = Bound(this, [this](int kind) { ChangeInventoryTab(kind); });
    feedUI->OnClose.Add(this, [this] {
        // Cleared before Close, which would otherwise try to close the popup that is already
        // closing.
        feedUI = nullptr;
        Close();
    });
    ChangeInventoryTab(0);
}

void GuildCropInventoryListUI::Close() {
    // Emptying feedUI and removing the handler first keeps the popup's OnClose from calling back
    // into this method.
    if (const auto feed = std::exchange(feedUI, nullptr)) {
        feed->OnClose.RemoveOwner(this);
        feed->CloseIfNotDestoried();
    }
    GuildManager::RequestCropInfo(); // updates the ranking of growers behind this window
    OrvaneUIControl::Close();
}

void GuildCropInventoryListUI::OnChangeView(int tabIndex) {
    selected = nullptr;
    // Stores a query instead of a list, so each call reads the bag as it is then. The old
    // selection belongs to the previous contents and is dropped.
    Items = [type = Kinds[tabIndex].type] { return OwnData().CharItemInfo.GetUserItemListByType(type); };
}

std::string GuildCropInventoryListUI::GetTabName(int index) { return cText::GetText(Kinds[index].name); }

Ref<CommonSlot> GuildCropInventoryListUI::GetSlot(const Item& item) {
    const auto slot = TakeCommonSlot();
    slot->Init(item, Bound(this, [this](Ref<CommonSlot> touched) { OnSelectItem(touched); }));
    // Compares pointers, so a slot built again for the selected item is highlighted again.
    slot->SetSelect(item == selected);
    return slot;
}

void GuildCropInventoryListUI::OnSelectItem(Ref<CommonSlot> slot) {
    selected = slot->m_Data_Item;
    for (const auto& each : itemSlots) each->SetSelect(each == slot);
    if (feedUI) feedUI->SetItem(selected);
}

// Popup next to the list.

void GuildCropFeedUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("tab", tab);
    f("slotPosition", slotPosition);
    f("chosen", chosen);
    f("hint", hint);
    f("itemName", itemName);
    f("effectDesc", effectDesc);
    f("inputCount", inputCount);
    f("totalEffectDesc", totalEffectDesc);
    f("gainPointDesc", gainPointDesc);
    f("effectIcon", effectIcon);
    f("totalEffectIcon", totalEffectIcon);
    f("countStauts", countStauts);
    f.Action("Confirm", &GuildCropFeedUI::Confirm);
}

// The slot must exist before an item is set, as SetItem fills it. The last call puts the popup
// into its empty state, with the hint showing.
void GuildCropFeedUI::OnWake() {
    slot = Instantiate(CommonSlotTemplate(), slotPosition);
    slot->Object().SetLocalPosition({});
    countStauts->OnValueChanged = [this](int value) { ShowTotals(value); };
    tab->OnChange.Add(this, [this](auto&&) { ShowTab(); });
    SetItem(nullptr);
}

// Runs on a tab change and after an item was used. The selection is cleared before OnChange,
// because the item may be of the other kind or used up.
void GuildCropFeedUI::ShowTab() {
    SetItem(nullptr);
    if (OnChange) OnChange(tab->SelectedIndex());
}

// The pointer leads into the manager's data, so callers fetch it anew each time instead of keeping
// it.
static const CropInfo* GrowingCrop() {
    const GuildCropInfoData* crop = Guilds()->CropInfo();
    return crop && crop->State() == CropState::Growing ? &*crop->Info : nullptr;
}

/// How many of a fruit the crop can still use. Returns at least one, even if Confirm will refuse it.
static int MostUseful(const ItemGameData& fruit) {
    const CropInfo* crop = GrowingCrop();
    // The largest possible experience reaches every level, so this yields the crop's last one.
    const GuildCropsExpData* last =
        crop ? Guilds()->CropLevelOf(crop->CropID, std::numeric_limits<int>::max()) : nullptr;
    const int exp = std::max(fruit.m_nMinValue, 1);
    // Rounds up, so that the last fruit may overshoot. With 1000 needed, 850 reached and 40 per
    // fruit, (150 + 39) / 40 = 4. The minimum of 1 for exp prevents a division by zero.
    return last ? std::max((last->NeedExp - crop->Exp + exp - 1) / exp, 1) : 1;
}

void GuildCropFeedUI::SetItem(const Item& item) {
    userItemData = item;
    chosen->SetActive(item != nullptr);
    hint->SetActive(item == nullptr);
    if (!item) return;
    const auto& kind = Kinds[tab->SelectedIndex()];
    slot->Init(item);
    itemName->SetText(item->m_Data->m_strName);
    effectIcon->SetSprite(kind.effectIcon);
    totalEffectIcon->SetSprite(kind.effectIcon);
    effectDesc->SetText(Format("{0}", item->m_Data->m_nMinValue));
    const bool isFruit = kind.type == ItemType::FRUIT_ITEM;
    countStauts->Object().SetActive(isFruit);
    // For fruit, the pieces held and the number still useful both set a limit: 10 held and 4
    // useful give 4. Accelerants are used singly.
    countStauts->Set(isFruit ? std::min<int>(item->Pieces(), MostUseful(*item->m_Data)) : 1, 1, 1);
    // Resets count and the totals directly, without relying on the picker to report a change.
    ShowTotals(1);
}

// The count stored here is the one that Confirm shows and UseFruits sends. m_nMinValue is the
// effect per piece and m_nMaxValue the points gained.
void GuildCropFeedUI::ShowTotals(int value) {
    if (!userItemData) return;
    count = value;
    inputCount->SetText(Format("{0}", count));
    totalEffectDesc->SetText(Format("{0:n0}", userItemData->m_Data->m_nMinValue * count));
    gainPointDesc->SetText(Format("{0:n0}", userItemData->m_Data->m_nMaxValue * count));
}

void GuildCropFeedUI::Confirm() {
    static constexpr int feedText = 263358, speedText = 263359, feedYes = 263360, speedYes = 263361, hour = 60;
    if (!userItemData) return;
    const ItemGameData& item = *userItemData->m_Data;
    const bool isFruit = Kinds[tab->SelectedIndex()].type == ItemType::FRUIT_ITEM;
    // Both questions share one set of values: m_nMinValue is experience for fruit but minutes for
    // accelerants. There is no place for days here, so 1570 minutes give 26 hours and 10 minutes.
    const std::string question =
        FilledText(isFruit ? feedText : speedText,
                   {{ReplacingValueType::ITEM_NAME, item.m_strName},
                    {ReplacingValueType::ITEM_COUNT, count},
                    {ReplacingValueType::EXP, item.m_nMinValue * count},
                    {ReplacingValueType::TIME, TimeWords::Lasting(TimeSpan(0, item.m_nMinValue, 0))},
                    {ReplacingValueType::HOUR, item.m_nMinValue / hour},
                    {ReplacingValueType::MINUTE, item.m_nMinValue % hour}});
    // The kind is fixed when the question is asked, so the answer runs the matching action.
    OrvaneUIManager::YesNoPopup(question, Bound(this, [this, isFruit] { isFruit ? UseFruits() : UseAccerants(); }), {},
                                cText::GetText(isFruit ? feedYes : speedYes), cText::GetText(ButtonTexts::Close));
}

void GuildCropFeedUI::UseFruits() {
    static constexpr int notNowText = 263372, fullText = 263530, secondsToGetThere = 2;
    const CropInfo* crop = GrowingCrop();
    if (!userItemData) return;
    // The crop may have changed while the question was open. The margin leaves time for the
    // request to arrive: with 2 seconds left it is refused, with 3 it goes on.
    if (!crop || crop->RemainSeconds <= secondsToGetThere) return OrvaneUIManager::YesPopup(notNowText);
    const GuildCropsExpData* level = Guilds()->CropLevelOf(crop->CropID, crop->Exp);
    // A crop without a next level can't use more experience.
    if (!level || !Guilds()->NextCropLevel(*level)) return OrvaneUIManager::YesPopup(fullText);
    CropCommands::Feed(userItemData, count, Bound(this, [this] { ShowTab(); }));
}

void GuildCropFeedUI::UseAccerants() {
    static constexpr int tooMuchText = 263362, secondsToGetThere = 5;
    const CropInfo* crop = GrowingCrop();
    const GuildCropsData* row = crop ? Guilds()->GetCropData(crop->CropID) : nullptr;
    if (!userItemData) return;
    // Converts minutes to seconds in 64 bits, so that a large value can't overflow an int.
    const int64_t saved = userItemData->m_Data->m_nMinValue * int64_t{60};
    // The time left afterwards must not fall below the crop's minimum plus the margin. With a
    // minimum of 10 minutes and an accelerant of 30, 2405 seconds pass (2405 - 1800 = 605) and
    // 2404 are refused. The same message appears if no crop is growing.
    if (!row || crop->RemainSeconds - saved < row->MinCompleteTime * int64_t{60} + secondsToGetThere)
        return OrvaneUIManager::YesPopup(tooMuchText);
    CropCommands::SpeedUp(userItemData, Bound(this, [this] { ShowTab(); }));
}
