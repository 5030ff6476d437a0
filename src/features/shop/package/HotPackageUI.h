#pragma once
#include "game/events/HotPackageManager.h"
#include "ground/data/bundles/AsyncImageLoader.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CheckBox;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dSpriteFromTexture;

/// A row of the list of hot packages.
struct HotPackageLine {
    HotPackageItem item;
    bool isSelected = false;
    std::function<void()> onSelect;
};
class HotPackageSlot : public Component, public IWrapContentChild<HotPackageLine> {
public:
    Ref<Kit2dSprite> spriteMain;
    Ref<CustomTextMesh> nameText;
    Ref<SceneObject> selected;
    void SetData(const HotPackageLine& data) override;
    void NameFields(Fields& f) override;

private:
    void Select();
    std::function<void()> onSelect;
};

/// Offers advertised when the player enters the game: a list, and the selected offer's picture, which leads to its
/// shop.
class HotPackageUI : public OrvaneUIPopup {
public:
    Ref<WrapContent> scrollArea;
    Ref<Kit2dSprite> sprite;                      // for pictures from asset bundles
    Ref<Kit2dSpriteFromTexture> spriteBackGround; // for downloaded pictures
    Ref<CustomTextMesh> textRemainingTime, shopText;
    Ref<CheckBox> checkBoxNotSeenToday;

    void SetScreen(const OpenRequest& data) override;
    void Close() override;
    void NameFields(Fields& f) override;

private:
    void SelectSlot(int index);
    void ShowPicture(const AsyncImageLoader::Response& response);
    void GoToShop();
    std::vector<HotPackageItem> items;
    int current = 0;
    IWrapContentHelper<HotPackageSlot, HotPackageLine> lines;
    AsyncImageLoader asyncImageLoader;
    std::map<int, AsyncImageLoader::Response> pictures; // downloaded once, by the offer's index
};
