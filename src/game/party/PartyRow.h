#pragma once
#include "engine/SceneObject.h"
#include "game/party/Party.h"

class CommonButton;
class CommonTextLayout;
class CustomUIProgressBar;
class Kit2dSprite;

/// A place in a party, shown in the sidebar or the party window: either a member with current data, or free.
class PartyRow : public Component {
public:
    std::shared_ptr<PartyMember> m_CurrMember; // null: free
    bool isLocated = false;                    // the member's map was received since the row shows them
    bool isInert = false;                      // for a dungeon's party: can't be tapped

    void Show(std::shared_ptr<PartyMember> member);
    virtual void Repaint(); // called after each change
    void NameFields(Fields& f) override;

protected:
    virtual void OnClickFree() = 0;
    void ShowStyle(size_t style);

    Ref<CommonButton> m_btnBackGround; // the whole row

private:
    std::unique_ptr<Handlers> following;
    std::vector<Ref<SceneObject>> m_trStyle; // only one is visible: member, free, or others that a row may have
    Ref<Kit2dSprite> m_spriteJob, m_spritePartyLeader;
    Ref<CommonTextLayout> m_textInfo;
    Ref<CustomUIProgressBar> m_HpBar;
};

/// A column with a row for each place in a party. When a member leaves, the members below move up together with their
/// rows.
class PartyRows : public Mortal {
public:
    std::vector<Ref<PartyRow>> rows;
    void Make(const Ref<PartyRow>& rowTemplate, const Ref<SceneObject>& column, int count);
    void Show(const std::shared_ptr<Party>& party); // null: all places are free

private:
    void Arrange(const Party& party);
    std::unique_ptr<Handlers> following;
    std::weak_ptr<Party> shown;
};
