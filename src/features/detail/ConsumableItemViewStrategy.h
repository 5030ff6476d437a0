/*
 * Separates what the main button says from the code that owns its widgets. SetDetailView hands the
 * widgets over and triggers Repaint, through which each subclass either hides the button or shows
 * it with its own caption.
 */
#pragma once
#include "engine/Ref.h"
#include "ground/data/texts/ButtonTexts.h"

#include <memory>

class CustomTextMesh;
class ItemConsumer;
class Kit2dUIItem;
class SceneObject;

/// How the main button of a consumable item looks.
class ConsumableItemViewStrategy {
public:
    // Virtual, so that a strategy can be deleted through a pointer to this base class.
    virtual ~ConsumableItemViewStrategy() = default;
    void Init(std::shared_ptr<ItemConsumer> consumer) { itemConsumer = std::move(consumer); }
    void SetDetailView(Ref<CustomTextMesh> textMain, Ref<Kit2dUIItem> btnMain, Ref<SceneObject> objectMask);
    void SetBlock(bool value); // shows the mask instead of the button

protected:
    // The subclasses override this privately, so it is reached through the base class.
    virtual void Repaint() = 0;
    void ShowButton(int textId);

    Ref<CustomTextMesh> textMain;
    Ref<Kit2dUIItem> btnMain;
    Ref<SceneObject> objectMask;
    std::shared_ptr<ItemConsumer> itemConsumer;
};

class ConsumableItemViewStrategyNone : public ConsumableItemViewStrategy {
    void Repaint() override;
};
class ConsumableItemViewStrategyOpen : public ConsumableItemViewStrategy {
    void Repaint() override { ShowButton(ButtonTexts::Open); }
};
class ConsumableItemViewStrategyUse : public ConsumableItemViewStrategy {
    void Repaint() override { ShowButton(ButtonTexts::Use); }
};
