#pragma once
#include <functional>

struct ItemGameData;

/// A popup about an item that another popup shows docked next to itself.
class IPanel {
public:
    virtual void InitByData(const ItemGameData* item) = 0;            // shows another item
    virtual void SetCloseEvent(std::function<void()> afterClose) = 0; // called when it closes itself

protected:
    ~IPanel() = default;
};
