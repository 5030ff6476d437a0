#pragma once

/// What the arena asks of the server. The answers and pushes are in PVPCommands.cpp.
namespace PVPCommands {

void PVP_StartPVP(); // nothing in a party, or while another map is asked for
void PVP_Request_Result();
void PVP_Quit();
int GetPVPGameScore(int cid); // of a melee; 0 for one who wasn't there

} // namespace PVPCommands
