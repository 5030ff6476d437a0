#pragma once
#include "engine/SceneObject.h"

#include <functional>

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
struct ButtonStyle;

/// An icon with a title, one of many on a board, which tells its number when it is pressed.
class StyleButton_Title : public Component {
public:
    using Action = std::function<void(int nIndex, Ref<SceneObject> button)>;
    Ref<Kit2dSprite> m_spriteBackground;
    Ref<Kit2dUIItem> m_btnTitle;
    Ref<CustomTextMesh> m_textTitle;
    int m_nIndex = 0;

    void Init(const ButtonStyle& style, int nIndex, Ref<SceneObject> parent, Vector3 position, const std::string& title,
              Action action);
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    Action m_Action;
};
