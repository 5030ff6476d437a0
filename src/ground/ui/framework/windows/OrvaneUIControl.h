#pragma once
#include "ground/ui/framework/windows/OrvaneUIBase.h"

class AndroidBackButtonManager;
class Kit2dSlicedSprite;
class Kit2dSprite;
class OrvaneUIManager;
struct IOrvaneUISetting;
struct UIControlType;

/// A window that the window manager opens. Derive from OrvaneUIWindow or OrvaneUIPopup.
class OrvaneUIControl : public OrvaneUIBase {
public:
    // Set by the manager.
    const UIControlType* UIType = nullptr;
    int UIOrder = 0; // its place in its list, from the bottom
    int NpcNo = 0;   // whose window it is, or another number that its opener knows it by
    std::vector<const IOrvaneUISetting*> UISettings;
    bool DeactivateIntentionally = false; // hidden on purpose: the manager leaves it so

    Signal<> OnClose;         // at the end of every Close
    Signal<> OnAfterUISorted; // at the end of Init

    /// Also enters the manager's list and the back key's stack.
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    /// Hides it at once; it is destroyed when no reply is awaited any more. Templates can wire it.
    virtual void Close();
    void CloseIfNotDestoried();
    bool isDestroyed() const { return handedBack; }
    virtual void RefreshUI() {}
    /// False keeps it on the back key's stack.
    virtual bool OnClickBackBtn();
    void SetVisible(bool state) { Object().SetActive(state); }

    /// Closes it when that object is destroyed.
    void AddTo(Ref<SceneObject> target) { ConditionallyAddTo(target, [] { return true; }); }
    void ConditionallyAddTo(Ref<SceneObject> target, std::function<bool()> closeCondition);

    // Stacking parts from the top down on a background, the paper. Lengths are in pixels.
    enum class E_DRAW_Y_POSITION : int { TOP = 0, CENTER = 1, BOTTOM = 2 };
    void StartDraw(const Kit2dSprite& paper, SceneObject& container);
    void StartDynamicDraw() { m_fDrawY = 0; }
    void DrawLineY(Ref<SceneObject> target, float fHeight, float fHalfSpace, bool bIsSceneUnit, bool bRecordOnly,
                   E_DRAW_Y_POSITION ePosition);
    void EndDraw(const Kit2dSprite& paper, SceneObject& container);
    void EndDynamicDraw(Kit2dSlicedSprite& paper, SceneObject& panel, float fDefaultSize);
    void SetDynamicPaper(Kit2dSlicedSprite& paper, float fDefaultSize);
    static void CenterLineup(const Kit2dSlicedSprite& paper, SceneObject& panel);
    /// Moves two panels apart until they stand side by side.
    static void MixPanel(SceneObject& previous, const Kit2dSlicedSprite& previousPaper, SceneObject& next,
                         const Kit2dSlicedSprite& nextPaper, float fSpace);
    static void ExtrudePanel(float fValue, Kit2dSlicedSprite& targetPaper, Kit2dSlicedSprite& rootPaper,
                             SceneObject& targetPanel);
    static void ExtrudePanel_Move(float fValue, SceneObject& rootPanel, SceneObject& underPanel);

    void NameFields(Fields& f) override;
    void OnDestroy() override;

protected:
    static void MoveByPixels(SceneObject& object, float x, float y);
    Ref<OrvaneUIManager> uiManager;     // from Init on
    float m_fDrawY = 0, m_fRecordY = 0; // in scene units: how far down the stacking is, and what is added to that

private:
    void destroyUIItem();
    void LeaveBackKeyStack();
    Ref<AndroidBackButtonManager> backKey;
    int currentSeq = -1;
    bool handedBack = false;
};
