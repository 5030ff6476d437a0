#pragma once
#include "engine/Template.h"
#include "features/detail/commands/ItemDetailData.h"

class CommonDetail_InfoData;
class CommonSlot;
class CustomTextMesh;
class IconLabelPair;
class Kit2dSprite;
class Kit2dUIScrollableArea;
class Kit2dUIToggleButtonGroup;
class TokenPrice;

/// A detail view that draws the elements listed in its data, and reuses them for the next data.
class ItemDetailUIView : public Component {
public:
    void Init(); // call before the first Show()
    void Show(const ItemDetailData& data);

    // For the commands: each returns the next unused element of a kind.
    Ref<CommonDetail_InfoData> GetInfoDataShower();
    Ref<CustomTextMesh> GetTextMesh();
    Ref<Kit2dSprite> GetSprite();
    Ref<IconLabelPair> GetSinglePair();
    Ref<IconLabelPair> GetDoublePair();
    Ref<TokenPrice> GetTokenPrice();
    /// Places a pair or a price above the earlier ones.
    void Stack(const Component& element, float height);

    Ref<CustomTextMesh> nameText;
    Ref<CommonSlot> slot;
    Ref<Kit2dUIScrollableArea> scrollDesc;
    int curInfoDataLine = -1;
    float curInfoDataXPos = 0;

    void NameFields(Fields& f) override;

private:
    template <class T>
    struct Pool {
        Ref<T> original;
        std::vector<Ref<T>> made;
        size_t used = 0;

        Ref<T> Next(Ref<SceneObject> parent) {
            if (used == made.size()) made.push_back(Instantiate(original, parent));
            made[used]->Object().SetActive(true);
            return made[used++];
        }
        void HideRest() {
            for (size_t i = used; i < made.size(); i++) made[i]->Object().SetActive(false);
        }
    };
    void ResetContext();
    void CleanUp();

    Pool<CommonDetail_InfoData> infoDatas;
    Pool<CustomTextMesh> texts;
    Pool<Kit2dSprite> sprites;
    Pool<IconLabelPair> singlePairs, doublePairs;
    Pool<TokenPrice> tokenPrices;
    float maskMargin = 1, pairMargin = 1, curPairYPos = 0, top = 0;
    Ref<SceneObject> slotPos, infoDataSlotPos, lowerCenterPos, scrollLowerMask;
    std::vector<Ref<CustomTextMesh>> tabNameTexts; // two texts per tab
    Ref<Kit2dUIToggleButtonGroup> tab;
};
