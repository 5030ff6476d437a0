#include "game/menu/BFMenuUIView.h"

#include "engine/Template.h"
#include "game/menu/BFMenuButton.h"
#include "game/menu/MenuEntries.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(BFMenuUIView);

static constexpr int DirectCraftFeature = 3156;
static constexpr float FixedLength = 10, ScreenMargin = 10;
static constexpr int UprightColumns = 5;
static constexpr float UprightLength = 13; // in portrait, the window is this much longer

static void Put(BFMenuButton& button, SceneObject& parent) {
    button.Object().SetParent(&parent, false);
    button.Object().Get<Cell>()->size.x = FixedLength;
    button.Object().SetActive(true);
}

void BFMenuUIView::Init(const BFMenuUIData& menu) {
    for (int entry = 1; !EnumName(MenuItemType{entry}).empty(); entry++) MakeEntry(MenuItemType{entry});
    Fill(*upperMenuLayout, menu.upperItems, menu);
    Fill(*lowerMenuLayout, menu.lowerItems, menu);
    fillsLines = menu.useFlexibleInterval;
    const auto spread = [this](auto&&...) {
        for (const auto& line : {upperMenuLayout, lowerMenuLayout}) Spread(*line);
    };
    spread();
    Kit2dCamera::OfUI()->OnScreenExtentsChange.Add(this, spread);
    containerItemLayout->space = menu.containerInterval;
    containerOffset = menu.containerOffset;
}

void BFMenuUIView::MakeEntry(MenuItemType type) {
    if (type == MenuItemType::DirectCraft && !CustomConfig::FeatureOptions()->ContainFeature(DirectCraftFeature))
        return;
    const MenuEntry& entry = MenuEntry::Of(type);
    const auto own = spare->Find(EnumName(type));
    const auto button = typeToObjDic[type] = own ? own->Get<BFMenuButton>() : Instantiate(entryButton, spare);
    button->Object().name = EnumName(type);
    button->Dress(type == MenuItemType::AccountLinkAchievement ? "google업적" : entry.icon, entry.caption,
                  entry.badges);
    MenuEntry::KeepTinted(*button->sprite, type);
    if (entry.tag) button->MarkForTutorial(*entry.tag);
    button->uiItem->OnClick.Add(this, [this, type] { OnClickMenuItem(type); });
}

Ref<BFMenuButton> BFMenuUIView::MakeContainer(const BFMenuUIData::MenuItemContainer& info, int containerID) {
    Badges badges;
    for (const MenuItemType type : info.items)
        if (typeToObjDic.contains(type)) std::ranges::copy(MenuEntry::Of(type).badges, std::back_inserter(badges));
    const auto button = Instantiate(containerButton, spare);
    button->Dress(info.spriteName, info.labelTextID, std::move(badges));
    const int instanceID = static_cast<int>(containerInstanceList.size());
    button->uiItem->OnClick.Add(this, [=, this] { OnClickContainer(instanceID, containerID); });
    containerInstanceList.push_back({button, containerID});
    return button;
}

void BFMenuUIView::Fill(Grid& entries, const std::vector<BFMenuUIData::MenuItemInfo>& slots, const BFMenuUIData& menu) {
    for (const auto& slot : slots) {
        const MenuItemType type = slot.menuItemType;
        if (const auto* container = menu.ContainerOf(slot))
            Put(*MakeContainer(*container, slot.containerID), entries.Object());
        else if (typeToObjDic.contains(type) && MenuEntry::IsInThisEdition(type))
            Put(*typeToObjDic[type], entries.Object());
    }
}

void BFMenuUIView::Spread(Grid& entries) {
    const auto buttons = entries.Object().GetAllInChildren<BFMenuButton>(true);
    const bool upright = Kit2dCamera::OfUI()->ShowsPortrait();
    entries.columns = upright ? UprightColumns : std::max(1, static_cast<int>(buttons.size()));
    const float shared = Kit2dCamera::OfUI()->GameScreenExtents().width / static_cast<float>(entries.columns);
    const float length = upright ? UprightLength : fillsLines ? shared : FixedLength;
    for (const auto& each : buttons) each->Object().Get<Cell>()->size.x = length;
}

void BFMenuUIView::ShowContainer(int instanceID, const BFMenuUIData::MenuItemContainer& info) {
    SceneObject& panel = containerItemLayout->Object();
    for (const auto& shown : panel.GetAllInChildren<BFMenuButton>(true)) shown->Object().SetParent(spare, false);
    for (const MenuItemType type : info.items)
        if (typeToObjDic.contains(type) && MenuEntry::IsInThisEdition(type)) Put(*typeToObjDic[type], panel);
    panel.SetActive(true);
    opener = containerInstanceList.at(static_cast<size_t>(instanceID)).button;
    PlaceContainer();
}

/// Places the panel towards the middle of the screen, past all lines of its row, but not beyond the screen's sides.
void BFMenuUIView::PlaceContainer() {
    SceneObject& panel = containerItemLayout->Object();
    const SceneObject& button = opener->Object();
    const float screen = Kit2dCamera::OfUI()->MainUIExtents().width, length = containerItemLayout->Arrange().width;
    panel.SetLocalScale({1, 1, 1});
    // six entries don't fit on a portrait screen at full size
    const float shrink = std::min(1.f, screen / (length * panel.WorldScale().x));
    panel.SetLocalScale({shrink, shrink, 1});
    const float scale = panel.WorldScale().x, room = screen - length * scale;
    const float reach = std::max(0.f, room / 2 - ScreenMargin), middle = Object().Position().x;
    const float way = button.Parent() == &upperMenuLayout->Object() ? -1 : 1;
    float line = button.Position().y;
    for (const auto& each : button.Parent()->GetAllInChildren<BFMenuButton>())
        line = way < 0 ? std::min(line, each->Object().Position().y) : std::max(line, each->Object().Position().y);
    panel.SetPosition({std::clamp(button.Position().x, middle - reach, middle + reach),
                       line + way * containerOffset * scale, panel.Position().z});
}

// The window may be resized while the panel is open.
void BFMenuUIView::OnLateFrame() {
    if (containerItemLayout->Object().ActiveSelf() && opener) PlaceContainer();
}

void BFMenuUIView::HideContainer() { containerItemLayout->Object().SetActive(false); }

Ref<Kit2dUIItem> BFMenuUIView::ContainerButton(int containerID) const {
    const auto found = std::ranges::find(containerInstanceList, containerID, &Container::containerID);
    return found == containerInstanceList.end() ? nullptr : found->button->uiItem;
}

void BFMenuUIView::NameFields(Fields& f) {
    f("upperMenuLayout", upperMenuLayout);
    f("lowerMenuLayout", lowerMenuLayout);
    f("containerItemLayout", containerItemLayout);
    f("spare", spare);
    f("entryButton", entryButton);
    f("containerButton", containerButton);
}
