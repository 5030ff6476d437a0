#pragma once
#include "engine/Component.h"

class Kit2dSprite;
struct MonsterGameData;

/// A monster of a stage, in small. A touch tells its name.
class InfiniteTowerMonster : public Component {
public:
    void Show(const MonsterGameData& monster);
    void NameFields(Fields& f) override;

private:
    void OnClick();
    const MonsterGameData* mobData = nullptr;
    Ref<Kit2dSprite> monsterIcon;
};
