#pragma once
#include <string>

class UserItemData;
struct OptionGameData;
struct PuzzleData;

// The three sockets of an item, which pieces of one group raise level by level.

/// What a socket grants at its level.
struct SocketOption {
    SocketOption(const UserItemData& item, int socket); // empty for an item without a group
    const OptionGameData* option = nullptr;
    std::string name, value;
    std::string Line() const { return "[" + name + "] [" + value + "]"; }
};

/// Whether pieces of that group go into such an item.
bool IsPuzzleTypeMatched(const UserItemData& item, const PuzzleData& group);
