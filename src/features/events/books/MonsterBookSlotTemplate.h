#pragma once
#include "engine/SceneObject.h"
#include "ground/ui/widgets/lists/ISlot.h"

#include <functional>

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
struct MAPDATA;
struct MonsterBookData;

/// A monster in the monster book: where it lives and how often it is registered.
class MonsterBookSlotTemplate : public Component, public ISlot {
public:
    void Init(const MonsterBookData& row, const MAPDATA* map, std::function<void(MonsterBookSlotTemplate&)> onTouch);
    const MonsterBookData* Data() const { return data; }
    void SetRegisterable(); // what the count and the cards say now

    void OnDestroyInPoolMng() override;
    std::vector<Ref<Kit2dUIItem>> GetPoolButtonList() override { return {uiItem}; }
    void NameFields(Fields& f) override;

private:
    void Touch();

    const MonsterBookData* data = nullptr;
    std::function<void(MonsterBookSlotTemplate&)> onTouch;
    Ref<Kit2dUIItem> uiItem;
    Ref<Kit2dSprite> background;
    Ref<SceneObject> iconGO, registerableGO, maxRegisterGO;
    Ref<CommonSlot> icon;
    Ref<CustomTextMesh> nameTMesh, mapTMesh, registerableTMesh;
};
