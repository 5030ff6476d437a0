#pragma once
#include "engine/Component.h"

#include <functional>

class CustomTextMesh;
class GiftSlots;
class SceneObject;
struct BinggoPanData;
struct ItemGameData;

/// Asks the player how to fill a cell of the bingo board.
class BingoRegisterYesNoPopup : public Component {
public:
    void Show(const BinggoPanData& cell, std::function<void()> onNormalRegist, std::function<void()> onForceRegist);
    void Close();
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void AskNormal() { Ask(false); }
    void AskForced() { Ask(true); }
    void Ask(bool forced);
    void ShowPlaces();

    const ItemGameData* m_itemData = nullptr;
    std::function<void()> onNormalRegist, onForceRegist;
    Ref<SceneObject> diaBtn, rootingPlaceBtn;
    Ref<GiftSlots> itemSlot;
    Ref<CustomTextMesh> nameTMesh, descTMesh, setPrice, diaPrice;
};
