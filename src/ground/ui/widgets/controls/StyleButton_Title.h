#pragma once
#include "engine/SceneObject.h"

#include <functional>

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
struct ButtonStyle;

/// The state of a circle on the account board: locked, open or learned.
enum class StatCircleStatus : int { DEACTIVATE = 0, ACTIVATE = 1, GET = 2 };

/// One of many icons with a title on a board. When pressed, it passes its number to a callback.
class StyleButton_Title : public Component {
public:
    using Action = std::function<void(int nIndex, Ref<SceneObject> button)>;
    Ref<Kit2dSprite> m_spriteBackground;
    Ref<Kit2dUIItem> m_btnTitle;
    Ref<CustomTextMesh> m_textTitle;
    Ref<Kit2dSprite> m_spriteEdge; // these two are optional
    Ref<SceneObject> m_spriteHightlight;
    int m_nIndex = 0;

    void Init(const ButtonStyle& style, int nIndex, Ref<SceneObject> parent, Vector3 position, const std::string& title,
              Action action);
    void SetStyle(const ButtonStyle& style);
    void SetTitle(const std::string& title); // in the style's colour
    void SetEdge(StatCircleStatus status);
    void SetHighlight(bool on);
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    const ButtonStyle* m_eStyle = nullptr;
    Action m_Action;
};
