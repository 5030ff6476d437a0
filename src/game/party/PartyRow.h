#pragma once
#include "engine/SceneObject.h"
#include "game/party/Party.h"

class CommonButton;
class CommonTextLayout;
class CustomUIProgressBar;
class Kit2dSprite;

/// One place of a party, in the sidebar or the party's window: it shows a member and keeps up with him, or is free.
class PartyRow : public Component {
public:
    std::shared_ptr<PartyMember> m_CurrMember; // null: free
    bool isLocated = false;                    // his map has been told since the row shows him
    bool isInert = false;                      // of a dungeon's party: no touch does anything

    void Show(std::shared_ptr<PartyMember> member);
    virtual void Repaint(); // after every change
    void NameFields(Fields& f) override;

protected:
    virtual void OnClickFree() = 0;
    void ShowStyle(size_t style);

    Ref<CommonButton> m_btnBackGround; // the whole row

private:
    std::unique_ptr<Handlers> following;
    std::vector<Ref<SceneObject>> m_trStyle; // of which one shows: a member, a free place, and what else the row has
    Ref<Kit2dSprite> m_spriteJob, m_spritePartyLeader;
    Ref<CommonTextLayout> m_textInfo;
    Ref<CustomUIProgressBar> m_HpBar;
};

/// The rows of a party's places, in a column. When a member leaves, those below him move up with what they show.
class PartyRows : public Mortal {
public:
    std::vector<Ref<PartyRow>> rows;
    void Make(const Ref<PartyRow>& rowTemplate, const Ref<SceneObject>& column, int count);
    void Show(const std::shared_ptr<Party>& party); // null: all are free

private:
    void Arrange(const Party& party);
    std::unique_ptr<Handlers> following;
    std::weak_ptr<Party> shown;
};
