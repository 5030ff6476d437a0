#pragma once
#include "game/hud/IBFUI.h"
#include "game/hud/placement/BFUIPlacement.h"

class ByteArray;
class GSArray;
class Kit2dUIItem;
class UserCharacterData;
struct BuffTimeData;

/// The row of the hero's buffs, oldest first; tapping one shows its name. Also remembers bought buffs, to restore them
/// when a buff that replaced them has ended.
class BuffIconUIManager : public InSlot<&BFUIPlacement::PlacementReference::buffIcons>, public IBFUI {
public:
    /// Call whenever the hero is initialised. Adds the bought buffs to the hero.
    void Init(const std::shared_ptr<UserCharacterData>& ucd);
    void InitDiaBuffList() { diaBuffList.clear(); }
    void AddBuffList(const ByteArray& buffArr); // reads buffs from the reply to a join; Init applies them
    void AddBuffList(const GSArray& buffArr);   // reads buffs from a purchase, and applies them immediately
    void Repaint();

    void BeforeDestroy() override;
    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    using Buff = std::shared_ptr<BuffTimeData>;
    void KeepBought(ByteArray& record);
    Buff Held(int group) const; // the hero's buff of that group
    // adds the bought buffs that haven't ended to the hero, unless the hero's buff of the same group lasts longer
    void GiveBought();
    void ShowName(size_t slot);

    Ref<SceneObject> buffList;
    std::vector<Ref<Kit2dUIItem>> buffIcon; // each has a sprite as its child
    std::shared_ptr<UserCharacterData> userData;
    std::vector<Buff> diaBuffList; // bought buffs, one per group
};
