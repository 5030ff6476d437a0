#pragma once
#include "ground/data/tables/items/MakeData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonMarqueeText;
class CommonSlot;
class CustomTextMesh;
class IMarryRingService;
class Kit2dSlicedSprite;
class Kit2dUIItem;
class UserItemData;
struct ItemGameData;

/// A ring and its bonuses at a level.
class RingInfoShower : public Component {
public:
    void Show(const ItemGameData& ring, int level);
    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    Ref<SceneObject> slotContainer;
    Ref<CustomTextMesh> nameText;
    Ref<CommonMarqueeText> marqueeText;
    Ref<CommonSlot> slot;
};

/// How much of a material has been added.
class MaterialShower : public Component {
public:
    void SetData(const MakeData::MaterialInfo& material, int count);
    void Hide() { Object().SetActive(false); }
    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    Ref<SceneObject> slotContainer, completeMark;
    Ref<CustomTextMesh> countText;
    Ref<Kit2dSlicedSprite> countPanelImg;
    Ref<CommonSlot> slot;
};

/// Upgrades a ring at its top level to the next ring. The materials can be added little by little.
class RingUpgradeUI : public OrvaneUIPopup {
public:
    void OnWake() override;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void NameFields(Fields& f) override;

private:
    void SetRing();
    void ShowMaterials();
    void Pick(std::shared_ptr<UserItemData> item);
    void Register(const std::shared_ptr<UserItemData>& item, int count);
    void Upgrade();
    void OnCloseClicked();
    int CountOf(size_t material) const; // number added so far
    int LeftOf(int itemId) const;

    Ref<RingInfoShower> curRingShower, nextRingShower;
    std::vector<Ref<MaterialShower>> materialShowers;
    Ref<Kit2dUIItem> upgradeButton;
    Ref<OrvaneUIControl> listPopup, itemCountSelectionUI;
    IMarryRingService* service = nullptr;
    std::vector<MakeData::MaterialInfo> materialInfos;
    bool isRequesting = false;
};
