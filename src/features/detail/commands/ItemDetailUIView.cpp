/*
 * Draws an item's details by running a list of commands, each of which takes elements from the
 * view's pools and fills them. Show resets the counters and positions, runs the commands in order,
 * then hides the pooled elements left over and fits the scrolling area to the space that remains.
 * Facts run from left to right in lines, texts go into the scrolling area, and icon pairs and
 * prices pile up from the bottom. The commands share the view's running positions, so their order
 * decides the layout.
 */
#include "features/detail/commands/ItemDetailUIView.h"

#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/detail/CommonDetail_InfoData.h"
#include "features/detail/TokenPrice.h"
#include "features/detail/commands/IconLabelPair.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "user/slots/CommonSlot.h"

COMPONENT(ItemDetailUIView);

static constexpr float LineDistance = 3;

void ItemDetailUIView::NameFields(Fields& f) {
    f("slotPos", slotPos);
    f("nameText", nameText);
    InPixels(f, "maskMargin", maskMargin);
    InPixels(f, "pairMargin", pairMargin);
    f("infoDataSlotPos", infoDataSlotPos);
    f("lowerCenterPos", lowerCenterPos);
    f("scrollDesc", scrollDesc);
    f("scrollLowerMask", scrollLowerMask);
    f("tabNameTexts", tabNameTexts);
    f("tab", tab);
    f("infoDataTemplate", infoDatas.original);
    f("spriteTemplate", sprites.original);
    f("textTemplate", texts.original);
    f("singleIconLabelTemplate", singlePairs.original);
    f("doubleIconLabelTemplate", doublePairs.original);
    f("tokenPriceTemplate", tokenPrices.original);
}

void ItemDetailUIView::Init() {
    slot = Instantiate(CommonSlotTemplate(), slotPos);
    slot->Object().SetLocalPosition({});
    // The area's position is its centre, so half its height leads to the upper edge. CleanUp keeps
    // this edge fixed while it moves the lower one.
    top = scrollDesc->Object().LocalPosition().y + scrollDesc->Size().y / 2;
}

void ItemDetailUIView::Show(const ItemDetailData& data) {
    ResetContext();
    const std::vector<std::string> tabs = data.GetTabNameList();
    // Toggle buttons without a name in the list are hidden, and come back when later data has more
    // tabs.
    for (size_t i = 0; i < tab->ToggleBtns().size(); i++) tab->ToggleBtns()[i]->Object().SetActive(i < tabs.size());
    // Each name goes into two neighbouring texts: texts 0 and 1 get name 0, texts 2 and 3 get name
    // 1. With two names the loop ends at i = 4.
    for (size_t i = 0; i < tabNameTexts.size() && i / 2 < tabs.size(); i++) tabNameTexts[i]->SetText(tabs[i / 2]);
    for (const auto& command : data.GetViewCommands(tab->SelectedIndex())) command->Excute(*this);
    CleanUp();
}

void ItemDetailUIView::ResetContext() {
    // Lines count from 0, so -1 matches none and the first fact always begins a new line.
    curInfoDataLine = -1;
    curInfoDataXPos = curPairYPos = 0;
    // The elements already made are handed out again from the first one; new ones are created only
    // when a pool runs out.
    infoDatas.used = texts.used = sprites.used = singlePairs.used = doublePairs.used = tokenPrices.used = 0;
    scrollDesc->InitializeNormalScrollArea();
    scrollDesc->SetContentLength(0);
    tab->SetSelectedIndex(0);
}

// The scrolling texts end where the stacked pairs begin.
void ItemDetailUIView::CleanUp() {
    // Has to wait until the commands have run, since only then does `used` tell which elements
    // still belong to earlier data.
    infoDatas.HideRest();
    texts.HideRest();
    sprites.HideRest();
    singlePairs.HideRest();
    doublePairs.HideRest();
    tokenPrices.HideRest();

    const Vector3 at = scrollLowerMask->LocalPosition();
    // With nothing stacked, curPairYPos is 0 and the mask sits just one margin up.
    scrollLowerMask->SetLocalPosition({at.x, curPairYPos + maskMargin, at.z});
    SceneObject& area = scrollDesc->Object();
    // The mask's position is converted into the coordinates of the area's parent, because `top` is
    // measured there.
    const Vector3 lowest = area.Parent()->Matrix().Inverse().Point(scrollLowerMask->Position());
    // With top 10, the mask at -5 and a margin of 1, the height is 14 and the centre below is 10 -
    // 7 = 3. The area then ends at -4, one margin above the mask.
    const float height = top - lowest.y - maskMargin;
    area.SetLocalPosition({area.LocalPosition().x, top - height / 2, area.LocalPosition().z});
    scrollDesc->SetSize({scrollDesc->Size().x, height});
}

Ref<CustomTextMesh> ItemDetailUIView::GetTextMesh() { return texts.Next(scrollDesc->contentContainer); }
// Sprites get the same parent as the texts, so they scroll along with them.
Ref<Kit2dSprite> ItemDetailUIView::GetSprite() { return sprites.Next(scrollDesc->contentContainer); }
Ref<CommonDetail_InfoData> ItemDetailUIView::GetInfoDataShower() { return infoDatas.Next(infoDataSlotPos); }
Ref<IconLabelPair> ItemDetailUIView::GetSinglePair() { return singlePairs.Next(lowerCenterPos); }
Ref<IconLabelPair> ItemDetailUIView::GetDoublePair() { return doublePairs.Next(lowerCenterPos); }
Ref<TokenPrice> ItemDetailUIView::GetTokenPrice() { return tokenPrices.Next(lowerCenterPos); }

// Two elements of height 3 with a margin of 1 go to y 1 and y 5, and leave curPairYPos at 4 and
// then 8. An element is positioned by its lower edge.
void ItemDetailUIView::Stack(const Component& element, float height) {
    const Vector3 at = element.Object().LocalPosition();
    element.Object().SetLocalPosition({at.x, curPairYPos + pairMargin, at.z});
    curPairYPos += pairMargin + height;
}

// Commands.

void ShowName::Excute(ItemDetailUIView& uiView) const { uiView.nameText->SetText(name); }
void ShowSlot::Excute(ItemDetailUIView& uiView) const { uiView.slot->Init(slotViewData); }

void ShowSimpleDesc_KeyValue::Excute(ItemDetailUIView& uiView) const {
    const auto cell = uiView.GetInfoDataShower();
    if (std::exchange(uiView.curInfoDataLine, line) != line) uiView.curInfoDataXPos = 0;
    cell->Show(key, value, false);
    cell->Object().SetLocalPosition({uiView.curInfoDataXPos, -LineDistance * line, 0});
    // The width is valid only after Show has set the texts.
    uiView.curInfoDataXPos += cell->GetWidth();
}

ShowDesc& ShowDesc::Size(int size) {
    // A size of 0 or less leaves the text as it is. Each call wraps the text built so far, so a
    // later Color goes around the size markup.
    if (size > 0) text = GameObjectUtils::SizeForm(text, size);
    return *this;
}
ShowDesc& ShowDesc::Color(const std::optional<HexColor>& color) {
    if (color) text = GameObjectUtils::ColorForm(text, *color);
    return *this;
}
ShowDesc& ShowDesc::AddSprite(int index, std::string spriteName) {
    sprites.emplace_back(index, std::move(spriteName));
    return *this;
}

void ShowDesc::Excute(ItemDetailUIView& uiView) const {
    const auto mesh = uiView.GetTextMesh();
    mesh->SetText(text);
    // The mesh is rebuilt at once, so that the height read below belongs to the new text and not
    // to the one this pooled mesh showed before.
    mesh->ForceRebuild();
    uiView.scrollDesc->AddScrollItem(&mesh->Object(), Axes::YAxis, mesh->GetColliderHeight(), space);
    for (const auto& [index, spriteName] : sprites) {
        const auto sprite = uiView.GetSprite();
        sprite->SetSprite(spriteName);
        mesh->SetSprite(index, sprite);
    }
}

void ShowIconLabelPair::Excute(ItemDetailUIView& uiView) const {
    // Only the double template is sure to have a second icon and label, so the choice here must
    // match the test below.
    const auto element = second ? uiView.GetDoublePair() : uiView.GetSinglePair();
    element->icon1->SetSprite(first.icon);
    element->label1->SetText(first.label);
    if (second) {
        element->icon2->SetSprite(second->icon);
        element->label2->SetText(second->label);
    }
    uiView.Stack(*element, element->Height());
}

void ShowTokenNumber::Excute(ItemDetailUIView& uiView) const {
    const auto element = uiView.GetTokenPrice();
    // Show comes before Stack, which moves only the finished row as a whole.
    element->Show(name, payType, price);
    uiView.Stack(*element, element->Height());
}
