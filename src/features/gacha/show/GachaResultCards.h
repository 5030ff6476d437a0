#pragma once
#include "engine/SceneObject.h"
#include "ground/data/tables/items/GiftData.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
struct GachaResultUITarget;
struct ItemGameData;
struct PetGameData;

/// Puts cards that an upright screen shows at once on lines of up to four, about their parent's place; the pitch is in
/// world units.
void PlaceOnUprightLines(const std::vector<Ref<SceneObject>>& cards, Vector2 pitch);

/// The card of something drawn, by its kind. The capsule screen fills each again and again; the list copies them.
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
    Ref<SceneObject> ObjectArea, modeObj; // the figure and where it stands
};

/// For currencies.
class GachaResultTokenTemplate : public Component {
public:
    void SetData(const GachaResultUITarget& target);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> NameTMesh;
    Ref<SceneObject> slotRoot;
    Ref<CommonSlot> slot;
};

/// The card of GachaUIEffect. The first Init counts.
class GachaResultTemplate : public Component {
public:
    void Init(const PetGameData* petData);
    void Init(const ItemGameData* itemData, int count);
    void Init(const GiftData& giftData);
    void SetActive(bool enable) { Object().SetActive(enable); }
    void Release(); // hands its slot back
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
