#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/slots/lists/DetailItemListUIView.h"

class UserItemData;

class GuildSeedListUIView : public DetailItemListUIView<std::shared_ptr<UserItemData>> {
public:
    using Item = std::shared_ptr<UserItemData>;
    void ShowList(const std::vector<Item>& seeds) override;
    Ref<CommonSlot> CreateSlot(const Item& seed) override { return TakeItemSlot(seed); }
    void ShowDesc(const Item& seed) override;
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> maxGrowTime, minGrowTime;
    Ref<SceneObject> promotion; // link to the shop, for players without seeds
};

/// Lets the player choose one of their seeds for the guild to grow.
class GuildSeedListUI : public OrvaneUIPopup {
public:
    void OnWake() override;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void UseSeed();
    void OnClickPromotionButton();
    Ref<GuildSeedListUIView> view;
};
