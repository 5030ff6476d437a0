#pragma once
#include "engine/SceneObject.h"
#include "ground/data/tables/items/GiftData.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
struct GachaResultUITarget;
struct ItemGameData;
struct PetGameData;

/// Arranges cards in portrait: rows of up to four, centred on the parent. `pitch` is the distance between cards, in
/// world units.
void PlaceOnUprightLines(const std::vector<Ref<SceneObject>>& cards, Vector2 pitch);

/// Cards for the different kinds of prizes. The capsule screen reuses one of each; the list copies them.
class GachaResultItemTemplate : public Component {
public:
    void SetData(const GachaResultUITarget& target, bool isTradable);
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSprite> GradeSprite;
    Ref<CustomTextMesh> NameTMesh, TradableTMesh;
    Ref<SceneObject> slotRoot, notificationMark;
    Ref<CommonSlot> slot;
};

class GachaResultPetTemplate : public Component {
public:
    void SetData(int petID, bool isTradable);
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSprite> GradeSprite, TypeSprite;
    Ref<CustomTextMesh> NameTMesh, TradableTMesh;
    Ref<SceneObject> ObjectArea, modeObj; // parent of the figure, and the figure
};

/// The card of a currency.
class GachaResultTokenTemplate : public Component {
public:
    void SetData(const GachaResultUITarget& target);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> NameTMesh;
    Ref<SceneObject> slotRoot;
    Ref<CommonSlot> slot;
};

/// The card of GachaUIEffect. Only the first call of Init has an effect.
class GachaResultTemplate : public Component {
public:
    void Init(const PetGameData* petData);
    void Init(const ItemGameData* itemData, int count);
    void Init(const GiftData& giftData);
    void SetActive(bool enable) { Object().SetActive(enable); }
    void Release(); // returns its slot to the pool
    void NameFields(Fields& f) override;

private:
    template <class... Content>
    void Fill(const std::string& name, Content... content);
    Ref<Kit2dSprite> TypeSprite;
    Ref<CustomTextMesh> NameTMesh;
    Ref<SceneObject> ObjectArea;
    float ITEM_SLOT_SIZE = 1.6f;
    Ref<CommonSlot> itemSlot;
};
