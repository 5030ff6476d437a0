#pragma once

/// The one rule for lists that the server cuts into pages by position. When a row goes, all later ones move up, and the
/// first of the next page is now the last of a page that is here already: ask for that one again, at once. Who takes
/// the page leaves out what he knows.
///     AskLastPageAgain(nextPage);
///     RequestPage(nextPage);
template <class Number>
void AskLastPageAgain(Number& nextPage) {
    if (nextPage > 1) --nextPage;
}
