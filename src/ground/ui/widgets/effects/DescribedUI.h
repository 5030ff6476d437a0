#pragma once
#include "ground/core/Singleton.h"

class CustomTextMesh;
struct GiftData;
struct GiftType;

// Tooltips hang from their upper left corner, stay inside the right and lower edges, and close at the next touch.

namespace Tooltips {
Rect VisibleArea(); // of the interface, in the world
} // namespace Tooltips

/// The tooltip of a reward: its name, its description and where it is found.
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

/// A tooltip of one text.
class SimpleDescribedUI : public SingletonGameObject<SimpleDescribedUI> {
public:
    enum class ShowingAnchor : int {
        UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight
    };
    void Show(const std::string& contents, Vector3 pos, ShowingAnchor unused, bool enableOutline,
              std::function<void()> AfterHide = {});
    void Hide();
    bool IsOn() const { return isON; }
    /// A second one, placed by the anchor wherever that is, which only Hide_EventPopup closes.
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
