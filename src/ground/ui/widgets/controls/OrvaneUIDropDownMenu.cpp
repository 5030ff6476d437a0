#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"

#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/windows/BackKeyCloses.h"
#include "ground/ui/framework/windows/TouchBesideCloses.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(OrvaneUIDropDownItem);
COMPONENT(OrvaneUIDropDownMenu);

void OrvaneUIDropDownItem::NameFields(Fields& f) {
    f.Optional("uiItem", uiItem);
    f("selectGO", selectGO);
    f("tMesh", tMesh);
    f("selectColor", selectColor);
    f("nonSelectColor", nonSelectColor);
}

void OrvaneUIDropDownItem::OnStart() {
    if (!uiItem) uiItem = Object().Get<Kit2dUIItem>();
    uiItem->OnClick.Add(this, [this] {
        if (const auto tell = OnSelect) tell(this);
    });
}

void OrvaneUIDropDownItem::Init(int newIndex, bool selected, std::function<void(Ref<OrvaneUIDropDownItem>)> onSelect) {
    index = newIndex;
    OnSelect = std::move(onSelect);
    SetIsSelect(selected);
}

void OrvaneUIDropDownItem::SetIsSelect(bool selected) {
    isSelect = selected;
    SetDisplay();
}

void OrvaneUIDropDownItem::SetDisplay() {
    tMesh->SetColor(isSelect ? selectColor : nonSelectColor);
    selectGO->SetActive(isSelect);
}

void OrvaneUIDropDownMenu::NameFields(Fields& f) {
    f.Optional("dropDownButton", dropDownButton);
    f.Optional("dropDownArrow", dropDownArrow);
    f("currSelectTMesh", currSelectTMesh);
    f("dropDownItemArr", dropDownItemArr);
    f("dropDownObjects", dropDownObjects);
    f("startIndex", startIndex);
}

void OrvaneUIDropDownMenu::OnWake() {
    if (dropDownButton)
        dropDownButton->OnClick.Add(this, [this] {
            if (!DoubleTap::IsSecondHalf()) OnClickExpandButton();
        });
    const auto close = Bound(this, [this] { CollapsMenu(); });
    BackKeyCloses::AddTo(*dropDownObjects, close);
    TouchBesideCloses::AddTo(*dropDownObjects, &Object(), close);
    Initialize();
}

void OrvaneUIDropDownMenu::Initialize() {
    if (dropDownItemArr.empty()) dropDownItemArr = Object().GetAllInChildren<OrvaneUIDropDownItem>(true);
    selectIndex = startIndex;
    for (int i = 0; const auto& item : dropDownItemArr) {
        item->Init(i, i == selectIndex, Bound(this, [this](Ref<OrvaneUIDropDownItem> hit) { OnSelectItem(hit); }));
        i++;
    }
    ShowSelected();
}

void OrvaneUIDropDownMenu::ShowSelected() {
    if (const auto index = static_cast<size_t>(selectIndex); index < dropDownItemArr.size())
        currSelectTMesh->SetText(GetTextFromCustomTextMesh(*dropDownItemArr[index]->tMesh));
    CollapsMenu();
}

void OrvaneUIDropDownMenu::ShowList(bool on) {
    isExpand = on;
    dropDownObjects->SetActive(on);
    if (!dropDownArrow) return;
    const Vector3 scale = dropDownArrow->Scale();
    dropDownArrow->SetScale({scale.x, std::fabs(scale.y) * (on ? -1 : 1), scale.z});
}

void OrvaneUIDropDownMenu::ExpandMenu() {
    ShowList(true);
    for (const auto& item : dropDownItemArr) item->SetIsSelect(item->Index() == selectIndex);
}

void OrvaneUIDropDownMenu::SelectIndex(int index) {
    if (static_cast<size_t>(index) >= dropDownItemArr.size()) return;
    const Ref<OrvaneUIDropDownMenu> self = this;
    selectIndex = index;
    OnChangeSelectIndex(index);
    if (self) ShowSelected();
}

std::string OrvaneUIDropDownMenu::GetTextFromCustomTextMesh(CustomTextMesh& textMesh) {
    if (const auto layout = textMesh.Object().Get<CommonTextLayout>(); layout && layout->g_nLanguageID != 0)
        layout->SetText(layout->g_nLanguageID);
    return textMesh.Text();
}
