#pragma once

class User;

/// An aura ends with its skill: call this after whatever takes skills off the character's buttons.
void EndLostAura(User& user);
