#pragma once
#include "engine/SceneObject.h"

#include <functional>

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
struct MAPDATA;
struct WorldMapData;

/// A map in a list of the world map or the monster book, or one of that book's options. Only the selected map of the
/// world map shows the auto move button; in a column, the slot makes room for that button.
class VilleageSlot : public Component {
public:
    enum class E_VILLIEAGE_SLOT_TYPE : int { MONSTER_BOOK = 0, WORLD_MAP = 1 };
    using SelectAction = std::function<void(VilleageSlot&)>;

    void Init(const WorldMapData& entry, SelectAction action);
    void Init(const MAPDATA& map, SelectAction action);
    void Init(int optionKind, SelectAction action);
    const MAPDATA* MapData() const { return mapData; } // null for an option
    int option = 0;

    void SetSelect(bool on);
    void SetPlayerMark(bool on) { spritePlayerMark->SetActive(on); }

    void NameFields(Fields& f) override;

private:
    void Show(E_VILLIEAGE_SLOT_TYPE type, const std::string& name, const MAPDATA* map, SelectAction action);
    void OnClickSlot();
    void OnClickAutoMove();

    Ref<Kit2dSprite> m_spriteBackGround, m_spriteSelected;
    Ref<Kit2dUIItem> autoButton;
    Ref<CustomTextMesh> villeageName;
    Ref<SceneObject> spritePlayerMark;

    E_VILLIEAGE_SLOT_TYPE m_eSlotType{};
    const MAPDATA* mapData = nullptr;
    SelectAction selectSlotAction;
};
