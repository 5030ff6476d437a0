#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

#include <functional>
#include <memory>

class UserItemData;
struct PetGradeData;

// The socket views of the item detail panel. The edition decides which it has: one stone an item, or three lines that
// grow (UsesSocketEnchant in ItemSockets.h).

class Item_Detail_Equipment_Puzzle : public Component {
public:
    using Item = std::shared_ptr<UserItemData>;
    std::function<void(Item, const PetGradeData*)> onUserReqExtract;
    std::function<void(Item, Item puzzle)> onUserReqEquip;
    void Init(Item item, bool enablePuzzle) { PENDING("the item detail panel's sockets"); }
    void Release() {}
};

class Item_Detail_PuzzleEnchant : public Component {
public:
    void Init(std::shared_ptr<UserItemData> item, bool enableEnchant) { PENDING("the item detail panel's sockets"); }
    void Release() {}
};

/// The same three lines, small, among the details of an equipment.
class Item_Detail_PuzzleInfo : public Component {
public:
    void Init() {}
    void ShowPuzzle(std::shared_ptr<UserItemData> item) { PENDING("the item detail panel's sockets"); }
};
