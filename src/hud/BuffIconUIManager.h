#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

class ByteArray;

/// The row of the own character's buffs.
class BuffIconUIManager : public Component {
public:
    void InitDiaBuffList() { PENDING("bought buffs"); }
    void AddBuffList(const ByteArray& buffArr) { PENDING("bought buffs"); }
};
