#pragma once
#include "game/hud/IBFUI.h"
#include "game/hud/placement/BFUIPlacement.h"

class ByteArray;
class GSArray;
class Kit2dUIItem;
class UserCharacterData;
struct BuffTimeData;

/// The row of the own character's buffs, oldest first; a tap tells a buff's name. It also keeps the bought buffs, and
/// gives one back when what took its place has ended.
class BuffIconUIManager : public InSlot<&BFUIPlacement::PlacementReference::buffIcons>, public IBFUI {
public:
    /// At each set-up of the own character, which is given the bought buffs.
    void Init(const std::shared_ptr<UserCharacterData>& ucd);
    void InitDiaBuffList() { diaBuffList.clear(); }
    void AddBuffList(const ByteArray& buffArr); // of a join: they wait for Init
    void AddBuffList(const GSArray& buffArr);   // of a purchase: they count at once
    void Repaint();

    void BeforeDestroy() override;
    void NameFields(Fields& f) override;
    void OnStart() override;

private:
    using Buff = std::shared_ptr<BuffTimeData>;
    void KeepBought(ByteArray& record);
    Buff Held(int group) const; // by the character
    void GiveBought();          // those that still run, but where another of the group lasts longer
    void ShowName(size_t slot);

    Ref<SceneObject> buffList;
    std::vector<Ref<Kit2dUIItem>> buffIcon; // each with a sprite below it
    std::shared_ptr<UserCharacterData> userData;
    std::vector<Buff> diaBuffList; // one of a group
};
