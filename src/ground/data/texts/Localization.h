#pragma once

/// Something that updates its texts when the language changes, until it is removed or destroyed.
class ILocalize {
public:
    virtual void OnLocalize() = 0;

protected:
    ~ILocalize();
};

/// Calls OnLocalize() on all items when the language changes, in the order in which they were added.
namespace Localization {

void Add(ILocalize* item); // also calls OnLocalize() immediately
void Remove(ILocalize* item);

} // namespace Localization
