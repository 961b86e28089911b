/*
 * Lays texts over the cells of an enlarged plate. Only the picture is in the scaled group; the
 * texts are children of the view itself, so addCell() multiplies their places by ENLARGED instead.
 */
#include "game/field/VMatchInfo.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/match/Match.h"
#include "runtime/Text.h"
#include "ui/Image.h"

namespace game {

// The plate is a third larger than its picture, since the score is what players look for.
constexpr double ENLARGED = 4.0 / 3, PLATE_HEIGHT = 34, CELL_MARGIN = 2;
// The last cell of the plate, right of the clock, is only shown if it has a text.
constexpr Rectangle LAST_CELL { 228, 0, 65, 0 };

void VMatchInfo::construct()
{
    Container::construct();
    auto& enlarged = add<Group>();
    enlarged.setScale(ENLARGED);
    _plate = &enlarged.add<Image>(ScaleGridTexture(G::theme().texture("score_background"), LAST_CELL));
    // Taken before the last cell is hidden, so the size of the view includes that cell.
    resize(enlarged.width(), enlarged.height());
    showLastCell(false);
    _home = addCell(2, 50, Letters::Light);
    _score = addCell(52, 72, Letters::Dark);
    _away = addCell(124, 50, Letters::Light);
    _clock = addCell(174, 54, Letters::Dark);
}

Text* VMatchInfo::addCell(double x, double width, Letters letters)
{
    const auto text = put(letters == Letters::Light ? G::theme().createTextWhite() : G::theme().createTextBlack());
    // A cell at 52 starts its text at (52 + 2) * 4 / 3 = 72.
    text->setX((x + CELL_MARGIN) * ENLARGED);
    text->setWidth((width - 2 * CELL_MARGIN) * ENLARGED);
    text->setY(half(PLATE_HEIGHT * ENLARGED - text->boxHeight()));
    return text.get();
}

void VMatchInfo::showLastCell(bool shown)
{
    // Only the last cell is stretched by the grid, so taking away exactly its width closes it and
    // leaves the others as they are.
    _plate->setWidth(_plate->texture()->width() - (shown ? 0 : LAST_CELL.width));
}

static std::string abbreviation(const MatchTeam& side)
{
    constexpr std::size_t LETTERS = 3;
    const auto name = side.name();
    std::size_t end = 0;
    // Steps by whole characters, so that a letter of several bytes isn't split. A shorter name is
    // used in full.
    for (std::size_t n = 0; n < LETTERS && end < name.size(); ++n)
        nextCharacter(name, end);
    return toUpper(name.substr(0, end));
}

void VMatchInfo::setup(const Match& match)
{
    _home->setText(abbreviation(*match.dom));
    _away->setText(abbreviation(*match.ext));
    updateScore(match.dom->replayScore, match.ext->replayScore);
    updateTimer(0);
}

void VMatchInfo::updateScore(unsigned home, unsigned away)
{
    _score->setText(std::to_string(home) + " - " + std::to_string(away));
}

// A time that isn't set is shown as the start of the match.
void VMatchInfo::updateTimer(double time) { _clock->setText(Match::timeString(isSet(time) ? time : 0)); }

}
