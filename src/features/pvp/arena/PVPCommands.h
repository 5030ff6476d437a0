#pragma once

/// The arena's requests to the server. Replies and pushes are handled in PVPCommands.cpp.
namespace PVPCommands {

void PVP_StartPVP(); // does nothing in a party with others, or while another map is requested
void PVP_Request_Result();
void PVP_Quit();
int GetPVPGameScore(int cid); // score in a melee; 0 if the player wasn't in it

} // namespace PVPCommands
