#pragma once

#include "engine/Component.h"

class ACharacterHealth;
class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
class MyUIProgressBar;
struct MonsterGameData;

/// The plate above a monster: name, element, HP, and a bar while it casts.
class FieldMonsterUI : public Component {
public:
    Ref<CustomTextMesh> nameText;
    Ref<SceneObject> nameRoot;
    Ref<Kit2dSprite> monsterAttribute;
    Ref<Kit2dSlicedSprite> monsterNameBack;
    Ref<MyUIProgressBar> hpBar, bossCasting; // both may be null

    void Init(const MonsterGameData* monsterData, Ref<ACharacterHealth> healthManager); // can be called repeatedly
    void UpdateHP();
    void StartCasting(float castingTime);
    void StopCasting();

    void NameFields(Fields& f) override;
    void OnDisable() override { StopCasting(); }

private:
    Routine FillCastingBar(float castingTime);

    Ref<ACharacterHealth> healthManager;
};
