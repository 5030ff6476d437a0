#pragma once

#include "engine/Component.h"

class ACharacterHealth;
class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;
class MyUIProgressBar;
struct MonsterGameData;

/// The plate over a monster: name, element, life, and a bar while it casts.
class FieldMonsterUI : public Component {
public:
    Ref<CustomTextMesh> nameText;
    Ref<SceneObject> nameRoot;
    Ref<Kit2dSprite> monsterAttribute;
    Ref<Kit2dSlicedSprite> monsterNameBack;
    Ref<MyUIProgressBar> hpBar, bossCasting; // either may be absent

    void Init(const MonsterGameData* monsterData, Ref<ACharacterHealth> healthManager); // also again
    void UpdateHP();
    void StartCasting(float castingTime);
    void StopCasting();

    void NameFields(Fields& f) override;
    void OnDisable() override { StopCasting(); }

private:
    Routine FillCastingBar(float castingTime);

    Ref<ACharacterHealth> healthManager;
};
