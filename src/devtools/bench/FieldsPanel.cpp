#include "devtools/bench/FieldsPanel.h"

#include "devtools/bench/Piece.h"
#include "engine/Fields.h"
#include "engine/Pixels.h"
#include "engine/Text.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CheckBox.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

COMPONENT(FieldsPanel);

namespace {

// Shows a line break as "|".
std::string TextOf(const void* field, const FieldType& type) {
    const Json value = SaveField(field, type);
    return value.IsText() ? Text::Replace(value.AsText(), "\n", "|") : value.Dump();
}

/// Sets the field, unless the text typed so far isn't a valid value yet.
void Take(void* field, const FieldType& type, const std::string& typed) try {
    if (type.kind == FieldKind::Text) return ReadField(field, type, Text::Replace(typed, "|", "\n"), "panel");
    const Json value = Json::Parse(typed), now = SaveField(field, type);
    if (value.IsNumber() == now.IsNumber() && value.Count() == now.Count()) ReadField(field, type, value, "panel");
} catch (const FormatError&) {
} // the text isn't a valid value yet, for example half a number

/// Switches to the next named value, and from the last one to the first.
void Step(void* field, const FieldType& type) {
    const auto isNamed = [&](int64_t value) { return !type.enumName(value).empty(); };
    const std::string now = SaveField(field, type).AsText();
    int64_t value = -1;
    while (type.enumName(value) != now) value++;
    if (!isNamed(++value))
        for (value = -1; !isNamed(value);) value++;
    ReadField(field, type, type.enumName(value), "panel");
}

} // namespace

struct PanelRows : Fields {
    FieldsPanel& panel;
    Ref<Component> component;
    PanelRows(FieldsPanel& panel, Ref<Component> component) : panel(panel), component(component) {}

    Ref<SceneObject> Row(const char* like, const char* name) {
        const auto row = MakePiece(like, {}, panel.list);
        row->name = name;
        row->GetInChildren<CustomTextMesh>()->SetText(name);
        panel.rows.push_back({component, row, [] {}});
        return row;
    }
    void KeepShown(std::function<void()> show) { panel.rows.back().refresh = std::move(show); }
    auto Changed() const {
        return [component = component] {
            if (auto* listener = dynamic_cast<PanelListener*>(component.Get())) listener->OnFieldsChanged();
        };
    }

    void Visit(const char* name, void* field, const FieldType& type) override {
        switch (type.kind) {
        case FieldKind::Bool: return AddSwitch(name, *static_cast<bool*>(field));
        case FieldKind::Record: return type.nameFields(field, *this);
        case FieldKind::Whole: return type.enumName ? AddSteps(name, field, type) : AddInput(name, field, type);
        case FieldKind::Real:
        case FieldKind::Text:
        case FieldKind::Numbers:
        case FieldKind::Color: return AddInput(name, field, type);
        default: return; // can only be set in the template
        }
    }
    void VisitAction(const char* name, Method method) override {
        Row("Workbench/Action", name)->Get<CommonButton>()->Init(component.Get(), [owner = component, method] {
            ((*owner).*method)();
        });
    }

    void AddSwitch(const char* name, bool& field) {
        const auto box = Row("Workbench/Switch", name)->Get<CheckBox>();
        box->Init(field);
        box->OnCheckChange.Add(component.Get(), [&field, changed = Changed()](bool on) {
            if (std::exchange(field, on) != on) changed();
        });
        KeepShown([box, &field] { if (box->IsChecked() != field) box->Check(field); });
    }
    void AddInput(const char* name, void* field, const FieldType& type) {
        const auto input = Row("Workbench/Field", name)->GetInChildren<CustomInputText>();
        input->OnTextChange.Add(component.Get(), [=, &type, changed = Changed()](const auto& typed) {
            Take(field, type, typed->Text());
            changed();
        });
        KeepShown([=, &type] {
            const std::string now = TextOf(field, type);
            if (!input->IsFocus() && input->Text() != now) input->SetText(now);
        });
    }
    void AddSteps(const char* name, void* field, const FieldType& type) {
        const auto button = Row("Workbench/Steps", name)->GetInChildren<CommonButton>();
        button->Init(component.Get(), [=, &type, changed = Changed()] {
            Step(field, type);
            changed();
        });
        KeepShown([=, &type] {
            if (const std::string now = TextOf(field, type); button->m_textName->Text() != now) button->SetText(now);
        });
    }
};

void FieldsPanel::Build() {
    const Rect screen = OrvaneUIManager::Instance()->uiCamera->ScreenExtents();
    panel = MakePiece("Workbench/Panel", {}, MakeScreenNode("FieldsPanel"));
    panel->SetLocalPosition({(inField ? 0.2f : -0.2f) * screen.width, 0.5f * screen.height});
    list = panel->GetInChildren<Kit2dUIScrollableArea>()->contentContainer;
    const auto fold = panel->Find("Title")->Get<CommonButton>();
    fold->SetText(title);
    fold->Init(this, [body = panel->Find("Body")] { body->SetActive(!body->ActiveSelf()); });
}

void FieldsPanel::FitToRows() {
    constexpr float width = 168, top = 30, room = 380;
    const auto body = panel->Find("Body");
    const auto area = body->Get<Kit2dUIScrollableArea>();
    const float height = std::min(area->ContentLength() * PixelsPerUnit + 4, room);
    const auto ground = body->Get<Kit2dSprite>();
    if (std::abs(ground->Dimensions().y - height) < 1) return;
    ground->SetDimensions({width, height});
    area->SetSize(Vector2{width, height - 4} / PixelsPerUnit);
    body->SetLocalPosition({0, -(top + height / 2) / PixelsPerUnit, 0});
}

void FieldsPanel::OnLateFrame() {
    for (const auto& component : std::exchange(waiting, {})) {
        if (!component) continue;
        if (!panel) Build();
        PanelRows visitor(*this, component);
        component->NameFields(visitor);
    }
    if (!panel) return;
    panel->SetActive(!rows.empty()); // hidden if there are no settings
    FitToRows();
    std::erase_if(rows, [](const Row& each) { return !each.component && (Destroy(each.object), true); });
    for (const Row& each : rows) {
        each.object->SetActive(!IsHidden(each.component));
        each.refresh();
    }
}

void FieldsPanel::SetHidden(const Ref<Component>& component, bool hide) {
    std::erase(hidden, component);
    if (hide) hidden.push_back(component);
}
