#pragma once
#include <string>

/// Checks the names of characters.
namespace CharacterNames {

/// The id of the text that says why a character with this name can't be created; 0 if it can.
int Refusal(const std::string& name);
int RefusalOfAnother();            // why another character can't be created now, whatever its name is; 0 if it can
int Fault(const std::string& name); // like Refusal, but only checks the name itself; also for renaming
std::string Random();               // empty if there is no table

} // namespace CharacterNames
