#pragma once
#include "features/items/improve/tabs/ImproveTab.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;

/// The bag's compose page: combines three costumes into one. Three equal ones become the next in their series,
/// different ones a random costume.
class Item_Compose_MainUI : public ImproveTab {
public:
    void OnWake() override;
    void NameFields(Fields& f) override;

protected:
    TabType Offered() const override { return TabType::COSTUME; }
    int EmptyListText() const override { return NoCostumesText; }
    bool Fits(const UserItemData& item) const override;
    void Choose(const Item& item) override { RegistMaterial(item); }
    Items Chosen() const override { return materialItemList; }
    void Reset() override;

private:
    void RegistMaterial(const Item& item);        // selecting the same item again deselects it
    void TakeOut(const Item& item);               // called when the player taps the item's slot
    bool CanCompleteWith(const Item& item) const; // if not, tells the player why
    void SetMaterialSlotInfo();
    void SetTargetSlotInfo();
    void RequestComposeItem();
    void Confirm();
    void AskForTradability();
    void SendItemComposeReq();
    void ShowResult(const Item& made);

    Items materialItemList; // in the order of selection, which is also sent
    int nCost = 0;

    Ref<SceneObject> composeGO, composeRandomGO;
    std::vector<Ref<SceneObject>> materialGOs;
    std::vector<Ref<Kit2dSprite>> materialLines;
    std::vector<Ref<CommonButton>> materialExtractBtns;
    Ref<Kit2dSprite> compseRandomSprite;
    Ref<CommonSlot> m_TargetSlot;
    std::vector<Ref<CommonSlot>> materialSlotArr;
    Ref<CustomTextMesh> composeCost, textComposeHelp;
    Ref<CommonButton> m_btnCompose;
};
