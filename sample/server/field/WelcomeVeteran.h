#pragma once

class User;

/// For `./play --veteran`: gives an account without a character a hero with something to try in every feature. Called
/// when a client requests its account, which bots never do.
void WelcomeVeteran(User& user);
