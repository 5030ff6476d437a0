#pragma once

/// Something that updates its texts when the language changes. It must be removed from Localization before it is
/// destroyed.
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
