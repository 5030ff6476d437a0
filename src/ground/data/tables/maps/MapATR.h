#pragma once

/// A tile's column and row; row 0 is the top.
struct MapCell {
    int x = 0, y = 0;
    bool operator==(const MapCell&) const = default;
};

/// A tile of the current map with its attributes.
struct MapATR {
    int MapX, MapY; // column and row in the whole linked map
    int ATRData;    // ground, wall, ladder, ...
    int ATRLine;    // number of the platform or rope that it belongs to
    int ATRKey;     // the key to press here to leave that line
    int ATREndLine; // number of the line that this leads to
};
