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
    std::shared_ptr<PartyMember> m_CurrMember; // null if the place is free
    // whether the member's map has been received since the row began to show this member
    bool isLocated = false;
    bool isInert = false; // true for a dungeon's party, whose rows can't be tapped

    void Show(std::shared_ptr<PartyMember> member);
    virtual void Repaint(); // called after each change of the member
    void NameFields(Fields& f) override;

protected:
    virtual void OnClickFree() = 0;
    void ShowStyle(size_t style);

    Ref<CommonButton> m_btnBackGround; // covers the whole row

private:
    std::unique_ptr<Handlers> following;
    // only one of these is visible: the one for a member, the one for a free place, or one for another state of the row
    std::vector<Ref<SceneObject>> m_trStyle;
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
