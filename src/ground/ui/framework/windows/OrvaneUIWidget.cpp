/*
 * Connects small widgets to their owner and to the line layout. Clicks go to the owner's handler
 * with the widget's ID and type, so one handler can tell many widgets apart. Setting a sprite or
 * text also stores its measured width in the widget's bounds.
 */
#include "ground/ui/framework/windows/OrvaneUIWidget.h"

#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/layout/MyUILayout.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(ButtonWidget);
COMPONENT(TextWidget);

// Shared by both widget types, so their IDs don't collide within a run.
static PerRun<int> nextWidgetGUID;

void OrvaneUIWidget::Init(WidgetEventHandler widgetEventHandler) {
    EventHandler = std::move(widgetEventHandler);
    WidgetID = (*nextWidgetGUID)++;
    InitProcess();
}

Ref<MyUIBounds> OrvaneUIWidget::WidgetBounds() const { return Object().Get<MyUIBounds>(); }

void ButtonWidget::NameFields(Fields& f) {
    f("uiItem", uiItem);
    f("buttonSprite", buttonSprite);
}

void ButtonWidget::InitProcess() {
    // Removing first keeps a single subscription if Init is called again.
    uiItem->OnClick.Remove(this, &ButtonWidget::OnClick);
    uiItem->OnClick.Add(this, &ButtonWidget::OnClick);
}

void ButtonWidget::OnClick() {
    // Calls a copy, so the handler may replace EventHandler while it runs.
    if (const auto handler = EventHandler) handler(WidgetID, typeid(ButtonWidget), Event::ButtonClicked);
}

void ButtonWidget::SetSprite(const std::string& spriteName) {
    buttonSprite->SetSprite(spriteName);
    WidgetBounds()->alignDirLength = buttonSprite->GetBounds().Size().x;
}

void ButtonWidget::SetSpriteColor(Color color) { buttonSprite->SetColor(color); }

void TextWidget::NameFields(Fields& f) { f("textMesh", textMesh); }

void TextWidget::SetText(const std::string& text) {
    textMesh->SetText(text);
    // The width is measured next, so the mesh must already match the new text.
    textMesh->ForceRebuild();
    WidgetBounds()->alignDirLength = textMesh->GetTextMeshWidth();
}
