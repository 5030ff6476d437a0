#pragma once
#include "engine/Component.h"
#include "ground/data/tables/items/GiftData.h"

#include <functional>

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
class SceneObject;
struct BinggoPanData;

/// A cell of the bingo board: the item that it needs, and how many the player has.
class BingoSlot : public Component {
public:
    void Init(const BinggoPanData& cell, std::function<void()> onTouch);
    void Refresh();
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    const BinggoPanData* data = nullptr;
    Ref<CommonSlot> bingoSlot;
    Ref<Kit2dSprite> itemCountBox;
    Ref<CustomTextMesh> itemCount;
    Ref<SceneObject> CompleteBG;
};

/// The reward for a complete row or column.
class BingoLineRewardSlot : public Component {
public:
    enum State { Open, Available, Complete };
    void Init(const GiftData& gift, std::function<void()> onTouch);
    void Show(State state, float delay = 0); // delay: seconds before an available reward lights up
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    Routine LightUp(float delay);
    Ref<CommonSlot> slot;
    Ref<SceneObject> completeFG, availableFG, availableEffect;
    State state = Open;
};
