/*
 * Keeps the widgets that the strategies share and lets a subclass paint them. SetDetailView must
 * come before SetBlock, which uses the stored widgets without a test for null.
 */
#include "features/detail/ConsumableItemViewStrategy.h"

#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

void ConsumableItemViewStrategy::SetDetailView(Ref<CustomTextMesh> text, Ref<Kit2dUIItem> button,
                                               Ref<SceneObject> mask) {
    textMain = text;
    btnMain = button;
    objectMask = mask;
    // Comes last, because the subclass's Repaint already uses the widgets stored above.
    Repaint();
}

void ConsumableItemViewStrategy::SetBlock(bool value) {
    btnMain->Object().SetActive(!value);
    objectMask->SetActive(value);
}

void ConsumableItemViewStrategy::ShowButton(int textId) {
    btnMain->Object().SetActive(true);
    textMain->SetText(cText::GetText(textId));
}

void ConsumableItemViewStrategyNone::Repaint() { btnMain->Object().SetActive(false); }
