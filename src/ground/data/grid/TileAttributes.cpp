#include "ground/data/grid/TileAttributes.h"

#include <array>

const ExtendedATR& ExtendedATR::GetATRInfo(int code) {
    static constexpr auto byCode = [] {
        std::array<ExtendedATR, 32> all;
#define ENLIST(name, code, ...) all[code] = {TILEATR::name, __VA_ARGS__};
        TILE_ATTRIBUTES(ENLIST)
#undef ENLIST
        return all;
    }();
    return byCode[static_cast<unsigned>(code) < byCode.size() ? code : 0];
}
