#pragma once

/// A row: name, code and flags. For ground also the depth of its surface at the left and right edge of the tile, in
/// tile heights from the top. "Ascend" rises to the right, "Descend" to the left; "Down" is the lower tile of a slope.
#define TILE_ATTRIBUTES(ROW)                                       \
    ROW(None, 0, Air)                                              \
    ROW(HighLand, 1, Land, 0, 0)                                   \
    ROW(MidLand, 2, Land, 0.5f, 0.5f)                              \
    ROW(LowLand, 3, Land, 1, 1)                                    \
    ROW(RightWall, 4, Wall | CheckRight)                           \
    ROW(LeftWall, 5, Wall | CheckLeft)                             \
    ROW(DeepAscendDown, 6, Land | Slope | CheckRight, 1, -1)       \
    ROW(DeepAscendUp, 7, Land | Slope | CheckRight, 2, 0)          \
    ROW(ShallowAscendDown, 8, Land | Slope | CheckRight, 1, 0.5f)  \
    ROW(ShallowAscendUp, 9, Land | Slope | CheckRight, 0.5f, 0)    \
    ROW(NormalAscend, 10, Land | Slope | CheckRight, 1, 0)         \
    ROW(Ceiling, 11, Ceiling)                                      \
    ROW(Rope, 12, Rope | VerticalClimb)                            \
    ROW(Ladder, 13, Ladder | VerticalClimb)                        \
    ROW(HorizontalRope, 14, HorizontalRope)                        \
    ROW(PushUp, 15, Land | PushUp)                                 \
    ROW(DeepDescendDown, 22, Land | Slope | CheckLeft, -1, 1)      \
    ROW(DeepDescendUp, 23, Land | Slope | CheckLeft, 0, 2)         \
    ROW(ShallowDescendDown, 24, Land | Slope | CheckLeft, 0.5f, 1) \
    ROW(ShallowDescendUp, 25, Land | Slope | CheckLeft, 0, 0.5f)   \
    ROW(NormalDescend, 26, Land | Slope | CheckLeft, 0, 1)

/// What a tile means for a moving character.
enum class TILEATR : int {
#define CODE(name, code, ...) name = code,
    TILE_ATTRIBUTES(CODE)
#undef CODE
    ROOT = 32, Deco = 128, FurniDeco = 192,
};

/// A tile code and its properties.
struct ExtendedATR {
    enum TileFlags : int {
        Air = 1, Land = 2, Rope = 4, Ladder = 8, HorizontalRope = 16, Wall = 32, Ceiling = 64, Slope = 128,
        PushUp = 256, CheckRight = 512, CheckLeft = 1024, VerticalClimb = 2048,
    };
    TILEATR tileATR = TILEATR::None;
    int flags = Air;
    float leftDepth = 0, rightDepth = 0;

    /// Air for an unknown code.
    static const ExtendedATR& GetATRInfo(TILEATR atr) { return GetATRInfo(static_cast<int>(atr)); }
    static const ExtendedATR& GetATRInfo(int code);

    bool IsAir() const { return flags & Air; }
    bool IsLand() const { return flags & Land; }
    bool IsRope() const { return flags & Rope; }
    bool IsLadder() const { return flags & Ladder; }
    bool IsHorizontalRope() const { return flags & HorizontalRope; }
    bool IsWall() const { return flags & Wall; }
    bool IsCeiling() const { return flags & Ceiling; }
    bool IsSlope() const { return flags & Slope; }
    bool IsPushUp() const { return flags & PushUp; }
    bool IsCheckRight() const { return flags & CheckRight; }
    bool IsCheckLeft() const { return flags & CheckLeft; }
    bool IsClimb() const { return flags & VerticalClimb; }

    bool HasSurface() const { return IsLand() && !IsPushUp(); }
    /// Whether a character that moves in this direction (-1 or 1) meets a wall or a rising slope.
    bool Faces(int direction) const { return direction > 0 ? IsCheckRight() : IsCheckLeft(); }
    /// The depth of the surface in tile heights from the top. `across` is the position in the tile, from 0 (left) to 1.
    float SurfaceDepth(float across) const { return leftDepth + (rightDepth - leftDepth) * across; }
};
