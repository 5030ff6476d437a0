#pragma once
#include "ground/core/Singleton.h"

class CustomTextMesh;
struct GiftData;
struct GiftType;

// Tooltips are positioned by their upper left corner, but stay inside the right and lower edges of the screen. The next
// touch closes them.

namespace Tooltips {
Rect VisibleArea(); // visible area of the UI, in world space
} // namespace Tooltips

/// The tooltip of a reward: name, description and where to find it.
class DescribedUI : public SingletonGameObject<DescribedUI> {
public:
    void ShowDescribed(const GiftData& giftData, Vector3 pos, bool showObtainablePlace);
    void ShowDescribed(const GiftType* giftType, int id, int count, Vector3 pos, bool showObtainablePlace);
    void Hide();
    bool IsOn() const { return isON; }
    void CreateUIResource(bool isBundle);
    void DestroyUIResouce() { DestroyNow(descGO); }
    void OnWake() override;

private:
    Ref<SceneObject> descGO;
    Ref<CustomTextMesh> descName, descText, descGet;
    bool isON = false;
};

/// A tooltip with a single text.
class SimpleDescribedUI : public SingletonGameObject<SimpleDescribedUI> {
public:
    enum class ShowingAnchor : int {
        UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight
    };
    void Show(const std::string& contents, Vector3 pos, ShowingAnchor unused, bool enableOutline,
              std::function<void()> AfterHide = {});
    void Hide();
    bool IsOn() const { return isON; }
    /// Shows a second tooltip, positioned exactly by its anchor, which only Hide_EventPopup closes.
    Ref<SceneObject> Show_EventPopup(const std::string& contents, Vector3 pos, ShowingAnchor showingAnchor);
    void Hide_EventPopup();
    void CreateUIResource(bool isBundle);
    void DestroyUIResouce();
    void OnWake() override;

private:
    Ref<SceneObject> descGO, m_objEventDiscribe;
    std::function<void()> OnHide;
    bool isON = false;
};
