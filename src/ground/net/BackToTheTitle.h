#pragma once
struct Protocol;
struct ResultCode;

/// For a refusal that leaves the player nowhere to be: its own message gives way to one whose button leads to the
/// title. `code` is null where the reply had none.
void BackToTheTitle(const Protocol* refused, const ResultCode* code);
