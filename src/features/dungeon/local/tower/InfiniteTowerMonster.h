#pragma once
#include "engine/Component.h"

class Kit2dSprite;
struct MonsterGameData;

/// A small picture of a monster. Tapping it shows the name.
class InfiniteTowerMonster : public Component {
public:
    void Show(const MonsterGameData& monster);
    void NameFields(Fields& f) override;

private:
    void OnClick();
    const MonsterGameData* mobData = nullptr;
    Ref<Kit2dSprite> monsterIcon;
};
