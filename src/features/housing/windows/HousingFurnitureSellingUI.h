/*
 * Both ways of selling go through SellFurnitures and differ just in the list they pass. The marks
 * and the shown piece are separate state, so a piece can be marked without its details being open.
 */
#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"
#include "user/slots/CommonSlot.h"

class CommonButton;
class FurnitureInvenData;
class SlotListUI;

/// Lets the owner sell furniture that isn't placed: either the one whose details are shown, or all marked pieces.
class HousingFurnitureSellingUI : public OrvaneUIWindow {
public:
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    using Piece = std::shared_ptr<FurnitureInvenData>;

    void ShowList();
    void OnSlotSelected(const CommonSlot::Showable& slot);
    void ShowSelection();
    void ShowDescription(Piece piece); // null hides it
    void DeselectAll();
    void HideDescription() { ShowDescription(nullptr); }
    void SellShown() { SellFurnitures({nowShowingData}); }
    void SellWhole() { SellFurnitures(selectedFurnitures); }
    void SellFurnitures(const std::vector<Piece>& pieces);

    Ref<SlotListUI> listShower;
    Ref<CustomTextMesh> totalPrice;
    Ref<CommonButton> sellWholeButton;
    Ref<SceneObject> descRoot, slotPos;
    Ref<CustomTextMesh> itemName, furnitureType, decoPoint, desc, price;
    Ref<CommonSlot> commonSlot;

    // Shares ownership of the pieces, which are compared by pointer and not by serial.
    std::vector<Piece> selectedFurnitures;
    // Null while no details are shown.
    Piece nowShowingData;
    // 0 shows all layers.
    int tab = 0;
    RequestGuard guard;
};
