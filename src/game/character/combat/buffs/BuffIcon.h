#pragma once
#include "engine/Component.h"

#include <memory>

class Kit2dSprite;
struct BuffTimeData;

/// The small icon of a debuff above a character. ACharacterBuff positions it.
class BuffIcon : public Component {
public:
    std::shared_ptr<BuffTimeData> buffTimeData;

    void Init(std::shared_ptr<BuffTimeData> debuff);
    // 0 if the icon has no picture.
    float IconHalfWidth() const;
    float IconHalfHeight() const;
    /// Negative if this debuff was added earlier than the other.
    int CompareTo(const BuffIcon& other) const;
    static int Compare(const BuffIcon& x, const BuffIcon& y) { return x.CompareTo(y); }

private:
    Ref<Kit2dSprite> iconSprite;
};
