#pragma once
#include "engine/Component.h"

#include <memory>

class Kit2dSprite;
struct BuffTimeData;

/// The small icon of a debuff over a character, whose buff component lays them out.
class BuffIcon : public Component {
public:
    std::shared_ptr<BuffTimeData> buffTimeData;

    void Init(std::shared_ptr<BuffTimeData> debuff);
    // 0 without a picture.
    float IconHalfWidth() const;
    float IconHalfHeight() const;
    /// Below 0 for the earlier one.
    int CompareTo(const BuffIcon& other) const;
    static int Compare(const BuffIcon& x, const BuffIcon& y) { return x.CompareTo(y); }

private:
    Ref<Kit2dSprite> iconSprite;
};
