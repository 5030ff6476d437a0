#pragma once
enum class ExpansionCheckResult : int;

/// What is said about a change of a house's size.
namespace HouseSizeTexts {

int Refusal(ExpansionCheckResult result); // a text id; 0 if the change is possible
void Announce(int title, int text);
void AnnounceWidth(bool isWider);

} // namespace HouseSizeTexts
