#pragma once
#include "engine/Fields.h"
#include "ground/ui/widgets/lists/WrapContent.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

class Kit2dUIToggleButton;

/// A row of a Dropdown. Derive from it and show Data() in OnAfterSetData.
template <class T>
class DropdownItem : public Component, public IWrapContentChild<T> {
public:
    Ref<Kit2dUIItem> _clickArea; // by default the touch item on this object

    const T& Data() const { return data; }
    void SetData(const T& record) override {
        data = record;
        OnAfterSetData();
    }
    /// Sets the only click handler.
    void Initialize(std::function<void(const T&)> onClicked) {
        if (!_clickArea) _clickArea = Object().template Get<Kit2dUIItem>();
        if (!_clickArea) return;
        if (handler) _clickArea->OnClick.Remove(handler);
        handler = _clickArea->OnClick.Add(this, [this, onClicked] { onClicked(data); });
    }
    void NameFields(Fields& f) override { f.Optional("_clickArea", _clickArea); }

protected:
    virtual void OnAfterSetData() = 0;

private:
    T data{};
    int handler = 0;
};

/// Lets the player choose a record from a WrapContent list, which is visible while a toggle button is on.
class Dropdown : public Component {
public:
    Ref<WrapContent> _content;
    Ref<Kit2dUIToggleButton> _toggleButton;

    template <class T>
    void Initialize(std::vector<T> itemInfos, std::function<void(int)> onSelected) {
        _onSelectedEvents = std::move(onSelected);
        const auto rows = _content->ToHelper<DropdownItem<T>, T>();
        helper = rows;
        rows->SetData(itemInfos, false);
        const auto records = std::make_shared<std::vector<T>>(std::move(itemInfos));
        for (const auto& each : rows->GetCompList())
            each->Initialize(Bound(this, [this, records](const T& clicked) {
                SetSelectedIndex(static_cast<int>(std::ranges::find(*records, clicked) - records->begin()));
            }));
        CloseList();
    }
    template <class T>
    void InitializeWithIndex(int index, std::vector<T> itemInfos, std::function<void(int)> onSelected) {
        Initialize(std::move(itemInfos), std::move(onSelected));
        SetSelectedIndex(index);
    }
    int SelectedIndex() const { return selectedIndex; }
    void SetSelectedIndex(int index); // also calls the handler and closes the list

    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void CloseList();
    int selectedIndex = 0;
    std::function<void(int)> _onSelectedEvents;
    std::shared_ptr<void> helper;
};
