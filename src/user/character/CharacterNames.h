#pragma once
#include <string>

/// What a new character may be called.
namespace CharacterNames {

/// The id of the text that says why it can't be created under this name; 0 if it can.
int Refusal(const std::string& name);
int RefusalOfAnother();            // the same, before anybody thinks of a name
int Fault(const std::string& name); // the same of any character's new name
std::string Random();               // empty if the table is

} // namespace CharacterNames
