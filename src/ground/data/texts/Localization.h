#pragma once

/// Whatever draws its texts anew when the language changes. It leaves the registry with its end at the latest.
class ILocalize {
public:
    virtual void OnLocalize() = 0;

protected:
    ~ILocalize();
};

/// Tells its items of each change of the language, in the order of their coming.
namespace Localization {

void Add(ILocalize* item); // and tells it at once
void Remove(ILocalize* item);

} // namespace Localization
