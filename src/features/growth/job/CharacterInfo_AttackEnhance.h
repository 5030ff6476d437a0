#pragma once
#include "engine/SceneObject.h"
#include "ground/core/ValueSets.h"

class CustomTextMesh;
struct AttackEnchant;

/// What one blow of the combo gains, at two job levels side by side.
class CharacterInfo_AttackEnhanceSlot : public Component {
public:
    Ref<CustomTextMesh> comboCountText, leftEffectText, rightEffectText;

    /// Hidden where neither gives anything; a step may be null.
    void Show(int index, const AttackEnchant* left, const AttackEnchant* right, bool isLeftFocus);
    static std::string GetEffectString(const AttackEnchant& data, int index);
    void NameFields(Fields& f) override;
};

/// Compares what the basic attack gains from the current job level with the next one's. The character sheet shows and
/// hides it, and calls Init whenever the stats may have changed.
class CharacterInfo_AttackEnhance : public Component {
public:
    std::vector<Ref<CharacterInfo_AttackEnhanceSlot>> slots; // by blow
    Ref<SceneObject> leftNowMark, rightNowMark;
    Ref<CustomTextMesh> leftJobLevel, rightJobLevel;
    Ref<SceneObject> ListGroup; // of the slots
    float MoveLength = -9;      // for each hidden one

    bool IsShowing() const { return Object().ActiveSelf(); }
    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }
    void Init();
    void NameFields(Fields& f) override;

private:
    JobBaseType shownJob{};
    int leastExpToRefresh = -1; // the job experience with which it shows something else
};
