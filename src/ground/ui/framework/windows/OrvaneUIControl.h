#pragma once
#include "ground/ui/framework/windows/OrvaneUIBase.h"

class AndroidBackButtonManager;
class Kit2dSlicedSprite;
class Kit2dSprite;
class OrvaneUIManager;
struct IOrvaneUISetting;
struct UIControlType;

/// A window that the window manager can open. For a window that fills the screen, derive from OrvaneUIWindow; for one
/// in front of others, from OrvaneUIPopup.
class OrvaneUIControl : public OrvaneUIBase {
public:
    // Set by the window manager.
    const UIControlType* UIType = nullptr;
    int UIOrder = 0; // the window's position in its list, from the bottom
    int NpcNo = 0;   // the NPC that the window belongs to, or another number by which its caller identifies it
    std::vector<const IOrvaneUISetting*> UISettings;
    bool DeactivateIntentionally = false; // the window is hidden on purpose, so the manager doesn't show it

    Signal<> OnClose;         // raised at the end of each Close
    Signal<> OnAfterUISorted; // raised at the end of Init

    /// Also adds the window to the manager's list and to the back key's stack.
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    /// Hides the window immediately, and destroys it when no more replies are awaited. Can be connected in templates.
    virtual void Close();
    void CloseIfNotDestoried();
    bool isDestroyed() const { return handedBack; }
    virtual void RefreshUI() {}
    /// If this returns false, the window stays on the back key's stack.
    virtual bool OnClickBackBtn();
    void SetVisible(bool state) { Object().SetActive(state); }

    /// Closes the window when this object is destroyed.
    void AddTo(Ref<SceneObject> target) { ConditionallyAddTo(target, [] { return true; }); }
    void ConditionallyAddTo(Ref<SceneObject> target, std::function<bool()> closeCondition);

    // For stacking parts from top to bottom on a background (the "paper"). Lengths are in pixels.
    enum class E_DRAW_Y_POSITION : int { TOP = 0, CENTER = 1, BOTTOM = 2 };
    void StartDraw(const Kit2dSprite& paper, SceneObject& container);
    void StartDynamicDraw() { m_fDrawY = 0; }
    void DrawLineY(Ref<SceneObject> target, float fHeight, float fHalfSpace, bool bIsSceneUnit, bool bRecordOnly,
                   E_DRAW_Y_POSITION ePosition);
    void EndDraw(const Kit2dSprite& paper, SceneObject& container);
    void EndDynamicDraw(Kit2dSlicedSprite& paper, SceneObject& panel, float fDefaultSize);
    void SetDynamicPaper(Kit2dSlicedSprite& paper, float fDefaultSize);
    static void CenterLineup(const Kit2dSlicedSprite& paper, SceneObject& panel);
    /// Moves two panels apart so that they are next to each other.
    static void MixPanel(SceneObject& previous, const Kit2dSlicedSprite& previousPaper, SceneObject& next,
                         const Kit2dSlicedSprite& nextPaper, float fSpace);
    static void ExtrudePanel(float fValue, Kit2dSlicedSprite& targetPaper, Kit2dSlicedSprite& rootPaper,
                             SceneObject& targetPanel);
    static void ExtrudePanel_Move(float fValue, SceneObject& rootPanel, SceneObject& underPanel);

    void NameFields(Fields& f) override;
    void OnDestroy() override;

protected:
    static void MoveByPixels(SceneObject& object, float x, float y);
    Ref<OrvaneUIManager> uiManager;     // set by Init
    float m_fDrawY = 0, m_fRecordY = 0; // in scene units: the current depth of the stack, and what is added to it

private:
    void destroyUIItem();
    void LeaveBackKeyStack();
    Ref<AndroidBackButtonManager> backKey;
    int currentSeq = -1;
    bool handedBack = false;
};
