#pragma once
#include <functional>

struct ItemGameData;

/// A popup with information about an item. Another popup opens it and docks it next to itself.
class IPanel {
public:
    virtual void InitByData(const ItemGameData* item) = 0;            // shows another item
    virtual void SetCloseEvent(std::function<void()> afterClose) = 0; // called when this popup closes itself

protected:
    ~IPanel() = default;
};
