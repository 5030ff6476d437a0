#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"

class ACharacterHealth;
class BuffEffect;
class BuffIcon;
enum class OptionType : int;
struct BuffGameData;
struct BuffTimeData;

/// The buffs on a player or monster, at most one per group. Removes buffs when their time is over, applies their status
/// effects, and shows their effects and the icons of debuffs. Sends nothing to the server.
class ACharacterBuff : public Component {
public:
    using Buff = std::shared_ptr<BuffTimeData>;
    using Buffs = std::vector<Buff>;

    Signal<const BuffTimeData&> OnApplyBuff, OnRemoveBuff;

    const Buffs& BuffList() const { return *buffList; } // oldest first
    Buff FindBuff(int group) const;                     // null if there is no buff of that group
    /// The newest stun, sleep or root that is still active, except `exceptData`; null if there is none.
    const BuffGameData* GetLastActiveStatusEffect(const BuffTimeData* exceptData) const;
    static int GetBuffPositionGroup(OptionType optionType); // -1 if the option has no group

    /// Shows the buff's effect until the buff's time is over, without adding the buff to the list; for example for a
    /// heal or taunt.
    virtual void AddBuffEffect(const Buff& buff) { CreateBuffEffect(buff, usualScale); }
    /// Removes the buff of that group; its effect ends normally.
    virtual void OnBuffTimeEnd(int buffGroup) = 0;
    /// Ends all buffs immediately, without raising events. Call before resetting the health.
    virtual void Clear();

    void OnFrame() override { UpdateBuff(); }
    void OnDestroy() override;

protected:
    static constexpr float usualScale = 0.5f;

    std::shared_ptr<Buffs> buffList = std::make_shared<Buffs>();
    Ref<ACharacterHealth> healthManager;
    Ref<SceneObject> iconAnchor, effectAnchor, soundAnchor; // if an anchor is null, nothing is shown or played there

    // These show the start and end of a buff, which must be in the list. They don't change the list. `force` skips the
    // effect at the buff's end.
    void AddBuff(int type, bool force); // calls ShowBuff, plays the sound, raises OnApplyBuff
    void RemoveBuff(int type, bool force);
    void ShowBuff(const Buff& buff); // shows the status effect, the visual effect and the icon
    void CreateBuffEffect(const Buff& buff, float scale);

private:
    void UpdateBuff();
    void RemoveBuffEffect(const Buff& buff, bool force);
    void SetEffectPositions();
    void CreateDebuffIcon(const Buff& buff);
    void RemoveDebuffIcon(const Buff& buff);
    void SetDebuffIconPositions();

    std::vector<Ref<BuffEffect>> effectList;
    std::vector<std::pair<Buff, Ref<BuffIcon>>> debuffIconList; // oldest first
};
