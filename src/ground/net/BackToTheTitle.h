#pragma once
struct Protocol;
struct ResultCode;

/// For a refusal after which the player can't continue: replaces the usual error message by one whose button leads to
/// the title screen. `code` is null if the reply had none.
void BackToTheTitle(const Protocol* refused, const ResultCode* code);
