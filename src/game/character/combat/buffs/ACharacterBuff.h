#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"

class ACharacterHealth;
class BuffEffect;
class BuffIcon;
enum class OptionType : int;
struct BuffGameData;
struct BuffTimeData;

/// The buffs on a player or monster, at most one of a group: it ends them when their time is up, applies their status
/// effects, and shows their effects and the icons of debuffs. The server hears of none of this.
class ACharacterBuff : public Component {
public:
    using Buff = std::shared_ptr<BuffTimeData>;
    using Buffs = std::vector<Buff>;

    Signal<const BuffTimeData&> OnApplyBuff, OnRemoveBuff;

    const Buffs& BuffList() const { return *buffList; } // oldest first
    Buff FindBuff(int group) const;                     // null if there is none
    /// The newest stun, sleep or root that still runs; null if there is none.
    const BuffGameData* GetLastActiveStatusEffect(const BuffTimeData* exceptData) const;
    static int GetBuffPositionGroup(OptionType optionType); // -1 for most

    /// Only shows the effect, until the time is up: a heal's or a taunt's.
    virtual void AddBuffEffect(const Buff& buff) { CreateBuffEffect(buff, usualScale); }
    /// Takes the buff of that group away, letting its effect end in its own way.
    virtual void OnBuffTimeEnd(int buffGroup) = 0;
    /// Ends everything at once, without a signal. It belongs before a Reset of the health.
    virtual void Clear();

    void OnFrame() override { UpdateBuff(); }
    void OnDestroy() override;

protected:
    static constexpr float usualScale = 0.5f;

    std::shared_ptr<Buffs> buffList = std::make_shared<Buffs>();
    Ref<ACharacterHealth> healthManager;
    Ref<SceneObject> iconAnchor, effectAnchor, soundAnchor; // nothing is shown at an absent one

    // Both for a buff that is in the list, and neither changes the list. `force` cuts the effect short.
    void AddBuff(int type, bool force); // ShowBuff, the sound and OnApplyBuff
    void RemoveBuff(int type, bool force);
    void ShowBuff(const Buff& buff); // its status effect, effect and icon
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
