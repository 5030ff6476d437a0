/*
 * Loads the warps and names them before they move into the table, so the texts must already be
 * available.
 */
#include "ground/data/tables/maps/PortalListDataManager.h"

#include "ground/data/texts/cText.h"

TABLE_MANAGER(PortalListDataManager);

void PortalListDataManager::ReadData(OrvaneDB& db) {
    auto warps = db.GameDB()->ReadSQLData<PortalListData>();
    for (PortalListData& warp : warps) warp.PortalName = cText::GetText(warp.portal_lid);
    portalListDataDic.Set(std::move(warps));
}
