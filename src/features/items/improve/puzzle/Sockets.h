#pragma once
#include <string>

class UserItemData;
struct OptionGameData;
struct PuzzleData;

// An item's three sockets, whose levels rise with pieces of one group.

/// The bonus of a socket at its level.
struct SocketOption {
    SocketOption(const UserItemData& item, int socket); // empty if the item has no group
    const OptionGameData* option = nullptr;
    std::string name, value;
    std::string Line() const { return "[" + name + "] [" + value + "]"; }
};

/// Whether pieces of that group fit this kind of item.
bool IsPuzzleTypeMatched(const UserItemData& item, const PuzzleData& group);
