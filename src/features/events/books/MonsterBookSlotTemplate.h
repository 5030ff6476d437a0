#pragma once
#include "engine/SceneObject.h"

#include <functional>

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
struct MAPDATA;
struct MonsterBookData;

/// A monster in the book: where it lives, and how often it has been registered.
class MonsterBookSlotTemplate : public Component {
public:
    void Init(const MonsterBookData& row, const MAPDATA* map, std::function<void(MonsterBookSlotTemplate&)> onTouch);
    const MonsterBookData* Data() const { return data; }
    void SetRegisterable(); // updates the state from the count and the cards

    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void Touch();

    const MonsterBookData* data = nullptr;
    std::function<void(MonsterBookSlotTemplate&)> onTouch;
    Ref<Kit2dSprite> background;
    Ref<SceneObject> iconGO, registerableGO, maxRegisterGO;
    Ref<CommonSlot> icon;
    Ref<CustomTextMesh> nameTMesh, mapTMesh, registerableTMesh;
};
