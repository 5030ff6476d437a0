#pragma once
#include "engine/SceneObject.h"
#include "ground/core/ValueSets.h"

class CustomTextMesh;
struct AttackEnchant;

/// The bonus for one hit of the combo, at two consecutive job levels.
class CharacterInfo_AttackEnhanceSlot : public Component {
public:
    Ref<CustomTextMesh> comboCountText, leftEffectText, rightEffectText;

    /// Hidden if neither step gives a bonus; a step may be null.
    void Show(int index, const AttackEnchant* left, const AttackEnchant* right, bool isLeftFocus);
    static std::string GetEffectString(const AttackEnchant& data, int index);
    void NameFields(Fields& f) override;
};

/// Compares the basic attack's bonuses at the current job level with those at the next. The character sheet shows and
/// hides it, and calls Init whenever the stats may have changed.
class CharacterInfo_AttackEnhance : public Component {
public:
    std::vector<Ref<CharacterInfo_AttackEnhanceSlot>> slots; // indexed by hit
    Ref<SceneObject> leftNowMark, rightNowMark;
    Ref<CustomTextMesh> leftJobLevel, rightJobLevel;
    Ref<SceneObject> ListGroup; // parent of the slots
    float MoveLength = -9;      // how far the list moves for each hidden slot

    bool IsShowing() const { return Object().ActiveSelf(); }
    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }
    void Init();
    void NameFields(Fields& f) override;

private:
    JobBaseType shownJob{};
    int leastExpToRefresh = -1; // job experience at which this panel must show the next steps
};
