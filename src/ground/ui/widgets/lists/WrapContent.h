#pragma once
#include "engine/SceneObject.h"

#include <functional>
#include <memory>

class Kit2dUIScrollableArea;

/// A view of a recycling list that shows a record.
template <class T>
struct IWrapContentChild {
    virtual void SetData(const T& data) = 0;

protected:
    ~IWrapContentChild() = default;
};

template <class T_Comp, class T_Class>
class WrapContentHelper;

/// Shows any number of rows in a scroll area with the few views that fill its window. The views are the children of the
/// area's content; a template needs only one, as the list copies it when it needs more.
///     "List": {"Kit2dUIScrollableArea": {"size": [300, 200]}, "WrapContent": {"distance": [300, 40]},
///              "children": {"contentContainer": {"children": {"Row": {...}}}}}
class WrapContent : public Component {
public:
    Ref<Kit2dUIScrollableArea> scrollableArea; // that of its object, unless named
    /// The frame above the content that the padding moves. Without one the views are centred in their cells instead.
    Ref<SceneObject> container;
    Ref<SceneObject> content;   // the area's, unless named
    Vector2 distance{100, 100}; // from cell to cell
    Vector2 uprightDistance;    // on an upright screen, if other than that, and then in
    int uprightColumns = 1;     // so many columns
    float padding = 0;          // before the first line

    std::function<void(Ref<SceneObject> view, int index)> onUpdateItem;
    std::function<void()> onRelease;

    void SetColumnLimit(int limit) { columnLimit = limit; }
    int MaxCount() const { return maxCount; }
    void SetMaxCount(int count);
    void Refresh();
    void Repaint();           // fills every bound view again
    bool IsOutOfArea() const; // pulled past its end, or too short to fill its window
    void ResetPosition();
    std::vector<Ref<SceneObject>> Views(); // bound or not

    /// Binds its views, each with a T_Comp, to records. It serves one helper, for as long as that is kept.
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
    float filledLength = 0;                                               // of the area
    std::vector<Ref<SceneObject>> cachedContentItems, unusedContentItems; // the bound ones are in row order
    bool isSetUp = false, standsUpright = false, updating = false, updateAgain = false;
};

template <class T_Comp, class T_Class>
class WrapContentHelper {
public:
    explicit WrapContentHelper(Ref<WrapContent> list) : wrapContent(list) {}

    /// With isSort it scrolls back to the start.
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
