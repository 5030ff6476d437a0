#pragma once
#include "ground/data/tables/maps/EVENTPORTAL.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;
struct MAPDATA;

/// A map in the teleport popup.
class TeleportSlot : public Component {
public:
    Ref<CustomTextMesh> name;
    EVENTPORTAL portal{}; // the last portal that leads to the map

    void Init(const MAPDATA& data);
    void SetCurrMap();
    void SendReq();
    void NameFields(Fields& f) override;

private:
    MAPEVENT mapEvent{}; // has no type, so no request is sent to the server
};

/// A list of maps for the game's developers. Nothing in the game fills it.
class TeleportPopup : public OrvaneUIPopup {
public:
    std::vector<const MAPDATA*> _mapList;

    void Repaint();
    void OnClickCurrMap();

    void SetScreen(const OpenRequest&) override;
    void ShowUI() override;
    void HideUI() override;
    void Close() override { HideUI(); } // only hidden, so that it can be shown again
    void NameFields(Fields& f) override;

private:
    RowList<TeleportSlot> list;
    float m_CurrMapIndex = 0; // the current map's row, counted from 1; 0 if it isn't listed
};
