#pragma once

class User;

/// Ends the character's aura if its skill has no button any more. Call this after anything that can change the buttons.
void EndLostAura(User& user);
