#pragma once
#include "engine/SceneObject.h"

#include <functional>
#include <memory>

class Kit2dUIScrollableArea;

/// A view in a WrapContent that shows a record.
template <class T>
struct IWrapContentChild {
    virtual void SetData(const T& data) = 0;

protected:
    ~IWrapContentChild() = default;
};

template <class T_Comp, class T_Class>
class WrapContentHelper;

/// Shows any number of rows in a scroll area, but needs views only for the visible ones. The views are children of the
/// area's content. A template needs only one of them; the list makes copies if necessary.
///     "List": {"Kit2dUIScrollableArea": {"size": [300, 200]}, "WrapContent": {"distance": [300, 40]},
///              "children": {"contentContainer": {"children": {"Row": {...}}}}}
class WrapContent : public Component {
public:
    Ref<Kit2dUIScrollableArea> scrollableArea; // by default the area on this object
    /// The frame above the content, which is moved by the padding. Without it, views are centred in their cells.
    Ref<SceneObject> container;
    Ref<SceneObject> content;   // by default the area's content
    Vector2 distance{100, 100}; // distance between cells
    Vector2 uprightDistance;    // distance in portrait; 0: as in landscape
    int uprightColumns = 1;     // columns in portrait, if uprightDistance is set
    float padding = 0;          // space before the first line

    std::function<void(Ref<SceneObject> view, int index)> onUpdateItem;
    std::function<void()> onRelease;

    void SetColumnLimit(int limit) { columnLimit = limit; }
    int MaxCount() const { return maxCount; }
    void SetMaxCount(int count);
    void Refresh();
    void Repaint();           // fills all views in use again
    bool IsOutOfArea() const; // whether the list is pulled beyond its end, or shorter than the visible area
    void ResetPosition();
    std::vector<Ref<SceneObject>> Views(); // includes unused views

    /// Creates a helper that shows records in the list's views, each with a T_Comp. The caller must keep the helper. A
    /// list can have only one: a new helper replaces the old one.
    template <class T_Comp, class T_Class>
    std::shared_ptr<WrapContentHelper<T_Comp, T_Class>> ToHelper(std::function<void()> onEndScroll = {}) {
        const auto helper = std::make_shared<WrapContentHelper<T_Comp, T_Class>>(this);
        onUpdateItem = [weak = std::weak_ptr(helper)](Ref<SceneObject> view, int index) {
            if (const auto live = weak.lock()) live->OnUpdateItem(*view, index);
        };
        onRelease = [this, weak = std::weak_ptr(helper), onEndScroll] {
            if (onEndScroll && !weak.expired() && IsOutOfArea()) onEndScroll();
        };
        return helper;
    }

    void NameFields(Fields& f) override;
    void OnWake() override { SetUp(); }
    void OnLateFrame() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void SetUp();
    bool IsVertical() const;
    Vector2 Distance() const { return standsUpright ? uprightDistance : distance; }
    int Columns() const { return std::max(1, standsUpright ? uprightColumns : columnLimit); }
    Vector3 CellOf(int index) const;
    void ApplyPadding();
    void AddViews(int needed);
    Ref<SceneObject> Bind(int index);
    void Unbind(const Ref<SceneObject>& view);
    void UpdateListGraphics();

    int columnLimit = 1, maxCount = 0;
    int firstCachedItem = 0;
    float filledLength = 0;                                               // length of the area
    std::vector<Ref<SceneObject>> cachedContentItems, unusedContentItems; // views in use are in row order
    bool isSetUp = false, standsUpright = false, updating = false, updateAgain = false;
};

template <class T_Comp, class T_Class>
class WrapContentHelper {
public:
    explicit WrapContentHelper(Ref<WrapContent> list) : wrapContent(list) {}

    /// With isSort, also scrolls back to the start.
    void SetData(std::vector<T_Class> records, bool isSort) {
        dataList = std::move(records);
        if (isSort) ResetPosition();
        wrapContent->SetMaxCount(static_cast<int>(dataList.size()));
        wrapContent->Repaint();
    }
    void ResetPosition() { wrapContent->ResetPosition(); }
    std::vector<Ref<T_Comp>> GetCompList() {
        std::vector<Ref<T_Comp>> all;
        for (const auto& view : wrapContent->Views()) all.push_back(CompOf(*view));
        return all;
    }

private:
    friend class WrapContent;
    static Ref<T_Comp> CompOf(SceneObject& view) {
        if constexpr (!std::is_abstract_v<T_Comp>)
            if (!view.Get<T_Comp>()) return view.Add<T_Comp>();
        return view.Get<T_Comp>();
    }
    void OnUpdateItem(SceneObject& view, int index) {
        if (index < std::ssize(dataList)) CompOf(view)->SetData(dataList[static_cast<size_t>(index)]);
    }
    Ref<WrapContent> wrapContent;
    std::vector<T_Class> dataList;
};

template <class T_Comp, class T_Class>
using IWrapContentHelper = std::shared_ptr<WrapContentHelper<T_Comp, T_Class>>;
