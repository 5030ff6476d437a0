#include "game/hud/placement/BFDynamicMenuListUI.h"

#include "engine/Fields.h"
#include "engine/PerRun.h"
#include "ground/ui/framework/layout/RectTransforms.h"

COMPONENT(BFDynamicMenuListUI);

static PerRun<Ref<BFDynamicMenuListUI>> ui;

void BFDynamicMenuListUI::OnWake() { *ui = this; }

void BFDynamicMenuListUI::Refresh() {
    if (*ui) (*ui)->RefreshUI();
}

void BFDynamicMenuListUI::RefreshUI() { layout->Refresh(); }

void BFDynamicMenuListUI::AddChild(Ref<SceneObject> child, float z) {
    child->SetParent(&layout->Object(), false);
    child->SetLocalPosition({0, 0, z});
}

void BFDynamicMenuListUI::NameFields(Fields& f) { f("layout", layout); }
