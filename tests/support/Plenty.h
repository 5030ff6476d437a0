#pragma once

class User;
struct OwnedCharacter;

/// What stays free for the hero who has everything: PLENTY=5 leaves five places in his bag. Below 0: he is as the test
/// wants him.
int PlacesLeftByPlenty();
/// He has played for years: bag, storage and pets are full but for those places, his lists long, his books complete.
/// What fills them is what hardly any test asks for.
void GivePlenty(User& user, OwnedCharacter& hero, int placesLeft);
