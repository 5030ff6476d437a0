/*
 * Declares a board cell that holds an item slot and an optional effect for one day, and releases
 * both when it is refilled or destroyed.
 */
#pragma once
#include "engine/Component.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dUIItem;
class SceneObject;
struct LoginBonusData;

/// A day on the attendance board.
class RewardSlot : public Component {
public:
    // With today at 5, days 1 to 5 count as received.
    void Init(const LoginBonusData& day, int today);

    void OnWake() override;
    void OnDestroy() override { Clear(); }
    void NameFields(Fields& f) override;

private:
    void OnClickBox();
    void Clear();
    Ref<CustomTextMesh> dayFont, itemCountFont, itemName;
    Ref<SceneObject> alreadyGO, entitySlot, effectPos;
    Ref<Kit2dUIItem> boxItem;
    Ref<CommonSlot> commonSlot;
    Ref<SceneObject> specialEffect;
    // Points to the row given to Init, which must stay alive while the box can be clicked.
    const LoginBonusData* data = nullptr;
};
