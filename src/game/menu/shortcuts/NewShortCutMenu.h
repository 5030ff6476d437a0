#pragma once
#include "engine/Component.h"

class Kit2dSprite;
class Kit2dUIItem;

/// Shortcuts for quests, items, pets and mail, hidden behind one button.
class NewShortCutMenu : public Component {
public:
    Ref<Kit2dUIItem> button;

    void Init();
    void Hide() { Show(false); }
    void NameFields(Fields& f) override;

private:
    void Show(bool open);

    Ref<Kit2dSprite> buttonSprite;
    Ref<SceneObject> menuRoot;
    Ref<Kit2dUIItem> questButton, itemInvenButton, petInvenButton, mailButton;
};
